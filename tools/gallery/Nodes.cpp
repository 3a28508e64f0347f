/*
 * Shows how nodes are placed, ordered, coloured, clipped and drawn. Each builder fills one cell
 * with a small scene whose correct look is told by the caption beside it in the table at the end.
 * Many scenes set variants next to each other that differ in a single property, so a mistake shows
 * as a difference between neighbours. Positions count from the lower left corner of the cell, and
 * white dots mark the points that others must line up with.
 */
#include <algorithm>
#include <cmath>
#include <vector>

#include "Exhibit.h"
#include "engine/Drawing.h"
#include "engine/Label.h"
#include "engine/Layer.h"
#include "engine/LayoutFile.h"
#include "engine/Particles.h"
#include "engine/Widgets.h"

using namespace engine;

namespace {

constexpr Vec2 kMiddle{kCell.width / 2, kCell.height / 2};
constexpr Color4 kWhite{255, 255, 255, 255}, kGold{255, 200, 40, 255}, kBlue{80, 150, 255, 255};

DrawNode* pen(Node& cell) {
    DrawNode* node = DrawNode::create();
    // The high order keeps marks and lines above the pictures of the cell, even those that are
    // added later.
    cell.addChild(node, 5);
    return node;
}

void sprites(Node& cell) {
    put(cell, kCoin, {80, 90}, 0.7f);
    Sprite* file = Sprite::createWithFile("game_btn_ok_text.webp");
    file->setPosition(210, 90);
    cell.addChild(file);
}

void anchors(Node& cell) {
    // Both panels are put on the middle, 150, 90. Gold then reaches from there to 270, 160 and
    // blue from 30, 20 up to it, so they touch only at the white point.
    for (const auto& [anchor, fill] : {std::pair{Vec2{0, 0}, kGold}, {{1, 1}, kBlue}}) {
        Panel* panel = Panel::create({120, 70});
        panel->setFill(fill);
        panel->setAnchor(anchor);
        panel->setPosition(kMiddle);
        cell.addChild(panel);
    }
    pen(cell)->drawSegment(kMiddle, kMiddle, 6, kWhite);
}

void turned(Node& cell) {
    put(cell, kSpin, {80, 90}, 0.45f)->setRotation(30);
    // The second call replaces the even scale of 0.3 by one for each axis.
    put(cell, kSpin, {210, 90}, 0.3f)->setScale(0.3f, 0.9f);
}

void flipped(Node& cell) {
    put(cell, kSpin, {75, 130}, 0.45f);
    // The button carries a text, so a mirrored picture can't be mistaken for a plain one.
    put(cell, kSpin, {220, 130}, 0.45f)->setFlipX(true);
    put(cell, kSpin, {75, 50}, 0.45f)->setFlipY(true);
}

void looks(Node& cell) {
    put(cell, kCoin, {40, 90}, 0.35f);
    put(cell, kCoin, {113, 90}, 0.35f)->setColor({120, 255, 120});
    put(cell, kCoin, {186, 90}, 0.35f)->setOpacity(90);
    put(cell, kCoin, {260, 90}, 0.35f)->setGrey(true);
}

// The same coin lies on the same button twice. Only the blend of the right one differs, so the
// left pair is what to compare with.
void blending(Node& cell) {
    put(cell, kSpin, {90, 90}, 0.5f);
    put(cell, kCoin, {90, 90}, 0.5f);
    put(cell, kSpin, {215, 90}, 0.5f);
    put(cell, kCoin, {215, 90}, 0.5f)->setBlend(kAdditiveBlend);
}

void order(Node& cell) {
    const auto card = [](Node& parent, Vec2 place, Color4 color, int z) {
        ColorLayer* layer = ColorLayer::create(color, {90, 90});
        layer->setPosition(place);
        parent.addChild(layer, z);
        return layer;
    };
    ColorLayer* parent = card(cell, {105, 45}, kWhite, 0);
    // Order counts among the children of one parent, and a negative one puts a child beneath the
    // parent itself. Gold and red share the order 1, where the one added later lies on top.
    card(*parent, {-50, 40}, kBlue, -1);
    card(*parent, {50, -25}, kGold, 1);
    card(*parent, {65, 20}, {230, 60, 60, 255}, 1);
}

void fractions(Node& cell) {
    Panel* parent = Panel::create({200, 100});
    parent->setFill(kBlue);
    parent->setPosition(kMiddle);
    cell.addChild(parent);
    // The place is a fraction of the parent's size: 0.5, 0.5 in a parent of 200 by 100 is 100, 50.
    // It takes over from the empty position given to put.
    for (const Vec2 place : {Vec2{0, 0}, {1, 0}, {0.5f, 0.5f}, {0, 1}, {1, 1}})
        put(*parent, kCoin, {}, 0.25f)->setNormalizedPosition(place);
}

void layers(Node& cell) {
    // Both layers are half clear and must cover each other exactly, which shows as one deeper
    // blue. If the anchor moved them, the second would reach from -90, -30 to 70, 50 and show a
    // second rectangle.
    for (const Vec2 anchor : {Vec2{0, 0}, {1, 1}}) {
        ColorLayer* layer = ColorLayer::create({80, 150, 255, 128}, {160, 80});
        layer->setAnchor(anchor);
        layer->setPosition(70, 50);
        cell.addChild(layer);
    }
    pen(cell)->drawSegment({70, 50}, {70, 50}, 6, kWhite);
}

void fading(Node& cell) {
    Node* plain = Node::create();
    plain->setPosition(80, 90);
    Widget* widget = Widget::create();
    widget->setPosition(220, 90);
    // Parents of both kinds get the same opacity and the same coin, so what differs is whether the
    // kind of parent passes its opacity on.
    for (Node* parent : {plain, static_cast<Node*>(widget)}) {
        parent->setOpacity(70);
        cell.addChild(parent);
        put(*parent, kCoin, {}, 0.6f);
    }
}

void systemFont(Node& cell) {
    Label* label = Label::create("A line that is too long: 张伟, 김민준, さくら and نور", "Arial", 26);
    // The width is smaller than that of the text at this size, which forces a line break.
    label->setWidth(240);
    label->setPosition(kMiddle);
    cell.addChild(label);
}

void bitmapFont(Node& cell) {
    Label* label = Label::createWithBitmapFont("slots_yellow.fnt", "1,234,567");
    label->setPosition(kMiddle);
    // Brings the text to a width of 240 whatever the font's own size: a label 480 wide gets scale
    // 0.5. The lower bound of 1 keeps an empty label from dividing by zero.
    label->setScale(240 / std::max(label->size().width, 1.0f));
    cell.addChild(label);
}

void clipping(Node& cell) {
    std::vector<Vec2> circle;
    for (int i = 0; i < 40; ++i) {
        // Forty steps of a twentieth of pi go once around; step 10 is a quarter turn. With a
        // radius of 70 around 150, 90 the circle keeps 20 points from the lower and upper edge.
        const float angle = static_cast<float>(i) / 20 * static_cast<float>(M_PI);
        circle.push_back(kMiddle + Vec2{std::cos(angle), std::sin(angle)} * 70);
    }
    DrawNode* stencil = DrawNode::create();
    // The stencil has no opacity at all: its shape alone decides what is seen, not its colour.
    stencil->drawPolygon(circle, {255, 255, 255, 0});
    ClippingNode* clip = ClippingNode::create(stencil);
    // The button must be larger than the hole to show a round edge. At full scale it is 290 wide
    // and 140 high, just as high as the circle.
    put(*clip, kSpin, kMiddle, 1);
    cell.addChild(clip);
}

void drawing(Node& cell) {
    DrawNode* node = pen(cell);
    node->setLineWidth(4);
    node->drawLine({20, 30}, {130, 60}, kWhite);
    node->drawSegment({30, 130}, {120, 95}, 12, kGold);
    node->drawRect({160, 20}, {280, 70}, kBlue);
    const Vec2 triangle[] = {{160, 95}, {280, 95}, {220, 165}};
    node->drawPolygon(triangle, {230, 60, 60, 160});
}

void progress(Node& cell) {
    for (const auto kind : {ProgressTimer::Kind::Bar, ProgressTimer::Kind::Ring}) {
        // One flag chooses picture, scale and place, so both kinds get the same 60 percent: the
        // bar on the left, the ring on the right.
        const bool bar = kind == ProgressTimer::Kind::Bar;
        ProgressTimer* timer = ProgressTimer::create(Sprite::createWithFrameName(bar ? kSpin : kCoin), kind);
        timer->setPercent(60);
        timer->setScale(bar ? 0.45f : 0.6f);
        timer->setPosition(bar ? 80 : 220, 90);
        cell.addChild(timer);
    }
}

void particles(Node& cell) {
    ParticleSystem* spray = ParticleSystem::create("Africa_b_game_par01.plist");
    // Without its file the cell stays empty and the rest of the gallery still appears.
    if (!spray) return;
    spray->setPosition(kMiddle);
    cell.addChild(spray);
}

void layout(Node& cell) {
    Node* root = loadLayout("notice/notice.csb");
    if (!root) return;
    root->setPosition(kMiddle);
    root->setScale(0.55f);
    // The results of both searches are used at once, so the layout must have children with these
    // names and of these types.
    root->findByName<Text>("playername")->setText("Winnie");
    root->findByName<BitmapText>("coins")->setText("50,000");
    cell.addChild(root);
}

constexpr Exhibit kExhibits[] = {
    {"A packed picture and one from a file", sprites},
    {"Anchors: gold has its lower left on the white point, blue its upper right", anchors},
    {"30° clockwise; three times as high as wide", turned},
    {"As it is, flipped across, flipped over", flipped},
    {"As it is, tinted green, faint, grey", looks},
    {"A coin drawn over a button, and added to its light", blending},
    {"Blue lies under its white parent, gold over it, the later red on top", order},
    {"At the four corners and in the middle of the parent", fractions},
    {"Two layers on one place: anchors don't shift them from the white point", layers},
    {"A faint node has a bright child, a faint widget a faint one", fading},
    {"System font in any script, wrapped and centred", systemFont},
    {"Bitmap font", bitmapFont},
    {"A round piece of a button: the stencil itself is invisible", clipping},
    {"Line, segment with round ends, outline, half-clear triangle", drawing},
    {"60 %: from the left, and clockwise from the top", progress},
    {"Particles", particles},
    {"A window from a layout file", layout},
};

}  // namespace

std::span<const Exhibit> nodeExhibits() { return kExhibits; }
