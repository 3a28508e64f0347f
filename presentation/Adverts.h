#pragma once

#include <functional>
#include <initializer_list>

#include "net/NoticeRecords.h"
#include "presentation/DialogManager.h"

// The server decides at which places an advert is open, and of which kind. Who has watched one is told by
// message 424, who hasn't by 425.

// Asks; message 442 brings the answer.
void askForAdvert(AdvertPlace place);
// Asks behind a modal wait, which ends with one of the two.
void askForAdvert(AdvertPlace place, std::function<void()> open, std::function<void()> closed);

// Shows the advert that the server has offered. False when it is of no kind that can be shown.
bool showAdvert();
// The same when it was offered for one of these places, but a video's window asks the player first.
void offerAdvert(std::initializer_list<AdvertPlace> places);
void offerVideo(DIALOG_SHOW_GROUP group = GROUP_DIALOG);
