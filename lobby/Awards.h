#pragma once

// Coins that wait for the player in the lobby. A notice tells of each, and its button collects them.

// The awards that the login told of, one after the other.
void checkAward();
// The one that the server has just pushed.
void showPushedAward();
