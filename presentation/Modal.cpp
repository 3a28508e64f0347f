/*
 * Blocks input below a window, shades the screen, moves panels and bars, and wires up presses.
 * present() calls cover() for the input block, the shade and the sound, then centres the panel and
 * starts its jump. The back key works by search: swallowTouches() looks through the node's tree
 * for a button with a known way-out picture and sends a tap to its middle. What these helpers set
 * up hangs on the nodes themselves, as children, listeners and actions.
 */
#include "presentation/Modal.h"

#include <algorithm>

#include "common/MessageCenter.h"
#include "common/Messages.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "engine/SpriteFrame.h"
#include "presentation/Sound.h"
#include "presentation/WindowDirectory.h"
#include "skeleton/SkeletonAnimation.h"

using namespace engine;

namespace {

// The pictures of the buttons that lead out of a window.
constexpr const char* kWaysOut[] = {"game_btn_close1_up.png", "game_btn_back2_up.png"};

// Compares frames, not names: the button must show the very frame that the cache gives for one of
// the two pictures.
bool leadsOut(const Node& node) {
    const auto* button = dynamic_cast<const Button*>(&node);
    if (!button || !button->frame()) return false;
    return std::any_of(std::begin(kWaysOut), std::end(kWaysOut), [button](const char* picture) {
        return button->frame() == FrameCache::instance().find(picture);
    });
}

// Searches depth first and returns the first match in child order. A hidden node ends the search
// of its whole branch, so a cross on a hidden panel is passed over.
const Node* findWayOut(const Node& node) {
    if (!node.visible()) return nullptr;
    if (leadsOut(node)) return &node;
    for (const auto& child : node.children()) {
        if (const Node* way = findWayOut(*child)) return way;
    }
    return nullptr;
}

// The top bar counts the windows that lock it: each says so once as it comes, and once as it goes.
class TopBarLock : public Node {
  public:
    void onEnter() override {
        Node::onEnter();
        say(Common::LOCAL_UI_ACTIVATE_OFF, 100);
    }
    void onExit() override {
        say(Common::LOCAL_UI_ACTIVATE_ON, 1);
        Node::onExit();
    }

  private:
    static void say(int message, int number) {
        Common::MessageCenter::getInstance().sendMessage(message, 0, "", std::make_shared<int>(number));
    }
};

// A button of 80 by 40 is touched at {40, 20} of its own space, turned into world coordinates.
// Both phases go through the dispatcher as a finger's would, so the button's own click handler
// does the work.
void tap(const Node& node) {
    const Vec2 middle = node.nodeToWorld({node.size().width / 2, node.size().height / 2});
    for (const TouchEventType phase : {TouchEventType::BEGAN, TouchEventType::ENDED})
        EventDispatcher::instance().touch(phase, middle);
}

}  // namespace

void swallowTouches(Node& node) {
    swallowTouches(node, [] { return true; });
}

void swallowTouches(Node& node, std::function<bool()> active) {
    TouchListener* listener = TouchListener::create();
    listener->swallow = true;
    // Takes a copy, because the key listener below moves `active` away. The question is asked anew
    // at each touch, so the block can come and go.
    listener->began = [active](const Touch&) { return active(); };
    EventDispatcher::instance().addTouchListener(node, listener);
    EventDispatcher::instance().addKeyListener(node, [&node, active = std::move(active)](Key) {
        if (!active()) return false;
        // The tree is searched when the key comes, so buttons added after this call count too.
        // Without a way out the key is used up all the same.
        if (const Node* way = findWayOut(node)) tap(*way);
        return true;
    });
}

void onBackKey(Node& window, std::function<void()> close) {
    EventDispatcher::instance().addKeyListener(window, [close = std::move(close)](Key) {
        close();
        return true;
    });
}

ColorLayer* dim(Node& window, int alpha, int z) {
    // The cast keeps the low eight bits, so alpha has to stay within 0 to 255: 256 would give 0, a
    // clear layer.
    auto* layer = ColorLayer::create({0, 0, 0, static_cast<uint8_t>(alpha)});
    layer->setPosition(window.worldToNode({}));  // a panel of the slot room has its origin elsewhere
    window.addChild(layer, z);
    return layer;
}

ColorLayer* darkStage(int alpha) {
    // Call it only while a scene runs, since the scene is used directly.
    ColorLayer* layer = dim(*Director::instance().runningScene(), alpha, 1000);
    swallowTouches(*layer);
    return layer;
}

void lighten(Node& dark, float seconds) {
    for (const Ptr<Node>& child : dark.children()) {
        // Only direct children get a fade here. A skeleton is left out so that its own exit isn't
        // faded over.
        if (!dynamic_cast<const skeleton::SkeletonAnimation*>(child.get()))
            child->runAction(act::fadeOut(seconds));
    }
    dark.runAction(act::fadeOut(seconds));
}

void fadeParts(Node& figure, float seconds) {
    for (const Ptr<Node>& part : figure.children())
        part->runAction(act::fadeOut(seconds));
}

// Goes from 0.1 to 1.1 in 0.2 seconds and back to 1 in another 0.1.
void popIn(Node& panel) {
    panel.setScale(0.1f);
    panel.runAction(act::sequence(
        {act::easeIn(act::scaleTo(0.2f, 1.1f), 0.2f), act::easeOut(act::scaleTo(0.1f, 1), 0.1f)}));
}

void growIn(Node& panel) {
    panel.setScale(0);
    panel.runAction(act::backOut(act::scaleTo(0.25f, 1)));
}

void slideBar(Node& bar, Vec2 place, bool in, float wait, float seconds) {
    // A bar called back in the middle of leaving must drop its old sequence, or the hide() at its
    // end would take the bar out of view again.
    bar.stopAllActions();
    Action* way = act::spawn(
        {act::easeOut(act::moveTo(seconds, place), 10), in ? act::fadeIn(seconds) : act::fadeOut(seconds)});
    // On the way in the bar is shown after the wait and before it moves; on the way out it is
    // hidden only when the move is over.
    bar.runAction(
        act::sequence({act::delay(wait), in ? act::show() : nullptr, way, in ? nullptr : act::hide()}));
}

void cover(Node& window, const Entrance& entrance) {
    swallowTouches(window);
    // Input is blocked at once, while the shade takes 0.3 seconds to reach its full strength.
    dim(window, 0)->runAction(act::fadeTo(0.3f, entrance.shade));
    window.runAction(act::call([sound = entrance.sound] { playSound(sound); }));
}

void present(Node& window, Node& panel, const Entrance& entrance) {
    cover(window, entrance);
    // A panel that already has a parent stays there. Its z of 2 puts one that is added here above
    // the shade, which has 0.
    if (!panel.parent()) window.addChild(&panel);
    panel.setZOrder(2);
    panel.setNormalizedPosition({0.5f, 0.5f});
    entrance.jump(panel);
}

void onPressed(Widget& button, std::function<void()> action, const std::string& sound) {
    button.setTouchable(true);
    // Keeps its own copy of `sound`, since the reference need not outlive this call.
    button.onClick([action = std::move(action), sound](Widget*) {
        playSound(sound);
        action();
    });
}

void letChoose(const std::vector<Widget*>& buttons, const std::string& sound,
               std::function<void(size_t)> chosen) {
    for (size_t i = 0; i < buttons.size(); ++i) {
        onPressed(
            *buttons[i],
            [buttons, chosen, i] {
                // All are switched off before `chosen` runs, so a second press can't follow while
                // it works. Each handler holds plain pointers to all the buttons, so they must
                // stay alive together.
                for (Widget* button : buttons)
                    button->setTouchable(false);
                chosen(i);
            },
            sound);
    }
}

bool showOverScene(Node* window, int z) {
    Scene* scene = Director::instance().runningScene();
    // A null window is allowed, so callers can pass on the result of a factory unchecked.
    if (!window || !scene) return false;
    scene->addChild(window, z);
    return true;
}

void openOverScene(const std::string& name, std::function<void()> closed) {
    auto* window = WindowDirectory::getInstance().make(name, name);
    // `closed` is handed to the window, and the line below runs it directly if the window can't be
    // shown, so the caller's next step isn't lost.
    if (window) window->onClosed(closed);
    if (!showOverScene(window) && closed) closed();
}

Node* lockTopBar(Node& window) {
    auto* lock = make<TopBarLock>();
    window.addChild(lock);
    return lock;
}

bool isInLobby() {
    const Scene* scene = Director::instance().runningScene();
    return scene && scene->name() == "LobyScene";
}
