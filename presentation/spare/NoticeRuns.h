#pragma once

class WarningDialog;

// How a notice may come and go instead of jumping into view and vanishing.
void runIn(WarningDialog& notice);
void runOut(WarningDialog& notice);  // and it's closed
