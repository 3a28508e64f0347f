/*
 * Shows a question as a card over the running scene and hands the reply to the one who asked.
 * ask() posts the work to the scheduler, which adds a DesktopDialog to the scene or, without one,
 * replies with the question's `unasked`. A button or a key ends in close(), which takes the
 * callback out of the question before it removes the dialog. A callback that is still there when
 * the dialog leaves the scene means that no reply was given, and the question is asked again.
 */
#include "device/DesktopDialog.h"

#include <cmath>
#include <numbers>

#include "engine/Director.h"
#include "engine/Drawing.h"
#include "engine/Layer.h"
#include "engine/Scheduler.h"
#include "engine/Touch.h"
#include "engine/Widgets.h"

using namespace engine;

namespace device {

namespace {

constexpr int kAboveEverything = 10'000;
constexpr const char* kFont = "fonts/arial.ttf";
constexpr Size kCard{960, 560};
constexpr Color4 kWhite{255, 255, 255, 255}, kBlue{59, 102, 196, 255}, kGrey{226, 229, 238, 255};
constexpr Color3 kInk{38, 42, 58};

struct Choice {
    const char* name;
    const char* text;  // the question's own when null
    Reply reply;
    Vec2 place;
    Size size;
    Color4 fill;
    Color3 ink;
};
// The order matters: a question with n keys shows the first n. One key can only accept, two can
// also decline, and the third lets it fail. Places are measured on the card.
constexpr Choice kChoices[] = {
    {"SystemAccept", nullptr, Reply::Accepts, {690, 150}, {400, 100}, kBlue, {255, 255, 255}},
    {"SystemDecline", "Not now", Reply::Declines, {270, 150}, {400, 100}, kGrey, kInk},
    {"SystemFail", "Let it fail, for practice", Reply::Fails, {480, 52}, {500, 50}, kWhite, {120, 126, 145}},
};

// Walks round the four corners from the right, counterclockwise, with nine points each; the
// straight sides arise between the last point of one corner and the first of the next. For 960 by
// 560 and radius 36 it starts at (480, 244), ends the first corner at (444, 280) and begins the
// second at (-444, 280).
std::vector<Vec2> roundOutline(Size size, float radius) {
    constexpr int kSteps = 8;  // a corner
    std::vector<Vec2> points;
    for (int i = 0; i < 4 * (kSteps + 1); ++i) {
        const int corner = i / (kSteps + 1), step = i % (kSteps + 1);
        const float angle =
            std::numbers::pi_v<float> / 2 * (static_cast<float>(corner) + static_cast<float>(step) / kSteps);
        const float right = corner == 0 || corner == 3 ? 1.0f : -1.0f, up = corner < 2 ? 1.0f : -1.0f;
        points.push_back({right * (size.width / 2 - radius) + radius * std::cos(angle),
                          up * (size.height / 2 - radius) + radius * std::sin(angle)});
    }
    return points;
}

// Around the middle of the node. Its edge fades, so that its corners have no steps.
DrawNode* roundPlate(Size size, float radius, Color4 color) {
    DrawNode* plate = DrawNode::create();
    // From the largest and faintest to the smallest and opaque, which must come last to cover the
    // middle. The opacity replaces the colour's own. The radius has to be above 0.8, or the
    // innermost outline would get a negative one.
    for (const auto& [grown, opacity] : {std::pair{0.8f, 80}, {0.0f, 130}, {-0.8f, 255}}) {
        color.a = static_cast<uint8_t>(opacity);
        plate->drawPolygon(roundOutline({size.width + 2 * grown, size.height + 2 * grown}, radius + grown),
                           color);
    }
    return plate;
}

class DesktopDialog : public ColorLayer {
  public:
    explicit DesktopDialog(Question question) : ColorLayer({0, 0, 0, 150}), question_(std::move(question)) {}

    bool init() override {
        TouchListener* listener = TouchListener::create();
        listener->swallow = true;
        // Claims each touch that gets here, and with `swallow` keeps it from the game below.
        listener->began = [](const Touch&) { return true; };
        EventDispatcher::instance().addTouchListener(*this, listener);
        EventDispatcher::instance().addKeyListener(*this, [this](Key) {
            // Any key declines, even when no declining button is shown, so every callback must
            // expect that reply.
            close(Reply::Declines);
            return true;
        });

        Node* card = Node::create();
        card->setSize(kCard);
        card->setAnchor({0.5f, 0.5f});
        card->setPosition(size().width / 2, size().height / 2);
        addChild(card);
        const auto put = [&](Node* node, Vec2 place) {
            node->setPosition(place);
            card->addChild(node);
        };
        const Vec2 middle{kCard.width / 2, kCard.height / 2};
        put(roundPlate({kCard.width + 16, kCard.height + 16}, 44, {20, 24, 40, 255}), middle);
        put(roundPlate(kCard, 36, kWhite), middle);
        put(roundPlate({kCard.width, 110}, 36, kBlue), {middle.x, kCard.height - 55});
        // Squares the header's lower corners. The header spans 450 to 560 in height and its curves
        // end at 486; this strip covers 450 to 500.
        put(roundPlate({kCard.width, 50}, 1, kBlue), {middle.x, kCard.height - 85});
        put(label(question_.title, 46, {255, 255, 255}), {middle.x, kCard.height - 55});
        put(label(question_.text, 38, kInk), {middle.x, 325});
        for (size_t i = 0; i < question_.keys; ++i) {
            const Vec2 place = kChoices[i].place;
            // A single button stands in the middle instead of at its place on the right.
            put(button(kChoices[i]), {question_.keys == 1 ? middle.x : place.x, place.y});
        }
        return true;
    }

    // The player still has to answer when the scene changes.
    void onExit() override {
        ColorLayer::onExit();
        // close() has emptied the callback if a reply was given. Otherwise the copy goes back to
        // the scheduler and appears in whichever scene runs then.
        if (question_.replied) ask(question_);
    }

  private:
    static Label* label(const std::string& text, float fontSize, Color3 color) {
        Label* label = Label::create(text, kFont, fontSize);
        label->setWidth(kCard.width - 100);
        label->setAlign(Align::Center);
        label->setColor(color);
        return label;
    }

    Widget* button(const Choice& choice) {
        Panel* panel = Panel::create(choice.size);
        panel->setName(choice.name);
        panel->setAnchor({0.5f, 0.5f});
        for (Node* part : {static_cast<Node*>(roundPlate(choice.size, choice.size.height / 2, choice.fill)),
                           static_cast<Node*>(label(choice.text ? choice.text : question_.accept,
                                                    choice.size.height * 0.2f + 20, choice.ink))}) {
            part->setPosition(choice.size.width / 2, choice.size.height / 2);
            panel->addChild(part);
        }
        panel->setTouchable(true);
        panel->onClick([this, reply = choice.reply](Widget*) { close(reply); });
        return panel;
    }

    void close(Reply reply) {
        // Taken out first, for two reasons: onExit() must not ask again when the removal calls it,
        // and the removal may destroy the dialog together with its question.
        const auto replied = std::exchange(question_.replied, {});
        removeFromParent();
        replied(reply);
    }

    Question question_;
};

}  // namespace

// The question is copied, so the caller's may go at once. `replied` must be set, because calling
// an empty function throws.
void ask(const Question& question) {
    Scheduler::instance().post([question] {
        Scene* scene = Director::instance().runningScene();
        if (!scene) return question.replied(question.unasked);
        scene->addChild(make<DesktopDialog>(question), kAboveEverything);
    });
}

}  // namespace device
