/*
 * Draws each look of a table as a bitmap font, an image of packed glyphs and a text file that
 * describes them, and copies a few installed faces beside them. For a look, the text is first
 * measured, then its glyphs are drawn one by one, packed into one page, and listed with their
 * places and offsets. Glyphs, entries and packed places share one index, so their order must stay
 * the same from drawing to writing. The looks are worked on in parallel and share nothing but
 * constants and the folder.
 */
#include "Fonts.h"

#include <fontconfig/fontconfig.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <stdexcept>

#include "Paint.h"
#include "Parallel.h"
#include "Sheet.h"

namespace sample {

using namespace paint;

namespace {

constexpr const char* kNumbers = "0123456789.,:+-/%$xXKMB ";
// The signs already hold x and X, so both alphabets leave them out. A character that stands here
// twice would be drawn twice and get two lines with the same id.
constexpr const char* kLetters =
    "0123456789.,:;+-/%$xX!?&'\"()#* ABCDEFGHIJKLMNOPQRSTUVWYZabcdefghijklmnopqrstuvwyz";

// `size` is the letters' height in points. Labels are shown much smaller than the font: the game scales
// most of them by 0.1 to 0.5.
struct FontLook {
    // Names both the .webp page and the .fnt file, so two looks with one name would write over
    // each other, perhaps at the same moment.
    const char* name;
    double size;
    const char* characters;
    unsigned top, bottom, outline;
    bool glows = false;
    double low = 0;  // how far below the middle of their line the digits stand, as a part of their height
};

constexpr FontLook kFonts[] = {
    {"slots_white", 170, kLetters, 0xffffff, 0xe3dcff, 0x34205c},
    {"slots_white_black", 120, kLetters, 0xffffff, 0xdcd8ee, 0x120a20},
    {"slots_yellow_black", 120, kLetters, 0xfff6a6, 0xffa51f, 0x2a1204},
    {"slots_blue_black", 170, kLetters, 0xd8f6ff, 0x3db2ff, 0x071b3d},
    {"slots_blue", 185, kNumbers, 0xd8f6ff, 0x3db2ff, 0x071b3d},
    {"slots_exp", 45, kNumbers, 0xffffff, 0xdcd8ee, 0x120a20},
    {"slots_pink_black", 88, kNumbers, 0xffd5e6, 0xff4f8d, 0x33071c},
    {"slots_green_black", 88, kNumbers, 0xe2ffc9, 0x55d23c, 0x0a2a0a},
    {"slots_yellow", 125, kLetters, 0xfff6a6, 0xffb52c, 0x5a2a06},
    {"slots_brown", 240, kNumbers, 0xffdcb0, 0xd69a63, 0x3a1c0a},
    {"slots_coinsshop_white", 45, kLetters, 0xffffff, 0xeee6ff, 0x2a1450},
    {"slots_coinsshop_yellow", 60, kLetters, 0xfff6a6, 0xffb52c, 0x5a2a06},
    {"slots_freespinyellow_glow", 120, kNumbers, 0xfffbd0, 0xffc22a, 0x8a2a0a, true},
    {"slots_dailybonus_yellow", 100, kLetters, 0xfff6a6, 0xffb52c, 0x5a2a06},
    {"slots_bigbonus_blue", 90, kNumbers, 0xe6faff, 0x66c8ff, 0x0c2450},
    {"slots_bigbonus_golden", 90, kNumbers, 0xfff6a6, 0xffb52c, 0x5a2a06},
    {"slots_bigbonus_purple", 90, kNumbers, 0xf6e2ff, 0xc486ff, 0x34105c},
    {"slots_flower_yellow", 170, kNumbers, 0xfff6a6, 0xffb52c, 0x7a1c4a},
    {"slots_cowboybonusgame", 80, kNumbers, 0xfff0c4, 0xe8a04c, 0x4a2406},
    {"slots_circus_topyellow", 60, kNumbers, 0xfff6a6, 0xffb52c, 0x7a1020},
    {"slots_dog_coins", 150, kNumbers, 0xfff6a6, 0xffb52c, 0x5a2a06},
    {"slots_dog_violet", 90, kNumbers, 0xf6e2ff, 0xb06cff, 0x2c0c50},
    {"slots_dog_yellowlight", 120, kNumbers, 0xfffbd0, 0xffd84d, 0x7a4a06},
    {"slots_Hiphop_freespin", 220, kNumbers, 0xffe2fb, 0xff5fd0, 0x3a0a4a},
    {"slots_Magic_freespin", 220, kNumbers, 0xe9e2ff, 0x9a7cff, 0x1c0f5a},
    {"slots_hippop_smallyellow", 140, kNumbers, 0xfff6a6, 0xffb52c, 0x5a2a06},
    {"slots_hippop_bar_smallbrown", 340, kNumbers, 0xffe7c0, 0xd69a63, 0x3a1c0a},
    {"slots_hippop_smallyellowred", 90, kNumbers, 0xffe07a, 0xff5a2c, 0x5a0c06},
    {"slots_hippop_turntable_bigwhite", 140, kNumbers, 0xffffff, 0xe3dcff, 0x3a0a4a},
    {"slots_Japan_coins", 62, kNumbers, 0xfff6a6, 0xffb52c, 0x7a1020, false, 0.5},
    {"slots_japan_freespin_whitebig", 200, kNumbers, 0xffffff, 0xffe2ea, 0x7a1030},
    {"slots_japan_freespin_yellowsmall", 150, kNumbers, 0xfff6a6, 0xffb52c, 0x7a1030},
    {"slots_japan_roundblack", 120, kNumbers, 0xfff6e2, 0xffd08a, 0x24101c},
    {"slots_polar_freespin", 200, kNumbers, 0xffffff, 0xc4efff, 0x0c3a6a},
    {"slots_polar_freespin_blue", 200, kNumbers, 0xd8f6ff, 0x3db2ff, 0x07284f},
    {"slots_science_bar", 80, kNumbers, 0xe0ffe6, 0x4fe08c, 0x06331f},
    {"slots_science_yellow", 80, kNumbers, 0xfff6a6, 0xffd02c, 0x3a3a06},
    {"slots_sword_golden", 90, kNumbers, 0xfff6a6, 0xffb52c, 0x3a2406},
    {"slots_sword_morecoins", 90, kNumbers, 0xfff6a6, 0xffb52c, 0x1c2050},
    {"slots_vampire_blackblue", 120, kNumbers, 0xdfe6ff, 0x6c86e0, 0x14081c},
};

struct Copy {
    // Family and style are what fontconfig is asked for; the name is the one the copy gets in the
    // fonts folder.
    const char* family;
    const char* style;
    const char* name;
};

constexpr Copy kCopies[] = {
    {"Comfortaa", "Bold", "arial.ttf"},
    {"Lobster Two", "Bold Italic", "Marker Felt.ttf"},
    {"Droid Sans Fallback", "Regular", "DroidSansFallback.ttf"},
};

void makeFont(const FontLook& look, const std::filesystem::path& folder) {
    const std::string face = "League Spartan Bold";
    // The letters are as high as the look says, whatever the face's own measures are.
    const Picture scratch = emptyPicture(1, 1);
    const Canvas measure(scratch);
    // An H is measured at 100 and the size scaled from it, with two points to a pixel. For a look
    // of 170 the H must be 85 pixels high; if it measures 70 at 100, the size becomes 85 * 100 /
    // 70, about 121.
    const double size = look.size / 2 * 100 / Text(measure, "H", face, 100).box.height;
    const LetterStyle style{.top = rgb(look.top),
                            .middle = mixed(rgb(look.top), rgb(look.bottom), 0.55),
                            .bottom = rgb(look.bottom),
                            .rim = rgb(look.top),
                            .outline = rgb(look.outline),
                            .font = face,
                            .metal = false};
    const double border = std::max(1.0, size * 0.09);
    // Both are room around a glyph, in pixels: the margin for the outline, the halo for the glow.
    // Whatever is added here must be taken off the glyph's offsets below, or the letters would
    // shift.
    const int margin = static_cast<int>(border * 1.6) + 2, halo = look.glows ? static_cast<int>(size / 6) : 0;
    const Text tallest(measure, "H", face, size);
    const int lineHeight = static_cast<int>(std::lround(look.size / 2 * 1.3)) + 2 * margin;
    // Digits stand in the middle of their line, so that a label's centre is that of its numbers.
    const int capTop =
        (lineHeight - tallest.box.height) / 2 + static_cast<int>(std::lround(look.low * look.size / 2));

    std::vector<Picture> glyphs;
    std::string lines;
    struct Entry {
        char character;
        int x, y, advance;
    };
    std::vector<Entry> entries;
    // One byte is one glyph, and its value becomes the id in the file, so the tables can hold
    // plain ASCII only.
    for (const char* at = look.characters; *at; ++at) {
        const std::string character(1, *at);
        const Text text(measure, character, face, size);
        PangoRectangle logical;
        pango_layout_get_pixel_extents(text.layout, nullptr, &logical);
        const bool blank = *at == ' ';
        // A blank still needs an entry for its advance, so it gets a picture of a single empty
        // pixel.
        Picture glyph = blank ? emptyPicture(1, 1) : letters(character, size, style);
        // The silhouette is blurred before the sharp glyph is painted over it; the other way round
        // the letter itself would blur.
        if (halo > 0 && !blank) {
            Picture glowing = emptyPicture(widthOf(glyph) + 2 * halo, heightOf(glyph) + 2 * halo);
            const Canvas cairo(glowing);
            cairo_set_source_surface(cairo, silhouette(glyph, rgb(0xffa01c), 1).get(), halo, halo);
            cairo_paint(cairo);
            soften(glowing, halo / 3);
            cairo_set_source_surface(cairo, glyph.get(), halo, halo);
            cairo_paint(cairo);
            glyph = glowing;
        }
        glyphs.push_back(glyph);
        // The offsets lead to the picture's corner, not to the ink, hence the margin and halo
        // taken off. Downwards, a glyph is placed by how far its top lies from that of an H: one
        // that starts 40 pixels lower gets an offset 40 greater, and so all stand on one line.
        entries.push_back({*at, text.box.x - margin - halo,
                           capTop + text.box.y - tallest.box.y - margin - halo,
                           logical.width + static_cast<int>(std::lround(border * 0.4))});
    }
    const Packing packing = packed(glyphs, look.size > 100 ? 1024 : 512);
    const std::string page = std::string(look.name) + ".webp";
    saveWebp(composed(glyphs, packing), folder / page, Save::Thin);

    std::ofstream stream(folder / (std::string(look.name) + ".fnt"), std::ios::binary);
    stream << "info face=\"" << look.name << "\" size=" << std::lround(look.size / 2) << "\n"
           << "common lineHeight=" << lineHeight << " base=" << capTop + tallest.box.height
           << " scaleW=" << packing.width << " scaleH=" << packing.height << " pages=1\n"
           << "page id=0 file=\"" << page << "\"\n"
           << "chars count=" << glyphs.size() << "\n";
    for (size_t i = 0; i < glyphs.size(); ++i) {
        stream << "char id=" << int{entries[i].character} << " x=" << packing.places[i].first
               << " y=" << packing.places[i].second << " width=" << widthOf(glyphs[i])
               << " height=" << heightOf(glyphs[i]) << " xoffset=" << entries[i].x
               << " yoffset=" << entries[i].y << " xadvance=" << entries[i].advance << " page=0 chnl=15\n";
    }
    // A word and a number without a blank between them, as in "+2Shells" and "up to11", keep some distance.
    for (const char digit : std::string("0123456789")) {
        // The pairs have a direction: a digit before B or S, but an o before a digit. They are
        // written for every look, also where it has no S or o.
        for (const char first : {'B', 'S'})
            stream << "kerning first=" << int{digit} << " second=" << int{first}
                   << " amount=" << std::lround(size * 0.22) << "\n";
        stream << "kerning first=" << int{'o'} << " second=" << int{digit}
               << " amount=" << std::lround(size * 0.22) << "\n";
    }
    // A stream that failed to open or to write stays failed, so this one check covers all the
    // lines above.
    if (!stream.flush()) throw std::runtime_error("can't write a font");
}

// Finds the file of an installed face. Fontconfig answers with the nearest face it knows, which
// may be of another family, so the error comes only when there is no match or the match has no
// file.
std::filesystem::path installed(const Copy& copy) {
    FcPattern* wanted = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, copy.family, FC_STYLE, FcTypeString,
                                       copy.style, nullptr);
    // Both substitutions must come before the match: they fill in the configured aliases and the
    // defaults that the matching relies on.
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result;
    FcPattern* found = FcFontMatch(nullptr, wanted, &result);
    FcChar8* file = nullptr;
    std::filesystem::path path;
    if (found && FcPatternGetString(found, FC_FILE, 0, &file) == FcResultMatch)
        path = reinterpret_cast<const char*>(file);
    // The file's name belongs to the found pattern, so the path has to be copied before the
    // pattern goes.
    if (found) FcPatternDestroy(found);
    FcPatternDestroy(wanted);
    if (path.empty()) throw std::runtime_error(std::string("no font ") + copy.family);
    return path;
}

}  // namespace

void makeFonts(const std::filesystem::path& out) {
    const auto folder = out / "fonts";
    std::filesystem::create_directories(folder);
    // Overwriting lets the fonts be made again into the same folder; without it the second run
    // would throw.
    for (const Copy& copy : kCopies)
        std::filesystem::copy_file(installed(copy), folder / copy.name,
                                   std::filesystem::copy_options::overwrite_existing);
    inParallel(std::size(kFonts), [&](size_t i) { makeFont(kFonts[i], folder); });
}

}  // namespace sample
