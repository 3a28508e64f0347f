#include "Manifest.h"

#include <algorithm>
#include <fstream>
#include <functional>
#include <map>
#include <sstream>
#include <stdexcept>

#include "Landscapes.h"
#include "Layers.h"
#include "Parallel.h"
#include "RoomBackground.h"
#include "Rooms.h"
#include "Series.h"
#include "Sheet.h"
#include "motion/SymbolPictures.h"

namespace sample {

using namespace paint;

namespace {

constexpr char kFiles[] = "files";  // the section of pictures that stand alone
constexpr int kMoments = 20;        // of an effect, at most; its frames share them

// One line of the manifest.
struct Entry {
    std::string name;
    double width, height;  // points
    std::string drawing;
    int frames = 0;  // of an effect
    int first = 1;   // the first one's number
};

// Pictures by the sheet they go to.
using Sections = std::map<std::string, std::vector<Entry>>;

std::string replaced(std::string text, const std::string& what, const std::string& with) {
    for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size())
        text.replace(at, what.size(), with);
    return text;
}

// "NAME 300x110 layers…", or with frames before the size "NAME_%d.png 30 300x110 effect colour"; "39-62" when
// they don't begin with 1.
Entry readEntry(const std::string& line) {
    std::istringstream words(line);
    Entry entry;
    std::string size;
    words >> entry.name >> size;
    if (size.find('x') == std::string::npos) {
        const size_t dash = size.find('-');
        if (dash != std::string::npos) entry.first = std::stoi(size);
        entry.frames = std::stoi(size.substr(dash + 1)) - entry.first + 1;
        words >> size;
    }
    if (std::sscanf(size.c_str(), "%lfx%lf", &entry.width, &entry.height) != 2)
        throw std::runtime_error("no size in: " + line);
    std::getline(words >> std::ws, entry.drawing);
    return entry;
}

void readSheets(const std::filesystem::path& file, Sections& sections) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error("can't read " + file.string());
    std::string section;
    for (std::string line; std::getline(stream, line);) {
        if (line.empty() || line[0] == '#') continue;
        if (line[0] == '[') {
            section = line.substr(1, line.find(']') - 1);
            continue;
        }
        const Entry entry = readEntry(line);
        const bool alone = section == "effects";
        sections[alone ? replaced(entry.name, "%d.png", "#0") : section].push_back(entry);
    }
}

Sections readManifest(const std::filesystem::path& folder) {
    Sections sections;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        readSheets(file.path(), sections);
    // What a "*" stands for is done for every room.
    for (auto section_ = sections.begin(); section_ != sections.end();) {
        if (section_->first.find('*') == std::string::npos) {
            ++section_;
            continue;
        }
        for (const Theme& theme : kThemes) {
            auto& own = sections[replaced(section_->first, "*", theme.name)];
            for (Entry entry : section_->second) {
                entry.name = replaced(entry.name, "*", theme.name);
                own.push_back(entry);
            }
        }
        section_ = sections.erase(section_);
    }
    return sections;
}

// The colour of the room that the picture belongs to.
Ink ownColor(const std::string& name) {
    for (const Theme& theme : kThemes) {
        if (name.find(theme.name) != std::string::npos) return familyOf(theme).color;
    }
    return colorNamed("purple", {});
}

using Take = std::function<void(const std::string& name, const Picture& picture)>;

void drawEffect(const Entry& entry, const Take& take) {
    std::istringstream words(entry.drawing);
    std::string effect, color;
    words >> effect >> color;
    const Ink ink = colorNamed(color, ownColor(entry.name));
    const int moments = std::min(entry.frames, kMoments);
    std::vector<Picture> pictures;
    for (int i = 0; i < moments; ++i)
        pictures.push_back(seriesMoment(effect, ink, entry.width, entry.height, (i + 0.5) / moments));
    // A flash begins as dark as it ends: many begin with their second picture, and end with the first.
    const bool isFlash = effect == "burst" || effect == "flare" || effect == "strike" || effect == "coins";
    for (int i = 0; i < entry.frames; ++i)
        take(replaced(entry.name, "%d", std::to_string(entry.first + i)),
             isFlash && i == 0 ? pictures.back() : pictures[static_cast<size_t>(i * moments / entry.frames)]);
}

// Signs whose pictures have names of their own.
constexpr std::pair<const char*, const char*> kSigns[] = {{"dollar", "$"}, {"dot", "."}, {",", ","}};

// The game sets their pictures side by side, so a narrow sign has a narrow one.
double widthOfSign(const std::string& sign) {
    return sign == "1" ? 0.7 : sign == "." || sign == "," ? 0.5 : 1;
}

// "NAME_{up,down,off}.png" are the looks of one key. "NAME_{digits}.png" are the pictures of single signs,
// which the layers call "~".
void draw(const Entry& entry, const Take& take) {
    if (entry.frames > 0) return drawEffect(entry, take);
    const size_t open = entry.name.find('{'), close = entry.name.find('}');
    const Ink own = ownColor(entry.name);
    const auto one = [&](const std::string& name, const std::string& drawing, Press press, double width = 1) {
        take(name, drawLayers(readLayers(drawing, own), width * entry.width, entry.height, press));
    };
    if (open == std::string::npos) return one(entry.name, entry.drawing, Press::Up);
    const std::string choice = entry.name.substr(open + 1, close - open - 1);
    const auto name = [&](const std::string& part) {
        return entry.name.substr(0, open) + part + entry.name.substr(close + 1);
    };
    if (choice == "digits") {
        const auto sign = [&](const std::string& called, const std::string& drawn) {
            const std::string atFoot = drawn == "." || drawn == "," ? "@0.5,0.73 " : "";
            one(name(called), replaced(entry.drawing, "\"~\"", atFoot + '"' + drawn + '"'), Press::Up,
                widthOfSign(drawn));
        };
        for (int digit = 0; digit < 10; ++digit)
            sign(std::to_string(digit), std::to_string(digit));
        for (const auto& [called, drawn] : kSigns)
            sign(called, drawn);
        return;
    }
    std::istringstream parts(choice);
    Press press = Press::Up;
    for (std::string part; std::getline(parts, part, ',');) {
        one(name(part), entry.drawing, press);
        press = press == Press::Up ? Press::Down : Press::Off;
    }
}

void drawSheet(const std::string& name, const std::vector<Entry>& entries,
               const std::filesystem::path& folder, const std::function<void(Sheet&)>& addOwn = {}) {
    Sheet sheet;
    for (const Entry& entry : entries)
        draw(entry, [&](const std::string& frame, const Picture& picture) { sheet.add(frame, picture); });
    if (addOwn) addOwn(sheet);
    // Light that plays is soft, and a lot.
    const bool isLight =
        !addOwn && std::ranges::any_of(entries, [](const Entry& entry) { return entry.frames > 0; });
    sheet.write(folder, name, isLight ? Save::Thin : Save::Fine);
}

// The game decodes sheets side by side, so the lobby opens sooner with a few than with a large one.
constexpr size_t kTileSheets = 3;
constexpr char kTiles[] = "game_lobby_icons_#";

// The rooms whose names have three variants show the same tile for all.
void addTiles(Sheet& sheet, size_t part) {
    for (size_t i = 0; i < std::size(kThemes); ++i) {
        if (i * kTileSheets / std::size(kThemes) != part) continue;
        const Picture tile = roomTile(kThemes[i]);
        for (const char* variant : {"", "_1", "_2", "_3"})
            sheet.add(std::string("game_lobby_icons_") + kThemes[i].name + variant + ".png", tile);
    }
    if (part + 1 == kTileSheets) sheet.add("game_lobby_icons_comingsoon_normal.png", comingSoonTile());
}

// The gaps above and below a card, as dark as the reels.
Picture closed(const Picture& card) {
    constexpr int kSide = 3;
    const int width = widthOf(card), height = heightOf(card);
    const Picture picture = emptyPicture(width, height);
    const paint::Canvas cairo(picture);
    cairo_rectangle(cairo, kSide, 0, width - 2 * kSide, height);
    paint::ink(cairo, {0.05, 0.04, 0.1});
    cairo_fill(cairo);
    paint::put(cairo, card, width / 2.0, height / 2.0);
    return picture;
}

void addSymbols(Sheet& sheet, const Theme& theme) {
    for (const Symbol& symbol : symbolsOf(theme)) {
        const Picture picture = symbolPicture(theme, symbol);
        const bool tight = symbol.kind == Kind::Wild && familyOf(theme).wildTight;
        sheet.add(std::string("game_scene_") + theme.name + "_chess_" + symbol.suffix + ".png",
                  tight ? closed(picture) : picture);
    }
}

}  // namespace

void makePictures(const std::filesystem::path& folder, const std::filesystem::path& out) {
    const auto sheets = out / "autores", files = sheets / "single";
    std::filesystem::create_directories(files);
    Sections sections = readManifest(folder);

    std::vector<std::function<void()>> jobs;
    for (size_t part = 0; part < kTileSheets; ++part) {
        const std::string name = kTiles + std::to_string(part);
        jobs.emplace_back([&, &marks = sections[name], name, part] {
            drawSheet(name, marks, sheets, [part](Sheet& sheet) { addTiles(sheet, part); });
        });
    }
    for (const Theme& theme : kThemes) {
        const std::string scene = std::string("game_scene_") + theme.name;
        // Off the search paths, where they would hide those of a pack that was downloaded.
        const auto place = out / scene;
        std::filesystem::create_directories(place);
        jobs.emplace_back([&, scene] {
            drawSheet(scene + "_chess_#0", sections.at(scene + "_chess_#0"), sheets,
                      [&](Sheet& sheet) { addSymbols(sheet, theme); });
        });
        jobs.emplace_back([&, scene, place] {
            const Picture board = roomBoard(theme);
            saveWebp(roomBackground(theme.name, widthOf(board) / 2.0 - kBoardShadow),
                     place / (scene + "_bg.webp"));
            saveWebp(board, place / (scene + "_elements_bg.webp"));
        });
        for (int page = 1; page <= kPayTablePages; ++page) {
            jobs.emplace_back([&, scene, place, page] {
                saveWebp(payTablePage(theme, page),
                         place / (scene + "_paytable_bg" + std::to_string(page) + ".webp"));
            });
        }
    }
    for (const Entry& entry : sections[kFiles]) {
        std::filesystem::create_directories((files / entry.name).parent_path());
        jobs.emplace_back([&] {
            if (entry.drawing.starts_with("scene ")) {
                saveWebp(sceneBackground(entry.drawing.substr(6)), files / entry.name);
                return;
            }
            draw(entry,
                 [&](const std::string& name, const Picture& picture) { saveWebp(picture, files / name); });
        });
    }
    for (const auto& [name, entries] : sections) {
        const bool done = name == kFiles || name.starts_with(kTiles) ||
                          (name.starts_with("game_scene_") && name.find("_chess_#0") != std::string::npos);
        if (done) continue;
        // A sheet of a pack, "promotions/NAME/NAME_small", lies in a folder of its own.
        const std::filesystem::path path = name;
        const auto place = path.has_parent_path() ? out / path : sheets;
        std::filesystem::create_directories(place);
        jobs.emplace_back([path, place, &sheet = entries] { drawSheet(path.filename(), sheet, place); });
    }
    inParallel(jobs.size(), [&](size_t job) { jobs[job](); });
}

}  // namespace sample
