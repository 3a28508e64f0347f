/*
 * Turns a table of sprays into particle property files and draws the three pictures they share.
 * makeParticles saves the pictures first, then goes through the table, and writes one file for
 * each name in a row, so effects that look alike share their numbers. PropertyFile frames the
 * entries: its constructor writes the head and its destructor the tail, which means a file is
 * complete only once the object goes out of scope.
 */
#include <fstream>

#include "Motion.h"
#include "Props.h"
#include "sample/Themes.h"

namespace sample {

namespace {

// How a spray behaves. Lengths are points, times seconds; "seconds" -1 is endless.
struct Spray {
    // File names without their ending, separated by spaces; each gets its own file with the same
    // content.
    const char* names;
    // The middle part of the picture's name: "star" refers to particle_star.png. It has to be one
    // of the pictures that makeParticles saves.
    const char* texture;
    Ink color;
    int count;
    double seconds, life;
    // Degrees, with 90 pointing up and 270 down. A spread counts to both sides, so 180 covers
    // every direction.
    double angle, angleSpread;
    double speed, speedSpread;
    // Negative values pull down, as with the falling coins; the glitter has positive ones and
    // drifts upwards.
    double gravity;
    double size, endSize;
    // Reach to either side of the middle: 8 by 380 is a narrow upright strip 760 points tall.
    double spreadX, spreadY;
    bool light;  // adds to what is behind it
};

constexpr Ink kGold{1, 0.85, 0.4}, kPink{1, 0.6, 0.85}, kBlue{0.55, 0.8, 1}, kWhite{1, 1, 1};

// The values follow the order of Spray's fields, so a new field must be added to every row at the
// same position. To read one: coins_m_parcoins02 shoots upwards at about 1500 points a second
// against a gravity of -1500, so a coin of average speed turns after about 1 second, some 740
// points up, and falls for the rest of its 2.2 seconds.
constexpr Spray kSprays[] = {
    // Bursts of stars, once.
    {"bigwin_par01_once megawin_par01_once superwin_par01_once freespin_par01_once great_par01_once "
     "cup_par01_once "
     "levelup_par01 coin_collect_P01 cowboy_b_games_par06 science_m_superpar01 "
     "sword_m_superpar01 pirates_m_exp01 coins_m_parstart01",
     "star", kGold, 46, 0.25, 1, 0, 180, 520, 300, -260, 62, 6, 20, 20, true},
    {"bigwin_par02_once megawin_par02_once superwin_par02_once freespin_par02_once great_par02_once "
     "science_m_superpar02 sword_m_superpar02",
     "star", kPink, 46, 0.3, 1.2, 0, 180, 680, 340, -300, 54, 6, 240, 60, true},
    {"bigwin_par03_once megawin_par03_once superwin_par03_once", "star", kBlue, 60, 0.4, 1.3, 0, 180, 760,
     380, -300, 50, 6, 380, 90, true},

    // Coins: fountains from a lower corner, beside the amount, and from the middle, below it; and a burst
    // that
    // has soon left the words.
    {"coins_m_parcoins02", "coin", kWhite, 50, -1, 2.2, 97, 6, 1500, 300, -1500, 74, 60, 20, 10, false},
    {"coins_m_parcoins01", "coin", kWhite, 60, 1.2, 2, 90, 34, 1250, 160, -1500, 78, 64, 260, 10, false},
    {"coins_m_parcoins03", "coin", kWhite, 60, 0.3, 1, 90, 180, 1700, 300, -600, 60, 84, 60, 30, false},
    {"coins_m_parbg01", "star", kGold, 60, 1.6, 1.6, 270, 180, 90, 60, -60, 58, 8, 960, 60, true},
    {"coin_collect_P02", "coin", kWhite, 14, 0.2, 0.7, 90, 80, 420, 160, -1100, 48, 36, 20, 10, false},

    // Glitter along an edge of a reel, as long as it holds its breath.
    {"cowboy_b_games_par04 egypt_m_games_par02 sea_main_par02", "star", kGold, 26, -1, 0.9, 90, 30, 70, 40,
     60, 44, 6, 8, 380, true},
    {"cowboy_b_games_par05 sea_main_par01", "star", kBlue, 26, -1, 0.9, 90, 30, 70, 40, 60, 44, 6, 8, 380,
     true},
    {"egypt_m_games_par01", "star", kGold, 26, -1, 0.9, 90, 25, 170, 60, 40, 46, 6, 120, 8, true},

    // Small lights at things that were found.
    {"africa_bonusgame_effect_par01 Africa_b_game_par01 Car_b_game_par01 Car_b_game_par02 "
     "cowboy_b_games_par01 "
     "cowboy_b_games_par02 exploration_b_par01 exploration_b_par02 exploration_b_par03 jewelry_b_game_par01 "
     "jewelry_b_game_par05 sea_b_game_par01 farm_par_yellow01 pirates_m_exp02 pirates_b_bosopen01",
     "star", kGold, 22, -1, 0.8, 90, 180, 130, 60, 40, 50, 6, 40, 30, true},
    {"farm_par_blue01", "star", kBlue, 22, -1, 0.8, 90, 180, 130, 60, 40, 50, 6, 40, 30, true},

    // A wave of foam that rises over the whole board.
    {"sea_wild01_par01", "flake", kBlue, 150, -1, 1.3, 90, 8, 700, 160, -60, 74, 30, 690, 20, true},

    // What falls from the sky.
    {"lobby_xmas_particle_snow1 polar_effect_particle_snowfall1", "flake", kWhite, 60, -1, 9, 270, 18, 120,
     40, -4, 34, 30, 1000, 20, false},
    {"lobby_xmas_particle_snow2 polar_effect_particle_snowfall2", "flake", kWhite, 40, -1, 7, 270, 24, 170,
     50, -6, 20, 18, 1000, 20, false},
    {"polar_effect_particle_snowfall3", "flake", kBlue, 40, -1, 6, 270, 24, 200, 60, -8, 26, 22, 1000, 20,
     false},
    {"japan_particle_colorbox", "flake", kPink, 50, -1, 5, 270, 30, 220, 70, -10, 30, 26, 960, 20, false},
    {"japan_particle_stars", "star", kGold, 30, -1, 4, 270, 30, 220, 70, -10, 54, 20, 960, 20, false},
};

// Cannot be copied, so the closing tags are written once. Keys and text go in unescaped and must
// not contain characters that XML reserves.
class PropertyFile {
  public:
    explicit PropertyFile(const std::filesystem::path& file) : stream_(file, std::ios::binary) {
        // If the file could not be opened, this line throws before anything is written.
        stream_.exceptions(std::ios::failbit | std::ios::badbit);
        stream_ << "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n";
    }
    ~PropertyFile() { stream_ << "</dict>\n</plist>\n"; }
    PropertyFile(const PropertyFile&) = delete;
    PropertyFile& operator=(const PropertyFile&) = delete;

    void text(const std::string& key, const std::string& value) {
        stream_ << "<key>" << key << "</key><string>" << value << "</string>\n";
    }
    void number(const std::string& key, double value) {
        stream_ << "<key>" << key << "</key><real>" << value << "</real>\n";
    }
    // Spreads one colour over four entries: the key "startColor" becomes startColorRed,
    // startColorGreen, startColorBlue and startColorAlpha.
    void color(const std::string& key, Ink ink, double opacity) {
        number(key + "Red", ink.r);
        number(key + "Green", ink.g);
        number(key + "Blue", ink.b);
        number(key + "Alpha", opacity);
    }

  private:
    std::ofstream stream_;
};

void write(const Spray& spray, const std::filesystem::path& path) {
    PropertyFile file(path);
    file.number("maxParticles", spray.count);
    file.number("duration", spray.seconds);
    file.number("emitterType", 0);
    file.number("angle", spray.angle);
    file.number("angleVariance", spray.angleSpread);
    file.number("speed", spray.speed);
    file.number("speedVariance", spray.speedSpread);
    file.number("gravityx", 0);
    file.number("gravityy", spray.gravity);
    file.number("particleLifespan", spray.life);
    // The variances grow with their values, so a row needs no extra numbers for them. A life of
    // 2.2 seconds varies by 0.55, from 1.65 to 2.75.
    file.number("particleLifespanVariance", spray.life * 0.25);
    file.number("startParticleSize", spray.size);
    file.number("startParticleSizeVariance", spray.size * 0.3);
    file.number("finishParticleSize", spray.endSize);
    file.number("rotationStartVariance", 180);
    file.number("rotationEndVariance", 360);
    file.number("sourcePositionVariancex", spray.spreadX);
    file.number("sourcePositionVariancey", spray.spreadY);
    file.color("startColor", spray.color, 1);
    // Lights fade out completely by the end of their life, while coins and flakes stay nearly
    // solid.
    file.color("finishColor", spray.color, spray.light ? 0 : 0.9);
    file.number("blendFuncSource", 770);
    // With 1 the particle is added to what is behind it, so overlapping lights grow brighter; the
    // other sprays cover their background instead.
    file.number("blendFuncDestination", spray.light ? 1 : 771);
    file.text("textureFileName", std::string("particle_") + spray.texture + ".png");
}

}  // namespace

// The folder comes first, as neither the pictures nor the property files could be opened without
// it. An existing folder is kept, and files of the same name are overwritten.
void makeParticles(const std::filesystem::path& out) {
    const auto folder = out / "particlesystem";
    std::filesystem::create_directories(folder);
    savePng(props::sparkle(36), folder / "particle_star.png");
    savePng(props::coin(40), folder / "particle_coin.png");
    // Drawn in white so that the colour of each spray can tint it: the same flake serves as white
    // snow, blue foam and pink paper.
    savePng(props::glow(24, kWhite), folder / "particle_flake.png");
    for (const Spray& spray : kSprays) {
        // Should a name stand in two rows, the later row would overwrite the file of the earlier
        // one.
        for (const std::string& name : words(spray.names))
            write(spray, folder / (name + ".plist"));
    }
}

}  // namespace sample
