/*
 * Hangs exhibits in captioned cells on one tall board and shows it in a scrolling window or, after
 * --shot, saves it as a picture. main sets up the resource folders and the design size and opens
 * the window before any node is made. Gallery::launched then loads the sheets and has fill build
 * the board. In a window the engine's run takes over from there; for a picture, shoot calls
 * launched itself and steps the clock by hand.
 */
#include <iostream>
#include <string_view>

#include "Exhibit.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Layer.h"
#include "engine/SpriteFrame.h"
#include "engine/Widgets.h"

using namespace engine;

namespace {

constexpr int kColumns = 6;
constexpr float kWidth = 1920;
constexpr float kHeading = 70;
// Has to hold a cell and the caption hanging under it.
constexpr float kRow = 270;
constexpr float kAgain = 5;     // seconds after which a cell starts anew
// Has to stay below kAgain, or the picture would catch cells that have just started anew.
constexpr float kShotAt = 2.5;  // everything has happened by then

struct Section {
    const char* title;
    std::span<const Exhibit> exhibits;

    // Rounds up to whole rows: 13 exhibits give (13 + 5) / 6 = 3 rows, so 70 + 3 * 270 = 880. An
    // empty section keeps only its heading.
    float height() const {
        return kHeading + kRow * static_cast<float>((exhibits.size() + kColumns - 1) / kColumns);
    }
};

const Section kSections[] = {
    {"Nodes", nodeExhibits()},
    {"Widgets", widgetExhibits()},
    {"Actions: a way leaves a trail, a change stands in five moments", actionExhibits()},
    {"Figures", figureExhibits()}};

float boardHeight() {
    float height = 0;
    for (const Section& section : kSections)
        height += section.height();
    return height;
}

// The timer sits on an inner node, so clearing that node's children takes away the exhibit but
// leaves the timer, the wall and the caption. The timer also keeps a reference to the exhibit,
// which therefore has to outlive the board.
void hang(Node& board, const Exhibit& exhibit, Vec2 corner) {
    ColorLayer* wall = ColorLayer::create({48, 40, 72, 255}, kCell);
    wall->setPosition(corner);
    board.addChild(wall);
    Node* cell = Node::create();
    cell->setSize(kCell);
    wall->addChild(cell);
    exhibit.build(*cell);
    cell->schedule("again", kAgain, [cell, &exhibit](float) {
        cell->removeAllChildren();
        exhibit.build(*cell);
    });
    Label* caption = Label::create(exhibit.caption, "fonts/arial.ttf", 19);
    caption->setWidth(kCell.width);
    caption->setAnchor({0.5f, 1});
    caption->setPosition(corner + Vec2{kCell.width / 2, -6});
    board.addChild(caption);
}

// Works downwards from the upper edge, since y grows upwards. The eighth exhibit, i = 7, lands in
// column 1 and row 1: x is 10 + 1920 / 6 = 330, and its row starts 70 + 270 below the section's
// top.
void fill(Node& board) {
    float top = boardHeight();
    for (const Section& section : kSections) {
        Label* title = Label::create(section.title, "fonts/arial.ttf", 34);
        title->setAnchor({0, 0.5f});
        title->setPosition(10, top - kHeading / 2);
        board.addChild(title);
        for (size_t i = 0; i < section.exhibits.size(); ++i) {
            const auto column = static_cast<float>(i % kColumns), row = static_cast<float>(i / kColumns);
            hang(board, section.exhibits[i],
                 {10 + column * kWidth / kColumns, top - kHeading - row * kRow - kCell.height});
        }
        top -= section.height();
    }
}

class Gallery : public Application {
  public:
    bool launched() override {
        // Sheets come first, because put looks frames up by name while fill builds the exhibits.
        for (const char* sheet : kSheets)
            FrameCache::instance().addSheet(sheet);
        Scene* scene = Scene::create();
        ScrollView* view = ScrollView::create();
        view->setAnchor({0, 0});
        view->setSize(Director::instance().windowSize());
        view->setInnerSize({kWidth, boardHeight()});
        scene->addChild(view);
        fill(*view->inner());
        Director::instance().replaceScene(scene);
        return true;
    }
};

int shoot(const char* file) {
    constexpr float kFrame = 1.0f / 60;
    // Virtual time starts before the board is built, so the pace of the machine doesn't decide
    // which moment the picture shows. Some 150 steps of a sixtieth lead up to kShotAt.
    Clock::useVirtualTime(0);
    Gallery().launched();
    for (float time = 0; time < kShotAt; time += kFrame) {
        Clock::advance(kFrame);
        Director::instance().frame(kFrame);
    }
    Director::instance().draw();
    if (saveScreenshot(file)) return 0;
    std::cerr << "gallery: " << file << " can't be written\n";
    return 1;
}

}  // namespace

Sprite* put(Node& cell, const char* frame, Vec2 place, float scale) {
    Sprite* sprite = Sprite::createWithFrameName(frame);
    // An unknown frame gives an empty sprite, so callers get a node to work with and needn't check
    // for null.
    if (!sprite) sprite = Sprite::create();
    sprite->setPosition(place);
    sprite->setScale(scale);
    cell.addChild(sprite);
    return sprite;
}

int main(int count, char** arguments) {
    // The count is tested first, so arguments[1] is read only when it exists.
    const bool shot = count == 3 && std::string_view(arguments[1]) == "--shot";
    if (count != 1 && !shot) {
        std::cerr << "usage: gallery [--shot FILE.png]\n";
        return 2;
    }
    auto& files = FileUtils::instance();
    files.setRoot(SLOTS_RESOURCES);
    files.setSearchPaths({"autores", "autores/single", "fonts", "autospine", "particlesystem", "res"});
    // The picture shows the whole board, the window a part of it.
    const float height = shot ? boardHeight() : 1080;
    Director::instance().setDesignSize({kWidth, height});
    Director::instance().setContentScale(0.5f);
    try {
        WindowOptions options{.title = "Gallery", .offscreen = shot, .sound = false};
        // The window takes the size of the board, so that nothing needs scrolling in the picture.
        if (shot) {
            options.width = static_cast<int>(kWidth);
            options.height = static_cast<int>(height);
        }
        openWindow(options);
        Gallery gallery;
        return shot ? shoot(arguments[2]) : run(gallery);
    } catch (const std::exception& problem) {
        std::cerr << "gallery: " << problem.what() << '\n';
        return 1;
    }
}
