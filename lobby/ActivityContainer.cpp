/*
 * Shows banner pages that roll sideways, and fetches the packs that the promotions' banners come
 * from. Entering asks for the packs; an arrival or a failure comes back as a message and is
 * counted against expected_, and a counted arrival adds its pages. When an arrival fills the
 * count, the spinner goes, the pages begin to turn and a promotion may introduce itself. Pop-ups
 * queue in popUps_ until the lobby allows them. Paging goes through current_ and isRolling_, and
 * settle() brings the pages back to a known place.
 */
#include "lobby/ActivityContainer.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <utility>

#include "common/DataPool.h"
#include "common/FileOperation.h"
#include "common/RandomEngine.h"
#include "common/ResourceCache.h"
#include "engine/Actions.h"
#include "engine/Files.h"
#include "engine/LayoutFile.h"
#include "engine/SpriteFrame.h"
#include "net/ActivityPacks.h"
#include "net/Promotions.h"
#include "presentation/DialogManager.h"

using namespace engine;
using namespace Common;

namespace {

constexpr Size kFrame{375, 725};
constexpr Vec2 kMiddle{kFrame.width / 2, kFrame.height / 2};
constexpr float kRollSeconds = kFrame.width / 800;
constexpr float kSwipe = 75;  // a shorter drag is a tap
constexpr float kTurnEvery = 5;
constexpr float kLongestWait = 60;
constexpr float kDotGap = 50, kDotHeight = 25;
constexpr const char* kSpinner = "Spinner";

bool holds(const std::vector<ST_ActivityInfo>& activities, const std::string& name) {
    return std::any_of(activities.begin(), activities.end(),
                       [&](const auto& activity) { return activity.activityname == name; });
}

void open(const std::string& activity) { queueWindow("ActivityDialog", activity); }

// By itself each promotion opens but once: who comes back from a room isn't held up again.
bool introduce(const std::string& activity) {
    // Static, so it outlives this window: insert() reports true for a name only the first time in
    // a run of the program.
    static std::set<std::string> introduced;
    const bool isNew = introduced.insert(activity).second;
    if (isNew) open(activity);
    return isNew;
}

// The server's texts, each as wide as the label that was drawn for it.
void fillTexts(Node& banner, const std::vector<std::string>& texts) {
    for (size_t i = 0; i < texts.size(); ++i) {
        auto* label = banner.findByName<BitmapText>("text" + std::to_string(i + 1));
        if (!label) continue;
        const float before = label->size().width;
        label->setText(texts[i]);
        // A text that makes the label 250 wide instead of 200 gets 0.8 of the scale. An empty
        // label has no width to divide by.
        if (before > 0 && label->size().width > 0)
            label->setScale(label->scale() * before / label->size().width);
    }
}

}  // namespace

bool ActivityContainer::initUI() {
    frame_ = Panel::create(kFrame);
    frame_->setClips(true);
    frame_->setAnchor({0.5f, 0.5f});
    addChild(frame_);
    dots_ = make<PageDots>(kDotGap);
    dots_->setPosition(kMiddle.x, kDotHeight);
    frame_->addChild(dots_, 2);
    listenToTouch();
    // This page is never removed, as its activity is empty, so from here on pages_ has an entry
    // for current_. The dots must exist already, since settle() uses them.
    addPage(ImageView::create("game_activity_default.png", PictureSource::Frame), "");
    return true;
}

bool ActivityContainer::initMsg() {
    regMessage(LOCAL_LOBBY_BEGIN_DOWNLOAD_ACTIVITY_ASSETS, [this](const Telegram&) { showSpinner(true); });
    regMessage(LOCAL_LOBBY_FINISH_DOWNLOAD_ACTIVITY_ASSETS, [this](const Telegram& telegram) {
        if (const auto* pack = telegram->extra.as<ST_ActivityInfo>()) packArrived(*pack);
    });
    regMessage(LOCAL_LOBBY_ERROR_DOWNLOAD_ACTIVITY_ASSETS, [this](const Telegram&) { packFailed(); });
    regMessage(LOCAL_LOBBY_GET_ACTIVITY_INFO_SUCCESS, [this](const Telegram&) { removeStalePages(); });
    regMessage(LOCAL_LOBBY_CAN_POP_UP_ACTIVITY, [this](const Telegram&) {
        // The flag is set and the queue emptied before the first one runs, so a pop-up that calls
        // whenAllowed() runs directly and doesn't change the list being walked.
        canPopUp_ = true;
        for (const auto& popUp : std::exchange(popUps_, {}))
            popUp();
    });
    return true;
}

void ActivityContainer::onEnter() {
    UIWindow::onEnter();
    fetchPacks();
}

// --- pages

void ActivityContainer::listenToTouch() {
    TouchListener* listener = TouchListener::create();
    listener->swallow = true;
    listener->began = [this](const Touch& touch) {
        dragged_ = 0;
        return frame_->containsWorld(touch.position);
    };
    listener->moved = [this](const Touch& touch) { dragged_ = touch.position.x - touch.start.x; };
    listener->ended = [this](const Touch& touch) {
        dragged_ = touch.position.x - touch.start.x;
        if (std::abs(dragged_) < kSwipe) {
            tapped();
        } else {
            // A drag to the left, such as -90, brings the next page; one to the right brings the
            // page before.
            roll(dragged_ < 0 ? 1 : -1);
        }
        dragged_ = 0;
    };
    listener->cancelled = [this](const Touch&) { dragged_ = 0; };
    EventDispatcher::instance().addTouchListener(*this, listener);
}

void ActivityContainer::addPage(Node* banner, const std::string& activity) {
    frame_->addChild(banner);
    pages_.push_back({banner, activity});
    settle();
}

void ActivityContainer::addBanners(const ST_ActivityInfo& activity) {
    if (!isPlainName(activity.activityname)) return;
    const std::string small = activity.activityname + "_small";
    const std::string folder = activity.activity_path + "/" + small + "/";
    FrameCache::instance().addSheet(folder + small + ".plist");
    for (int number = 1; number <= activity.smallpicturenum; ++number) {
        const std::string file = folder + small + "_" + std::to_string(number) + ".csb";
        Node* banner = FileUtils::instance().exists(file) ? loadLayout(file) : nullptr;
        if (!banner) continue;
        // Files are numbered from 1, texts from 0. A missing file leaves a gap, and the next
        // banner still gets its own texts.
        const auto index = static_cast<size_t>(number - 1);
        if (index < activity.smallpicturedataseq.size())
            fillTexts(*banner, activity.smallpicturedataseq[index]);
        addPage(banner, activity.activityname);
    }
}

void ActivityContainer::removeStalePages() {
    const auto running = promotions();
    // From the back, so that erasing leaves the indices still to come unchanged.
    for (size_t i = pages_.size(); i-- > 0;) {
        if (pages_[i].activity.empty() || holds(running, pages_[i].activity)) continue;
        pages_[i].node->removeFromParent();
        pages_.erase(pages_.begin() + static_cast<std::ptrdiff_t>(i));
        // Keeps the same page current: with index 3 shown, removing index 1 makes it 2. If the
        // shown page was the last and goes itself, the one before it takes over.
        if (i < current_ || current_ == pages_.size()) --current_;
    }
    settle();
}

// Behind the last page comes the first.
void ActivityContainer::roll(int direction) {
    if (isRolling_ || pages_.size() < 2) return;
    isRolling_ = true;
    const Vec2 way{-kFrame.width * static_cast<float>(direction), 0};
    Node* leaving = pages_[current_].node;
    // Adding the size keeps a step back from ending below 0: of 3 pages, 0 + 3 - 1 gives 2. The
    // cast of -1 wraps around, and the unsigned sum wraps back.
    current_ = (current_ + pages_.size() + static_cast<size_t>(direction)) % pages_.size();
    dots_->show(pages_.size(), current_);
    Node* coming = pages_[current_].node;
    coming->setVisible(true);
    // For direction 1 way is -375, so the coming page starts 375 to the right and both move left.
    coming->setPosition(kMiddle - way);
    leaving->runAction(act::moveBy(kRollSeconds, way));
    coming->runAction(act::sequence({act::moveBy(kRollSeconds, way), act::call([this] { settle(); })}));
}

// Only the current page is in view.
void ActivityContainer::settle() {
    isRolling_ = false;
    for (size_t i = 0; i < pages_.size(); ++i) {
        // A page added or removed in the middle of a roll cuts it short; this also drops the call
        // that waits at its end.
        pages_[i].node->stopAllActions();
        pages_[i].node->setPosition(kMiddle);
        pages_[i].node->setVisible(i == current_);
    }
    dots_->show(pages_.size(), current_);
}

void ActivityContainer::tapped() {
    if (isRolling_) return;
    const std::string& activity = pages_[current_].activity;
    if (activity.empty()) return sendMessage(LOCAL_TOPBAR_SHOW_COINSSHOP);
    DialogManager::getInstance().goOn();
    open(activity);
}

// --- packs

void ActivityContainer::fetchPacks() {
    auto offered = promotions(), wanted = playersOwn();
    for (auto* list : {&offered, &wanted})
        std::erase_if(*list, [](const auto& activity) { return activity.activitypicture.empty(); });
    // Set before an arrival is reported, as packArrived() compares with it. The player's own packs
    // aren't counted unless they are on offer too.
    expected_ = offered.size();
    if (expected_ > 0) sendMessage(LOCAL_LOBBY_BEGIN_DOWNLOAD_ACTIVITY_ASSETS);
    // The server may tell the player's own state of what it offers to all: they share a pack.
    std::erase_if(wanted, [&](const auto& own) { return holds(offered, own.activityname); });
    wanted.insert(wanted.end(), offered.begin(), offered.end());
    for (const ST_ActivityInfo& activity : wanted) {
        // A pack that is here already is reported at once, by the message that packArrived()
        // answers.
        if (ActivityAssetsDLMgr::isHere(activity)) {
            sendMessage(LOCAL_LOBBY_FINISH_DOWNLOAD_ACTIVITY_ASSETS, "NULL", 0,
                        std::make_shared<ST_ActivityInfo>(activity));
        } else {
            ActivityAssetsDLMgr::getInstance().startDownload(activity);
        }
    }
}

void ActivityContainer::packArrived(const ST_ActivityInfo& activity) {
    const auto deal = liveDeal();
    // The name is copied, as the pop-up may wait longer than the record lasts.
    if (deal && deal->activityname == activity.activityname)
        whenAllowed([name = activity.activityname] { introduce(name); });
    // A pack that is only the player's own gets no banner here and isn't in expected_, so counting
    // it would end the wait too soon.
    if (holds(playersOwn(), activity.activityname) && !holds(promotions(), activity.activityname)) return;
    ++arrived_;
    addBanners(activity);
    if (arrived_ + failed_ < expected_) return;
    scheduleOnce("spinner", 0.5f, [this](float) { showSpinner(false); });
    schedule("turn", kTurnEvery, [this](float) {
        if (dragged_ == 0) roll(1);
    });
    whenAllowed([this, activity] { greet(activity); });
}

void ActivityContainer::packFailed() {
    ++failed_;
    if (arrived_ + failed_ >= expected_) showSpinner(false);
}

void ActivityContainer::whenAllowed(std::function<void()> popUp) {
    if (canPopUp_) return popUp();
    popUps_.push_back(std::move(popUp));
}

// Two promotions introduce themselves: the most important of those up to the latest, and any other.
void ActivityContainer::greet(const ST_ActivityInfo& latest) {
    if (failed_ > 0) {
        introduce(latest.activityname);
        return;
    }
    auto offered = promotions();
    // Only those before the latest in the list compete with it: priorities 3 and 7 with a latest
    // of 5 give 7. An equal one doesn't displace the choice.
    ST_ActivityInfo first = latest;
    for (const ST_ActivityInfo& activity : offered) {
        if (activity.activityname == latest.activityname) break;
        if (activity.prior > first.prior) first = activity;
    }
    // If the first was introduced before, no second is drawn either.
    if (!introduce(first.activityname)) return;
    std::erase_if(offered, [&](const auto& activity) { return activity.activityname == first.activityname; });
    if (offered.empty()) return;
    // The one drawn may have been introduced already; then nothing opens.
    introduce(offered[static_cast<size_t>(RandomEngine::RandSmallInt(0, static_cast<int>(offered.size())))]
                  .activityname);
}

void ActivityContainer::showSpinner(bool shows) {
    frame_->removeChildByName(kSpinner);
    if (!shows) return;
    ImageView* circle = ImageView::create(SpriteFactory::GenResName("single/game_lobby_loadingcircle.png"));
    circle->setPosition(kMiddle + Vec2{0, kDotHeight});
    circle->runAction(act::forever(act::rotateBy(2, 360)));
    frame_->addChild(circle, 3, kSpinner);
    // Takes the circle away after a minute even if packs are still under way.
    scheduleOnce("spinner", kLongestWait, [this](float) { showSpinner(false); });
}
