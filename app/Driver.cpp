/*
 * Plays a script by turning it into plain lines and carrying them out one by one, stopping at the
 * first that cannot be done. play launches the game, readScript writes out the repeated blocks,
 * and act picks the work by the first word of a line. Time moves on here only through frame, so a
 * wait is a run of frames until a condition holds. Nodes are looked up by name in the running
 * scene and touched at their middle. The messages heard and one noted text carry over from line to
 * line.
 */
#include "app/Driver.h"

#include <algorithm>
#include <fstream>
#include <iostream>
#include <sstream>
#include <vector>

#include "common/CommonHelper.h"
#include "common/MessageCenter.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Layer.h"
#include "engine/Touch.h"
#include "engine/Widgets.h"
#include "presentation/Modal.h"
#include "presentation/WindowDirectory.h"

using namespace engine;

namespace {

constexpr float kFrame = 1.0f / 60;
// At kFrame a step this is 3600 frames, one minute of virtual time, however fast the machine runs
// them.
constexpr int kPatience = 60 * 60;  // frames

Node* visibleNode(const std::string& name) {
    const Scene* scene = Director::instance().runningScene();
    Node* node = scene ? scene->findByName(name) : nullptr;
    return node && node->visibleOnStage() ? node : nullptr;
}

// Up to the `end` of a block or of the script, with its inner blocks written out.
std::vector<std::string> readScript(std::istream& script, const std::string& machines) {
    std::vector<std::string> lines;
    for (std::string line; std::getline(script, line) && line != "end";) {
        if (line.empty() || line[0] == '#') continue;
        std::istringstream words(line);
        std::string verb, item;
        words >> verb;
        if (verb != "each") {
            lines.push_back(line);
            continue;
        }
        // The block is read by recursion even when no items follow, so its lines and its own `end`
        // are used up here. Inner blocks are written out first, so they fill the first % of a line
        // and the outer block fills the next one: `tap %_%` with inner item 1 and outer item x
        // becomes `tap 1_x`.
        const auto block = readScript(script, machines);
        if ((words >> std::ws).peek() == '*') words = std::istringstream(machines);
        while (words >> item) {
            for (std::string inner : block) {
                const size_t place = inner.find('%');
                // One % is replaced for each level of `each`; a line without any is simply
                // repeated for every item.
                if (place != std::string::npos) inner.replace(place, 1, item);
                lines.push_back(inner);
            }
        }
    }
    return lines;
}

void touch(TouchEventType type, Vec2 place) { EventDispatcher::instance().touch(type, place); }

Vec2 middleOf(const Node& node) { return node.nodeToWorld({node.size().width / 2, node.size().height / 2}); }

bool isInSight(const std::string& name) {
    const Node* node = visibleNode(name);
    if (!node) return false;
    const Vec2 middle = middleOf(*node);
    // A node scrolled out of a clipping panel still counts as visible on the stage, so each panel
    // around it must contain its middle, the point that a tap would touch.
    for (const Node* around = node->parent(); around; around = around->parent()) {
        const auto* panel = dynamic_cast<const Panel*>(around);
        if (panel && panel->clips() && !panel->containsWorld(middle)) return false;
    }
    return Rect{{0, 0}, Director::instance().windowSize()}.contains(middle);
}

// Whether the game says that it waits, above the node.
bool isBehindWait(const Node* node) {
    // Climbs to the ancestor that hangs directly under the root. The node must have a parent, so
    // the root itself may not be passed.
    while (node->parent()->parent())
        node = node->parent();
    const auto& layers = node->parent()->children();
    const auto own = std::find(layers.begin(), layers.end(), node);
    // The search begins with the node's own layer, so a node inside the loading layer counts as
    // waiting too, while layers earlier in the list do not matter.
    return std::any_of(own, layers.end(), [](const auto& layer) { return layer->name() == "loadingLayer"; });
}

bool isReady(const std::string& name) {
    if (!isInSight(name)) return false;
    const Node* node = visibleNode(name);
    const auto* widget = dynamic_cast<const Widget*>(node);
    return (!widget || widget->enabled()) && !isBehindWait(node);
}

}  // namespace

Driver::Driver(Application& application, std::string machines, std::function<void(const std::string&)> order,
               std::function<double()> coins)
    : application_(application),
      machines_(std::move(machines)),
      order_(std::move(order)),
      coins_(std::move(coins)) {}

int Driver::play(const std::string& scriptFile) {
    std::ifstream script(scriptFile);
    if (!script) {
        std::cerr << "no script " << scriptFile << '\n';
        return 1;
    }
    // Set before the launch, so that messages sent while the game starts are heard as well.
    Common::MessageCenter::getInstance().observer = [this](const auto& telegram) {
        heard_.insert(telegram.msgId);
    };
    application_.launched();
    for (const auto& line : readScript(script, machines_)) {
        if (act(line)) continue;
        std::cerr << Director::instance().describeStage() << scriptFile << ": " << line << '\n';
        return 1;
    }
    return 0;
}

void Driver::frame() {
    // The clock goes first, so whatever runs in this frame already reads the new time.
    Clock::advance(kFrame);
    Director::instance().frame(kFrame);
    UserDefaults::instance().flush();
}

// The condition is tried before the first frame, so something already true costs no time. When
// patience runs out the answer is false, which ends the script.
bool Driver::waitFor(const std::function<bool()>& condition) {
    for (int i = 0; i < kPatience; ++i) {
        if (condition()) return true;
        frame();
    }
    return false;
}

bool Driver::tap(const std::string& name, float held) {
    // Cleared before the wait for the node, so a later `message` line can also be met by what
    // arrives during that wait or the press itself.
    heard_.clear();
    if (!waitFor([&] { return isReady(name); })) return false;
    const Vec2 place = middleOf(*visibleNode(name));
    touch(TouchEventType::BEGAN, place);
    // With `<=` even a plain tap, held for 0, gets one frame between press and release. Held for
    // 0.04 it gets three, at 0, 1/60 and 2/60.
    for (float time = 0; time <= held; time += kFrame)
        frame();
    touch(TouchEventType::ENDED, place);
    frame();
    return true;
}

void Driver::drag(Vec2 from, Vec2 to) {
    touch(TouchEventType::BEGAN, from);
    frame();
    if (to != from) touch(TouchEventType::MOVED, to);
    touch(TouchEventType::ENDED, to);
    frame();
}

bool Driver::turn(const std::vector<std::string>& buttons, const std::string& wanted) {
    constexpr size_t kMostTaps = 60;
    // Sight is checked before each tap, so nothing is tapped when the wanted node is already
    // there. The buttons take turns: with two of them the taps go to 0, 1, 0, 1 and so on.
    for (size_t i = 0; i < kMostTaps && !isInSight(wanted); ++i) {
        if (!tap(buttons[i % buttons.size()])) return false;
        act("run 1");
    }
    return isInSight(wanted);
}

bool Driver::act(const std::string& line) {
    std::istringstream words(line);
    std::string verb, name;
    words >> verb;
    if (verb == "run") {
        float seconds = 0;
        words >> seconds;
        for (float time = 0; time < seconds; time += kFrame)
            frame();
        return true;
    }
    if (verb == "reads") {
        std::string text;
        words >> name >> text;
        const auto* number = dynamic_cast<BitmapText*>(visibleNode(name));
        // This line does not wait: the text must match now, and a different one is printed to show
        // what stood there instead.
        if (number && number->text() != text) std::cerr << name << " reads " << number->text() << '\n';
        return number && number->text() == text;
    }
    if (verb == "message") {
        int id = 0;
        words >> id;
        // Erasing uses the message up, so a second line with the same number waits for it to be
        // sent again.
        return waitFor([&] { return heard_.erase(id) > 0; });
    }
    if (verb == "tapat" || verb == "drag") {
        Vec2 from, to;
        words >> from.x >> from.y;
        // `tapat` gives one point only; the end is then the start, and drag sends no move between
        // press and release.
        if (!(words >> to.x >> to.y)) to = from;
        drag(from, to);
        return true;
    }
    if (verb == "turn") {
        std::vector<std::string> buttons;
        // The read that fails at the end of the line leaves name as it was, so it still holds the
        // last word: the node to turn to, which is taken off the buttons again.
        while (words >> name)
            buttons.push_back(name);
        if (buttons.size() < 2) return false;
        buttons.pop_back();
        return turn(buttons, name);
    }
    if (verb == "hold") {
        float seconds = 0;
        words >> name >> seconds;
        return tap(name, seconds);
    }
    if (verb == "balance") {
        return waitFor([&] {
            const auto* shown = dynamic_cast<BitmapText*>(visibleNode("TopBarTradeRecodeBar"));
            return shown && shown->text() == Common::CommonHelper::AmountText(coins_());
        });
    }
    // From here on the rest of the line is one argument, blanks included. It stays empty for verbs
    // that stand alone.
    std::getline(words >> std::ws, name);
    if (verb == "wait") return waitFor([&] { return visibleNode(name) != nullptr; });
    if (verb == "gone") return waitFor([&] { return visibleNode(name) == nullptr; });
    if (verb == "tap") return tap(name);
    if (verb == "note" || verb == "same") {
        const auto* text = dynamic_cast<BitmapText*>(visibleNode(name));
        if (verb == "note" && text) noted_ = text->text();
        // After `note` this holds whenever the text was found, as it was just stored; for `same`
        // it is the real comparison.
        return text && text->text() == noted_;
    }
    if (verb == "type") {
        if (TextField* field = TextField::focused()) field->type(name);
        return TextField::focused() != nullptr;
    }
    if (verb == "open") return showOverScene(WindowDirectory::getInstance().make(name, name));
    if (verb == "back") {
        EventDispatcher::instance().keyReleased(Key::Back);
        return true;
    }
    if (verb == "background") application_.enteredBackground();
    if (verb == "foreground") application_.enteredForeground();
    if (verb == "order") order_(name);
    if (verb == "shot") {
        Director::instance().draw();
        return saveScreenshot(name);
    }
    // These three have no result of their own and count as done. An unknown verb ends up here as
    // well and fails, so a misspelt line stops the script.
    return verb == "background" || verb == "foreground" || verb == "order";
}
