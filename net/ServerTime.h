#pragma once

// The server's clock, from the difference that its answers gave.
long serverNow();
// Seconds until that moment of the server's clock; 0 when it is past.
long secondsLeft(long serverTime);
