/*
 * Writes the sample's skeletons and their pages of pictures into the folder autospine: one page
 * for the common shows and one for each theme. Page::add writes a skeleton's JSON at once, while
 * its pictures and names gather in the Page; write() must therefore come last, when all of them
 * are known. Each task given to inParallel has a Page of its own, so tasks share no atlas, but
 * they do share drawPanel, which must bear calls from several threads.
 */
#include <algorithm>

#include "Motion.h"
#include "Parallel.h"
#include "Scene.h"
#include "Shows.h"
#include "SymbolFigure.h"

namespace sample {

namespace {

constexpr Ink kGameColor{0.75, 0.2, 0.75};

// Skeletons that share a page of pictures.
class Page {
  public:
    Page(std::filesystem::path folder, std::string name, Ink color, Scene::DrawPanel drawPanel)
        : folder_(std::move(folder)),
          name_(std::move(name)),
          color_(color),
          drawPanel_(std::move(drawPanel)) {}

    void add(const std::string& skeleton, const char* parts, const char* animations,
             const std::string& shared = "") {
        // Each skeleton gets a fresh Scene, but all of them draw on the page's one atlas.
        Scene scene(atlas_, color_, drawPanel_);
        scene.build(parts, animations);
        add(skeleton, scene.figure(), shared);
    }
    void add(const Show& show) {
        add(std::string("spine_") + show.name, show.parts, show.animations, show.atlas);
    }
    void add(const std::string& skeleton, const Figure& figure, const std::string& shared = "") {
        figure.write(folder_ / (skeleton + ".json"));
        names_.insert(shared.empty() ? skeleton : "spine_" + shared);
    }
    Atlas& atlas() { return atlas_; }
    void nameAlso(const std::string& atlas) { names_.insert(atlas); }
    void write() const { atlas_.write(folder_, name_, names_); }

  private:
    std::filesystem::path folder_;
    std::string name_;
    Ink color_;
    Scene::DrawPanel drawPanel_;
    Atlas atlas_;
    std::set<std::string> names_;
};

void makeCommon(const std::filesystem::path& folder) {
    Page page(folder, "spine_shows", kGameColor, [](int width, int height) {
        return props::panel(width, height, paint::darker(kGameColor, 0.6));
    });
    for (const Show& show : kCommonShows)
        page.add(show);
    page.write();
}

// The hero, in the room's own light, between the next best symbols; the room's name lies before them.
std::string welcomeParts(const Theme& theme) {
    std::string title = theme.title;
    // A space would end the entry in the parts string. A title that gets a slash here is also
    // given more height below, 380 instead of 260.
    std::replace(title.begin(), title.end(), ' ', '/');
    const bool isShort = title.find('/') == std::string::npos;
    auto faces = words(familyOf(theme).faces);
    const std::string first = heroOf(theme), hero = isEmoji(first) ? first : "~" + first;
    // Drop the first face before filtering: for diamond777 "777" goes, then the other lettering,
    // which leaves 🔔 and 🍒 in front. The other way round, 🔔 would be lost. At least two emoji must
    // remain, as faces[0] and faces[1] are read unchecked.
    faces.erase(faces.begin());
    std::erase_if(faces, [](const std::string& face) { return !isEmoji(face); });
    return "glow@0,120*1500 rays@0,120*1300 " + faces[0] + "@-430,60*270 " + faces[1] + "@430,60*270 " +
           hero + "@0,190*470 ~" + title + (isShort ? "@0,-190*260" : "@0,-210*380");
}

void makeRoom(const std::filesystem::path& folder, const Theme& theme, const DrawRoomPanel& drawPanel) {
    const std::string prefix = std::string("spine_game_") + theme.name + "_";
    Page page(folder, std::string("spine_game_") + theme.name, familyOf(theme).color,
              [&](int width, int height) { return drawPanel(theme, width, height); });
    for (const Symbol& symbol : symbolsOf(theme))
        page.add(prefix + symbol.suffix, symbolFigure(page.atlas(), theme, symbol));
    page.nameAlso(prefix + "wild");  // some rooms' wild symbols share it
    const bool hasGuests = theme.name == std::string_view("japan");
    page.add(prefix + "welcome", welcomeParts(theme).c_str(), hasGuests ? kWelcomeWithGuests : kWelcome);
    for (const RoomShow& show : kRoomShows) {
        if (show.room == std::string_view(theme.name)) page.add(show.show);
    }
    if (theme.name == std::string_view("diamond777")) {
        // Counts in characters because + appends a char as it is: '4' gives
        // spine_game_diamond777_settlement_4.
        for (char diamonds = '4'; diamonds <= '9'; ++diamonds)
            page.add(std::string("spine_") + kDiamondSettlement.name + diamonds, kDiamondSettlement.parts,
                     kDiamondSettlement.animations, kDiamondSettlement.atlas);
    }
    page.write();
}

}  // namespace

void makeSkeletons(const std::filesystem::path& out, const DrawRoomPanel& drawPanel) {
    const auto folder = out / "autospine";
    std::filesystem::create_directories(folder);
    inParallel(std::size(kThemes) + 1, [&](size_t page) {
        // Task 0 is the common page, so task 1 takes kThemes[0]; hence the + 1 above.
        page == 0 ? makeCommon(folder) : makeRoom(folder, kThemes[page - 1], drawPanel);
    });
}

}  // namespace sample
