// What a frame costs. No window is open: the vertices of every draw call are built, the graphics card's part
// is left out.
#include <SDL2/SDL_image.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <filesystem>

#include "engine/Actions.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Layer.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"
#include "skeleton/SkeletonAnimation.h"

using namespace engine;

namespace {

constexpr float kFrame = 1.0f / 60;

std::string artFolder() {
    // Ends in a slash, because file names are appended to it directly.
    static const std::string folder = std::filesystem::temp_directory_path() / "slots-bench/";
    return folder;
}

// A scene on stage for as long as a benchmark runs.
struct Stage {
    // The first frame runs here, before the benchmark's loop, so that bringing the scene on stage
    // isn't timed.
    Stage() : scene(Scene::create()) {
        Clock::useVirtualTime(0);
        Director::instance().replaceScene(scene);
        frame();
    }
    // The director is reset while the scene is still held: members are released after the
    // destructor's body.
    ~Stage() { Director::instance().reset(); }
    void frame() { Director::instance().frame(kFrame); }
    Ptr<Scene> scene;
};

class StopWatch {
  public:
    double microseconds() {
        const auto now = std::chrono::steady_clock::now();
        // exchange puts the new time in and hands the old one back, so each reading covers the
        // time since the one before, without gaps. Readings taken 300 and 450 microseconds after
        // the start give 300 and 150.
        return std::chrono::duration<double, std::micro>(now - std::exchange(start_, now)).count();
    }

  private:
    std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
};

// The yardstick: things that know nothing but their own place.
struct Mover {
    Vec2 place;
    Vec2 speed;
    Vec2 half;
    Vec2 cut[4];

    void move() {
        place += speed;
        // The place may overshoot by one step and comes back with the next: from 1918 at speed 5
        // it goes to 1923, turns, and is at 1918 again.
        if (place.x < 0 || place.x > 1920) speed.x = -speed.x;
        if (place.y < 0 || place.y > 1080) speed.y = -speed.y;
    }
};

void writePlainly(std::vector<Mover>& movers, std::vector<Vertex>& vertices, std::vector<uint16_t>& indices) {
    // Later rounds find the right size already, so memory is allocated in the first one alone.
    vertices.resize(movers.size() * 4);
    indices.resize(movers.size() * 6);
    for (size_t i = 0; i < movers.size(); ++i) {
        Mover& mover = movers[i];
        mover.move();
        const Vec2 low = mover.place - mover.half, high = mover.place + mover.half;
        const Vec2 corners[] = {low, {high.x, low.y}, high, {low.x, high.y}};
        for (size_t c = 0; c < 4; ++c)
            vertices[i * 4 + c] = {corners[c], mover.cut[c], {}};
        // Two triangles that share the diagonal from corner 0 to corner 2. The third sprite, i =
        // 2, gets 8, 9, 10, 8, 10, 11.
        constexpr int kQuad[] = {0, 1, 2, 0, 2, 3};
        for (size_t c = 0; c < 6; ++c)
            indices[i * 6 + c] = static_cast<uint16_t>(i * 4 + kQuad[c]);
    }
}

// Arguments: sprites, sheets. The time of each part is in microseconds a frame.
void movingSprites(benchmark::State& state) {
    const auto count = static_cast<size_t>(state.range(0)), sheets = static_cast<size_t>(state.range(1));
    Stage stage;
    std::vector<Ptr<SpriteFrame>> frames;
    // Each sheet of 256 by 256 is cut into four rows of four frames. Frame 21 is number 5 of the
    // second sheet, with its corner at 64, 64.
    for (size_t i = 0; i < sheets * 16; ++i) {
        static Ptr<Texture2D> sheet;
        if (i % 16 == 0) sheet = Texture2D::create(Image{256, 256, std::vector<uint8_t>(256 * 256 * 4)});
        const Vec2 corner{static_cast<float>(i % 4) * 64, static_cast<float>(i / 4 % 4) * 64};
        frames.emplace_back(SpriteFrame::create(sheet, Rect{corner, {64, 64}}));
    }
    std::vector<Sprite*> sprites;
    std::vector<Mover> movers;
    for (size_t i = 0; i < count; ++i) {
        // Spreads the frames evenly and keeps sprites of one sheet next to each other. With 2000
        // sprites and 20 sheets there are 320 frames: sprite 999 gets frame 159 on the tenth
        // sheet, sprite 1000 gets frame 160 on the eleventh.
        SpriteFrame* frame = frames[i * frames.size() / count];
        Sprite* sprite = Sprite::createWithFrame(frame);
        stage.scene->addChild(sprite);
        sprites.push_back(sprite);
        // The number serves as an angle in radians, which scatters the directions while every
        // speed has length 5. No random numbers are needed, so each run moves alike.
        const auto angle = static_cast<float>(i);
        Mover mover{{static_cast<float>(i % 1920), static_cast<float>(i % 1080)},
                    {std::cos(angle) * 5, std::sin(angle) * 5},
                    {frame->size().width / 2, frame->size().height / 2},
                    {}};
        std::copy_n(frame->corners(), 4, mover.cut);
        movers.push_back(mover);
    }
    // Copied before anything moves, so the plain loop starts from the same places and does the
    // same steps as the sprites.
    std::vector<Mover> plainMovers = movers;
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;

    double update = 0, submit = 0, plain = 0;
    for (auto _ : state) {
        // Started anew in each round, so the benchmark's own work between rounds isn't counted.
        StopWatch watch;
        for (size_t i = 0; i < count; ++i) {
            movers[i].move();
            sprites[i]->setPosition(movers[i].place);
        }
        stage.frame();
        // Holds the movers' steps and setPosition as well as the frame, just as the plain loop
        // includes its own steps.
        update += watch.microseconds();
        Director::instance().draw();
        submit += watch.microseconds();
        writePlainly(plainMovers, vertices, indices);
        // Nobody reads the vertices, so without these two lines the compiler could leave out the
        // writing that is to be measured.
        benchmark::DoNotOptimize(vertices.data());
        benchmark::ClobberMemory();
        plain += watch.microseconds();
    }
    const auto average = [](double sum) {
        // The sums cover all rounds; this flag has the library divide them by the number of
        // rounds.
        return benchmark::Counter(sum, benchmark::Counter::kAvgIterations);
    };
    state.counters["update"] = average(update);
    state.counters["submit"] = average(submit);
    state.counters["plain loop"] = average(plain);
    // A ratio of sums needs no averaging, as the number of rounds cancels out: 300 and 200 against
    // 50 give 10.
    state.counters["times the plain loop"] = (update + submit) / plain;
    state.counters["draw calls"] = Renderer::instance().drawCalls();
}

void runningActions(benchmark::State& state) {
    Stage stage;
    for (int i = 0; i < state.range(0); ++i) {
        // Each node goes 100 to the right and 100 back within a second, so it stays near its place
        // however long the run lasts. The frame is timed without draw.
        Node* node = Node::create();
        stage.scene->addChild(node);
        node->runAction(act::forever(
            act::sequence({act::easeOut(act::moveBy(0.5f, {100, 0}), 2), act::moveBy(0.5f, {-100, 0})})));
    }
    for (auto _ : state)
        stage.frame();
}

void labelText(benchmark::State& state, bool bitmapFont) {
    Stage stage;
    Label* label = bitmapFont ? Label::createWithBitmapFont(artFolder() + "digits.fnt", "0")
                              : Label::create("0", "Arial", 40);
    stage.scene->addChild(label);
    int coins = 1'000'000;
    for (auto _ : state) {
        // Counting up gives a new text in each round, so the label can't get by with the one it
        // has. The texts consist of digits, which are all that the written font holds.
        label->setText(std::to_string(++coins));
        drainAutoreleasePool();
    }
}

void writePicture() {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 2048, 2048, 32, SDL_PIXELFORMAT_RGBA32);
    auto* pixels = static_cast<uint32_t*>(surface->pixels);
    // Treats the surface as one array, which fits because a row of 2048 pixels of four bytes needs
    // no padding. Sixteen neighbours share a colour, and the product wraps at 32 bits.
    for (uint32_t i = 0; i < 2048 * 2048; ++i)
        pixels[i] = (i >> 4) * 2654435761u;
    IMG_SavePNG(surface, (artFolder() + "sheet.png").c_str());
    SDL_FreeSurface(surface);
}

void writeFont() {
    std::string font =
        "common lineHeight=64 base=50 scaleW=2048 scaleH=2048 pages=1\npage id=0 file=\"sheet.png\"\n";
    // The digits stand side by side, 40 apart, so 7 begins at x = 280. They are cut from the
    // picture that writePicture saves.
    for (int c = '0'; c <= '9'; ++c) {
        font += "char id=" + std::to_string(c) + " x=" + std::to_string((c - '0') * 40) +
                " y=0 width=40 height=60 xoffset=0 yoffset=2 xadvance=41 page=0 chnl=15\n";
    }
    FileUtils::instance().write(artFolder() + "digits.fnt", font);
}

// Twelve bones in a chain, all turning, each with a picture.
void writeSkeleton() {
    // The first bone is written here because it has no parent; the loop adds the others, each 20
    // along from the bone before it.
    std::string bones = R"({"name": "b0"})", slots, pictures, motions, regions;
    for (int i = 0; i < 12; ++i) {
        // The comma goes before each entry but the first, since JSON allows none at the end of a
        // list.
        const std::string name = "b" + std::to_string(i), comma = i ? "," : "";
        if (i) bones += R"(,{"name":")" + name + R"(","parent":"b)" + std::to_string(i - 1) + R"(","x":20})";
        slots += comma + R"({"name":")" + name + R"(","bone":")" + name + R"(","attachment":"p"})";
        pictures += comma + '"' + name + R"(":{"p":{"width":64,"height":64}})";
        // Turns to 40 degrees and back to 0 at second 2, so the loop closes without a jump. The
        // curve eases the way out; the way back is linear.
        motions += comma + '"' + name + R"(":{"rotate":[{"time":0,"angle":0,"curve":[0.25,0,0.75,1]},)" +
                   R"({"time":1,"angle":40},{"time":2,"angle":0}]})";
    }
    FileUtils::instance().write(artFolder() + "chain.json",
                                R"({"bones":[)" + bones + R"(],"slots":[)" + slots +
                                    R"(],"skins":{"default":{)" + pictures +
                                    R"(}},"animations":{"turn":{"bones":{)" + motions + "}}}}");
    // All twelve slots use the one region p, so the figures share a single picture.
    FileUtils::instance().write(artFolder() + "chain#0.atlas",
                                "\nsheet.png\nsize: 64,64\nformat: RGBA8888\nfilter: Linear,Linear\nrepeat: "
                                "none\np\n  rotate: false\n  xy: 0, 0\n  size: 64, 64\n  orig: 64, 64\n  "
                                "offset: 0, 0\n  index: -1\n");
}

void skeletons(benchmark::State& state) {
    Stage stage;
    for (int i = 0; i < state.range(0); ++i) {
        auto* figure =
            skeleton::SkeletonAnimation::create(artFolder() + "chain.json", artFolder() + "chain#0.atlas");
        // Leaves before the loop: after SkipWithError there is nothing to time, and a null figure
        // can't be added to the scene.
        if (!figure) return state.SkipWithError("the skeleton can't be read");
        figure->setAnimation(0, "turn", true);
        stage.scene->addChild(figure);
    }
    for (auto _ : state) {
        stage.frame();
        Director::instance().draw();
    }
    state.counters["draw calls"] = Renderer::instance().drawCalls();
}

void writeSheet(int frames) {
    std::string list = "<plist version=\"1.0\"><dict><key>frames</key><dict>";
    for (int i = 0; i < frames; ++i) {
        // 32 cells of 64 fill a row of the 2048 wide picture, so picture 33 starts at 64, 64. The
        // picture has room for 1024 cells; the 1000 asked for end in its last row.
        list += "<key>picture_" + std::to_string(i) + ".png</key><dict><key>frame</key><string>{{" +
                std::to_string(i % 32 * 64) + ',' + std::to_string(i / 32 * 64) +
                "},{60,62}}</string><key>offset</key><string>{1,-1}</string><key>rotated</key><false/>"
                "<key>sourceColorRect</key><string>{{1,1},{60,62}}</string><key>sourceSize</key>"
                "<string>{64,64}</string></dict>";
    }
    FileUtils::instance().write(
        artFolder() + "sheet.plist",
        list +
            "</dict><key>metadata</key><dict><key>textureFileName</key><string>sheet.png</string></dict>"
            "</dict></plist>");
}

void sheetLoading(benchmark::State& state) {
    // Written before the loop, so that the timing covers reading the sheet and not making it.
    writeSheet(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        if (!FrameCache::instance().addSheet(artFolder() + "sheet.plist"))
            return state.SkipWithError("the sheet can't be read");
        // Both caches are emptied, or the next round would find the frames and the texture still
        // there. The drain then releases what was left to the pool.
        FrameCache::instance().clear();
        TextureCache::instance().clear();
        drainAutoreleasePool();
    }
}

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    // The files come before the run because the labels, skeletons and sheets read them; sheet.png
    // serves all three. The folder goes after the last benchmark.
    FileUtils::instance().createFolder(artFolder());
    writePicture();
    writeFont();
    writeSkeleton();

    using benchmark::RegisterBenchmark;
    constexpr auto kMicroseconds = benchmark::kMicrosecond;
    // Many sprites on one sheet against fewer spread over twenty, which shows what changing the
    // texture costs.
    RegisterBenchmark("moving sprites/sheets", movingSprites)
        ->Args({10'000, 1})
        ->Args({2'000, 20})
        ->Unit(kMicroseconds);
    RegisterBenchmark("running actions", runningActions)->Arg(5'000)->Unit(kMicroseconds);
    RegisterBenchmark("skeletons", skeletons)->Arg(200)->Unit(kMicroseconds);
    RegisterBenchmark("label text, bitmap font", labelText, true)->Unit(kMicroseconds);
    RegisterBenchmark("label text, system font", labelText, false)->Unit(kMicroseconds);
    RegisterBenchmark("sheet loading", sheetLoading)->Arg(1'000)->Unit(kMicroseconds);
    benchmark::RunSpecifiedBenchmarks();
    FileUtils::instance().removeFolder(artFolder());
    return 0;
}
