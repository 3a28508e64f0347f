/*
 * Asks for adverts through the data pool: the question is stored under kQuestion before the
 * message is sent or waited for, and the answer is read afresh from the pool whenever it is
 * needed. Showing and offering act on the answer that lies there, so an ask has to come first.
 */
#include "presentation/Adverts.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/SystemFeature.h"
#include "presentation/LoadingLayer.h"

using namespace Common;

namespace {

constexpr const char* kQuestion = "LocalPool/ReqAD";

ST_ReqAD answer() { return readOr<ST_ReqAD>("NetPool/ReqAD", {}); }

}  // namespace

void askForAdvert(AdvertPlace place) {
    store(kQuestion, ST_ReqAD{.ad_pos = place});
    MessageCenter::getInstance().sendMessage(LOCAL_AD_MESSAGE_BEGIN, 0, kQuestion);
}

void askForAdvert(AdvertPlace place, std::function<void()> open, std::function<void()> closed) {
    store(kQuestion, ST_ReqAD{.ad_pos = place});
    // Copies closed, since waitFor takes it as well.
    const auto answered = [place, open = std::move(open), closed] {
        // The pool may hold an answer for another place, and type 0 counts as closed.
        const bool fits = answer().ad_pos == place && answer().ad_type != 0;
        const auto& next = fits && SystemFeature::canShowVideoAD() ? open : closed;
        if (next) next();
    };
    waitFor(LOCAL_AD_MESSAGE_BEGIN, answered, closed, {}, {.path = kQuestion});
}

bool showAdvert() {
    const int kind = answer().ad_type;
    if (kind == 1) SystemFeature::showFullScreenAD();
    if (kind == 2) SystemFeature::showVideoAD();
    return kind == 1 || kind == 2;
}

void offerAdvert(std::initializer_list<AdvertPlace> places) {
    // An answer for a place not in the list does nothing.
    if (std::find(places.begin(), places.end(), answer().ad_pos) == places.end()) return;
    if (answer().ad_type == 2)
        offerVideo();
    else if (showAdvert())
        DialogManager::getInstance().rest(0.1f);  // it opens a moment later, and would hide what pops up now
}

void offerVideo(DIALOG_SHOW_GROUP group) { queueWindow("WatchVideoDialog", "WatchVideoDialog", group); }
