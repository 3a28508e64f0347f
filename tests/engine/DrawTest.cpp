// What is seen, in the picture of a real window without a display.
#include <SDL2/SDL.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstring>

#include "Stage.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Renderer.h"
#include "engine/Widgets.h"

using namespace engine;

namespace {

// The picture is a quarter of the 1920 by 1080 stage in both directions, which is where the
// divisions by 4 in Canvas come from.
struct Window {
    Window() { openWindow({.width = 480, .height = 270, .offscreen = true, .sound = false}); }
};

// Bases are built in the order they are listed, so the window is open before the stage is made.
class Canvas : Window, public Stage {
  public:
    // Four squares of 8 pixels: red, green, blue and white, in reading order.
    static Image quarters() {
        Image image{16, 16, {}};
        for (int i = 0; i < 256; ++i) {
            const bool right = i % 16 >= 8, low = i / 16 >= 8;
            const auto channel = [](bool on) { return static_cast<uint8_t>(on ? 255 : 0); };
            // Red is on in the upper left and lower right, green on the right, blue in the lower
            // half. The lower right thus has all three and is white.
            for (const bool on : {low == right, right, low, true})
                image.pixels.push_back(channel(on));
        }
        return image;
    }

    void takePicture() {
        // The picture takes the way through a file, named after the process so that parallel runs
        // don't overwrite each other's.
        const std::string file = testing::TempDir() + std::to_string(getpid()) + "-canvas.png";
        Director::instance().draw();
        ASSERT_TRUE(saveScreenshot(file));
        picture_ = decodeImage(*FileUtils::instance().read(file));
        FileUtils::instance().removeFile(file);
    }
    // Stage y runs upwards and picture rows run downwards, so {200, 200} is column 50 of row 220.
    // The place must lie on the stage, with y above 0, because nothing checks the index.
    Color3 at(Vec2 place) const {
        const auto x = static_cast<size_t>(place.x / 4), y = static_cast<size_t>((1080 - place.y) / 4);
        const uint8_t* pixel = &picture_.pixels[(y * picture_.width + x) * 4];
        return {pixel[0], pixel[1], pixel[2]};
    }
    // The colours above, left, right and below of the middle, as "RGBW"; K is black.
    std::string quartersAt(Vec2 middle) const {
        std::string letters;
        for (const Vec2 way : {Vec2{-1, 1}, {1, 1}, {-1, -1}, {1, -1}}) {
            // The tests show their nodes at scale 5, so 40 units here are 8 in the node's own
            // measure: the middle of a quarter of a 32 unit frame.
            const Color3 color = at(middle + way * 40);
            // Red counts 1, green 2 and blue 4, which picks the letter: blue alone gives B, all
            // three give W. Mixtures that the squares don't contain become a question mark and
            // match no case.
            const int bits = (color.r > 127) | (color.g > 127) << 1 | (color.b > 127) << 2;
            letters += "KRG?B??W"[bits];
        }
        return letters;
    }

  private:
    Image picture_;
};

}  // namespace

TEST(Draw, PicturesShowTheRightPartsInTheRightPlaces) {
    Canvas canvas;
    const Ptr<Texture2D> texture = Texture2D::create(Canvas::quarters());
    const auto cut = [&](SpriteFrame::Cut how) {
        return Sprite::createWithFrame(SpriteFrame::create(texture, how));
    };
    const auto plain = [&] { return Sprite::createWithTexture(texture); };
    const auto progress = [&](ProgressTimer::Kind kind, float percent) {
        ProgressTimer* timer = ProgressTimer::create(plain(), kind);
        timer->setPercent(percent);
        return timer;
    };
    const auto inside = [&](Node* frame) {  // whose left half shows what is in it
        Sprite* sprite = plain();
        sprite->setPosition(16, 16);
        frame->setSize({32, 32});
        frame->setAnchor({0.5f, 0.5f});
        frame->addChild(sprite);
        return frame;
    };
    const auto bitmapText = [&](const char* text, float width) {
        // The hook supplies the squares for the font's page, as no quarters.png exists. It is
        // taken away again once the label is made, so that other images load as usual.
        setImageHook([](const std::string&) { return Canvas::quarters(); });
        const std::string font = testing::TempDir() + std::to_string(getpid()) + "-quarters.fnt";
        // The letters r, g, b and w are mapped to the squares of those colours, so two lines "rg"
        // and "bw" put the whole picture together again.
        FileUtils::instance().write(
            font,
            "common lineHeight=8 base=8\npage id=0 file=\"quarters.png\"\n"
            "char id=114 x=0 y=0 width=8 height=8 xoffset=0 yoffset=0 xadvance=8 page=0\n"
            "char id=103 x=8 y=0 width=8 height=8 xoffset=0 yoffset=0 xadvance=8 page=0\n"
            "char id=98  x=0 y=8 width=8 height=8 xoffset=0 yoffset=0 xadvance=8 page=0\n"
            "char id=119 x=8 y=8 width=8 height=8 xoffset=0 yoffset=0 xadvance=8 page=0\n");
        Label* label = Label::createWithBitmapFont(font, text);
        label->setWidth(width);
        setImageHook(nullptr);
        return label;
    };

    struct Case {
        const char* what;
        Node* node;
        const char* seen;
    };
    // The code below reaches some of these by index (1, 2, 3, 9, 10 and 11), so a new row belongs
    // at the end. A bar at 50 percent keeps the left half. A ring fills clockwise from the top: 25
    // percent is the upper right quarter, and 75 leaves out just the upper left.
    std::vector<Case> cases = {
        {"as it is", plain(), "RGBW"},
        {"flipped across", plain(), "GRWB"},
        {"flipped upside down", plain(), "BWRG"},
        {"turned clockwise", plain(), "BRWG"},
        {"turned in its sheet",
         cut({.place = {{}, {16, 16}}, .rotated = true, .offset = {}, .whole = {16, 16}}), "GWRB"},
        {"trimmed", cut({.place = {{8, 0}, {8, 8}}, .offset = {4, -4}, .whole = {16, 16}}), "KKKG"},
        {"a bar", progress(ProgressTimer::Kind::Bar, 50), "RKBK"},
        {"a quarter of a ring", progress(ProgressTimer::Kind::Ring, 25), "KGKK"},
        {"most of a ring", progress(ProgressTimer::Kind::Ring, 75), "KGBW"},
        {"clipped by an unseen stencil", inside(ClippingNode::create()), "RKBK"},
        {"clipped twice", inside(ClippingNode::create()), "RKKK"},
        {"clipped by a panel", inside(Panel::create()), "RGBW"},
        {"lines of a bitmap font", bitmapText("rg\nbw", 0), "RGBW"},
        {"a wrapped bitmap font", bitmapText("rg bw", 32), "RGBW"},
    };
    static_cast<Sprite*>(cases[1].node)->setFlipX(true);
    static_cast<Sprite*>(cases[2].node)->setFlipY(true);
    // A positive angle turns clockwise: blue moves from the lower left to the upper left, and red
    // from there to the upper right, which reads BRWG.
    cases[3].node->setRotation(90);
    // Covers a part of the 32 unit frame: {16, 0} is its left half and {32, 16} its upper half.
    // With an opacity of 0 the area is invisible itself but must still cut.
    const auto stencil = [](Vec2 to) {
        DrawNode* area = DrawNode::create();
        area->drawSolidRect({0, to.y}, {to.x, 32}, {});
        area->setOpacity(0);
        return area;
    };
    static_cast<ClippingNode*>(cases[9].node)->setStencil(stencil({16, 0}));
    auto* outer = static_cast<ClippingNode*>(cases[10].node);
    outer->setStencil(stencil({16, 0}));
    // The Ptr keeps the sprite alive while it has no parent, between leaving the outer node and
    // joining the inner one.
    const Ptr<Node> picture = outer->children()[0].get();
    picture->removeFromParent();
    // The outer stencil leaves the left half and the inner one the upper half, so just the upper
    // left square, red, is seen.
    ClippingNode* inner = ClippingNode::create(stencil({32, 16}));
    inner->addChild(picture);
    outer->addChild(inner);
    auto* panel = static_cast<Panel*>(cases[11].node);
    panel->setClips(true);
    panel->children()[0]->setScale(3);  // only the middle of it is inside

    // Five to a row, 300 units apart: number 11 is the second in the third row, at {500, 800}.
    const auto placeOf = [](size_t i) {
        return Vec2{200 + static_cast<float>(i % 5) * 300, 200 + static_cast<float>(i / 5) * 300};
    };
    for (size_t i = 0; i < cases.size(); ++i) {
        cases[i].node->setPosition(placeOf(i));
        cases[i].node->setScale(5);
        canvas.scene->addChild(cases[i].node);
    }
    canvas.takePicture();
    for (size_t i = 0; i < cases.size(); ++i)
        EXPECT_EQ(canvas.quartersAt(placeOf(i)), cases[i].seen) << cases[i].what;
    // At scale 5 this is 20 units from the panel's middle. The enlarged sprite reaches that far,
    // but the panel ends at 16, so black shows that it clips.
    EXPECT_EQ(canvas.at(placeOf(11) + Vec2{100, 0}), (Color3{0, 0, 0}));
}

TEST(Draw, ColoursMixAsTold) {
    Canvas canvas;
    canvas.scene->addChild(ColorLayer::create({100, 0, 0, 255}));
    // One white pixel takes on exactly the colour a sprite is given.
    const Ptr<Texture2D> white = Texture2D::create(Image{1, 1, {255, 255, 255, 255}});
    struct Case {
        const char* what;
        Color3 color;
        int opacity;
        BlendMode blend;
        bool grey;
        Color3 seen;
    };
    // These lie over a background with red 100. At opacity 128 about half of it remains, so white
    // gives 50 + 128 = 178 in red and 128 elsewhere. Adding keeps the whole background: 100 + 50 =
    // 150. Grey weighs the channels, and full red comes to 76.
    const Case cases[] = {
        {"opaque", {10, 200, 30}, 255, kNormalBlend, false, {10, 200, 30}},
        {"half", {255, 255, 255}, 128, kNormalBlend, false, {178, 128, 128}},
        {"added", {50, 60, 70}, 255, kAdditiveBlend, false, {150, 60, 70}},
        {"half added", {50, 60, 70}, 128, kAdditiveBlend, false, {125, 30, 35}},
        {"grey", {255, 0, 0}, 255, kNormalBlend, true, {76, 76, 76}},
        {"grey keeps alpha", {0, 255, 0}, 0, kNormalBlend, true, {100, 0, 0}},
    };
    // One step of difference per channel is allowed for rounding.
    const auto expectSeen = [&](Vec2 place, Color3 seen, const char* what) {
        const Color3 color = canvas.at(place);
        EXPECT_NEAR(color.r, seen.r, 1) << what;
        EXPECT_NEAR(color.g, seen.g, 1) << what;
        EXPECT_NEAR(color.b, seen.b, 1) << what;
    };
    float x = 100;
    for (const Case& c : cases) {
        Sprite* sprite = Sprite::createWithTexture(white);
        sprite->setPosition(x, 500);
        sprite->setScale(30);
        sprite->setColor(c.color);
        sprite->setOpacity(c.opacity);
        sprite->setBlend(c.blend);
        sprite->setGrey(c.grey);
        canvas.scene->addChild(sprite);
        x += 100;
    }
    // Widgets pass their opacity on to their children, plain nodes don't.
    for (Node* parent : {Node::create(), static_cast<Node*>(Widget::create())}) {
        Sprite* sprite = Sprite::createWithTexture(white);
        sprite->setScale(30);
        // Whether opacity is passed on also decides the place, so the plain node stands at 100 and
        // the widget at 200.
        parent->setPosition(parent->cascade() ? 200 : 100, 200);
        parent->setOpacity(128);
        parent->addChild(sprite);
        canvas.scene->addChild(parent);
    }
    canvas.takePicture();
    x = 100;
    for (const Case& c : cases) {
        expectSeen({x, 500}, c.seen, c.what);
        x += 100;
    }
    expectSeen({100, 200}, {255, 255, 255}, "under a plain node");
    // The same mixture as the "half" case, though the sprite's own opacity was left untouched.
    expectSeen({200, 200}, {178, 128, 128}, "under a widget");
}

TEST(Draw, OneSheetIsOneCall) {
    Canvas canvas;
    // Two textures with equal pixels: what counts for sharing a call is the texture, not what it
    // looks like.
    const Ptr<Texture2D> sheets[] = {Texture2D::create(Canvas::quarters()),
                                     Texture2D::create(Canvas::quarters())};
    // The sprites stay in the scene, so a result counts the calls for everything added so far.
    const auto callsWith = [&](int sprites, const Ptr<Texture2D>& sheet) {
        for (int i = 0; i < sprites; ++i) {
            Sprite* sprite = Sprite::createWithTexture(sheet, Rect{{}, {8, 8}});
            sprite->setPosition(static_cast<float>(i % 1920), 500);
            canvas.scene->addChild(sprite);
        }
        Director::instance().draw();
        return Renderer::instance().drawCalls();
    };
    EXPECT_EQ(callsWith(10'000, sheets[0]), 1);
    EXPECT_EQ(callsWith(1, sheets[1]), 2);
    // The sprite from the other sheet lies between the two large groups. Drawing order has to be
    // kept, so the groups can't be merged and three calls remain.
    EXPECT_EQ(callsWith(10'000, sheets[0]), 3);
}

TEST(Draw, SystemFontsWriteAndWrap) {
    Canvas canvas;
    Label* label = Label::create("HHHH HHHH", "Arial", 100);
    label->setPosition(960, 540);
    canvas.scene->addChild(label);
    const Size line = label->size();
    canvas.takePicture();
    int lit = 0;
    // Walks along the middle of the line in steps of 4 units, one picture pixel each, and counts
    // the bright ones where the letters are.
    for (float x = 960 - line.width / 2; x < 960 + line.width / 2; x += 4)
        lit += canvas.at({x, 540}).r > 200;
    EXPECT_GT(lit, 16);

    // Too narrow for both words but wide enough for one, so the text breaks at the space into two
    // lines.
    label->setWidth(line.width * 0.7f);
    EXPECT_LT(label->size().width, line.width);
    EXPECT_GT(label->size().height, line.height * 1.8f);
    label->setText("");
    EXPECT_EQ(label->size().width, 0);

    // Nobody's name takes gigabytes.
    for (const char letter : {'H', '\n'}) {
        label->setText(std::string(1'000'000, letter) + "H");
        EXPECT_LT(label->size().width * label->size().height, 5000 * 5000);
    }
    label->setText(std::string(10'000, 'H'));
    // Narrower than a single letter, and still the text must be broken into lines without getting
    // stuck.
    label->setWidth(10);
    EXPECT_GT(label->size().height, line.height);
    // A thousand accents on one letter would make a very tall picture if their stacking had no
    // limit.
    std::string tower = "H";
    for (int i = 0; i < 1000; ++i)
        tower += "\u0301";
    label->setText(tower);
    EXPECT_GT(label->size().height, 0);
    EXPECT_LT(label->size().height, 3 * line.height);
}

// The fonts that a name needs aren't known before; a letter that none has becomes a narrow box.
TEST(Draw, NamesInAnyScriptHaveTheirLetters) {
    // Measuring text needs an open window but no stage.
    Window window;
    const auto widthOf = [](const std::string& text) {
        return Label::create(text, "Arial", 100)->size().width;
    };
    struct Case {
        const char* name;
        float letters;  // as wide as the font is high
        const char* latin;
    };
    // At size 100 a letter of these scripts is about 100 wide, so two of them give 200. The Latin
    // beginning is measured by itself and added.
    for (const Case& c : {Case{"张伟", 2, ""}, {"김민준", 3, ""}, {"さくら", 3, ""}, {"Wei 张伟", 2, "Wei "}})
        EXPECT_NEAR(widthOf(c.name), c.letters * 100 + widthOf(c.latin), 15) << c.name;
    // Arabic letters join, and these two become one.
    EXPECT_LT(widthOf("لا"), 0.7f * (widthOf("ل") + widthOf("ا")));
    // So do these in Hindi, and Thai marks stand above their letter.
    EXPECT_LT(widthOf("क्ष"), 0.8f * (widthOf("क") + widthOf("ष")));
    EXPECT_NEAR(widthOf("ที่"), widthOf("ท"), 3);

    // Lines break between any two Chinese letters, and a long name ends within its room.
    Label* label = Label::create("张伟张伟张伟张伟张伟", "Arial", 100);
    const Size line = label->size();
    // Ten letters need about 1000 units. With the height held to one line, the text must be cut to
    // fit within 450.
    label->setWidth(450, line.height);
    EXPECT_LE(label->size().width, 450);
    EXPECT_GT(label->size().width, 350);
    EXPECT_EQ(label->size().height, line.height);
    // Without a height the text wraps instead: four letters fit into 450, so ten take three lines.
    label->setWidth(450);
    EXPECT_NEAR(label->size().height, 3 * line.height, 3);
}

namespace {

// Positions are window pixels counted from the top. Press and release use the same fields, so one
// function makes both.
SDL_Event mouse(Uint32 type, int x, int y) {
    SDL_Event event{};
    event.type = type;
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = x;
    event.button.y = y;
    return event;
}

// Taps and types like a person, then closes the window.
struct Visitor : Application {
    bool launched() override {
        Scene* scene = Scene::create();
        TextField* field = TextField::create("name", "Arial", 40);
        field->setPosition(400, 900);
        field->onChange([this](TextField* changed) { typed = changed->text(); });
        scene->addChild(field);
        TouchListener* beside = TouchListener::create();
        // Counts the touches that reach it and turns them down. A tap on the field must not get
        // here.
        beside->began = [this](const Touch&) {
            ++tapsBeside;
            return false;
        };
        EventDispatcher::instance().addTouchListener(*scene, beside);
        // The same value is stored and returned, so the listener answers true for Back alone.
        EventDispatcher::instance().addKeyListener(*scene,
                                                   [this](Key key) { return wentBack = key == Key::Back; });
        // Waits for the scene's first frame, so that the window is resized and the events are
        // queued while the application is running.
        scene->scheduleOnce("visit", 0, [](float) {
            // The window is twice as high as the game now: black above and below.
            SDL_SetWindowSize(SDL_GetWindowFromID(1), 480, 540);
            // The game takes up 270 of the 540 rows, with 135 black ones above it. Pixel (100,
            // 180) is therefore 45 rows into the game, or 180 units from its top: {400, 900},
            // right on the field. Pixel (400, 300) becomes {1600, 420}, well beside it.
            SDL_Event text{}, escape{}, close{};
            text.type = SDL_TEXTINPUT;
            std::strcpy(text.text.text, "Añ");
            escape.type = SDL_KEYUP;
            escape.key.keysym.sym = SDLK_ESCAPE;
            close.type = SDL_QUIT;
            // After the window was hidden with the button held, a click's end is all that is told of it.
            // It is beside the field, which takes no second text.
            for (SDL_Event event : {mouse(SDL_MOUSEBUTTONDOWN, 100, 180), mouse(SDL_MOUSEBUTTONUP, 100, 180),
                                    text, escape, mouse(SDL_MOUSEBUTTONUP, 400, 300), text, close})
                SDL_PushEvent(&event);
        });
        Director::instance().replaceScene(scene);
        return true;
    }
    std::string typed;
    bool wentBack = false;
    int tapsBeside = 0;
};

}  // namespace

TEST(Window, TurnsMouseAndKeysIntoTouchesAndText) {
    Canvas canvas;
    Visitor visitor;
    // Returns once the queued quit event is handled, and 0 means a normal end.
    EXPECT_EQ(run(visitor), 0);
    // The text was sent twice; having it once shows that the tap beside the field ended the
    // typing.
    EXPECT_EQ(visitor.typed, "Añ");
    EXPECT_TRUE(visitor.wentBack);
    EXPECT_EQ(visitor.tapsBeside, 1);
    // Puts back the size that the picture tests rely on.
    SDL_SetWindowSize(SDL_GetWindowFromID(1), 480, 270);
}
