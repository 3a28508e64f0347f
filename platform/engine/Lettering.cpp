/*
 * Turns UTF-8 text into RGBA pictures with Pango and Cairo. drawText() has layOut() wrap and
 * shorten the text, measures the result, paints it in white onto a surface just large enough, and
 * repacks the pixels for an Image. The font map, the context and the table of faces are built on
 * first use, kept for the life of the program and shared by all calls. codePoints() stands apart
 * and decodes UTF-8 without Pango.
 */
#include "engine/Lettering.h"

#include <fontconfig/fontconfig.h>
#include <pango/pangocairo.h>
#include <pango/pangofc-fontmap.h>

#include <algorithm>
#include <map>
#include <memory>
#include <span>

#include "engine/Files.h"

namespace engine {

namespace {

constexpr float kLongest = 4096;  // beyond the screen; larger pictures take seconds

// Held<T> calls the overload that fits its pointer, so each C object is given back by the function
// of its own library.
struct Release {
    void operator()(PangoContext* context) const { g_object_unref(context); }
    void operator()(PangoLayout* layout) const { g_object_unref(layout); }
    void operator()(PangoFontDescription* face) const { pango_font_description_free(face); }
    void operator()(FcPattern* pattern) const { FcPatternDestroy(pattern); }
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* cairo) const { cairo_destroy(cairo); }
    void operator()(cairo_font_options_t* options) const { cairo_font_options_destroy(options); }
};
template <class T>
using Held = std::unique_ptr<T, Release>;

// The FreeType kind is needed: readFace() casts this map to a PangoFcFontMap, which holds only for
// maps built on fontconfig.
PangoFontMap* faces() {
    static PangoFontMap* const map = pango_cairo_font_map_new_for_font_type(CAIRO_FONT_TYPE_FT);
    return map;
}

PangoContext* context() {
    static PangoContext* const kept = [] {
        PangoContext* context = pango_font_map_create_context(faces());
        // Each letter where its shape wants it: the picture is scaled to the window anyway.
        const Held<cairo_font_options_t> options(cairo_font_options_create());
        cairo_font_options_set_antialias(options.get(), CAIRO_ANTIALIAS_GRAY);
        cairo_font_options_set_hint_style(options.get(), CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_hint_metrics(options.get(), CAIRO_HINT_METRICS_OFF);
        pango_cairo_context_set_font_options(context, options.get());
        pango_context_set_round_glyph_positions(context, FALSE);
        return context;
    }();
    return kept;
}

// Null when the file isn't there or is no font.
PangoFontDescription* readFace(const std::string& file) {
    const auto& files = FileUtils::instance();
    if (!files.exists(file)) return nullptr;
    const std::string path = files.fullPath(file);
    // Points into path, which therefore has to outlive the fontconfig calls below.
    const auto* name = reinterpret_cast<const FcChar8*>(path.c_str());
    int count = 0;
    const Held<FcPattern> pattern(FcFreeTypeQuery(name, 0, nullptr, &count));
    if (!pattern || !FcConfigAppFontAddFile(nullptr, name)) return nullptr;
    // The map remembers what it looked up before; without this notice it would not find the file
    // just added.
    pango_fc_font_map_config_changed(PANGO_FC_FONT_MAP(faces()));
    // FALSE leaves the size out of the description, since layOut() sets it for each text.
    return pango_fc_font_description_from_pattern(pattern.get(), FALSE);
}

// The first call for a name tries it as a file, then the plain face, then a system font, and keeps
// whichever came first. A fallback is kept as well, so a file that turns up later isn't looked for
// again under that name. The table is never destroyed, so the pointers stay valid.
const PangoFontDescription* face(const std::string& font) {
    static auto& known = *new std::map<std::string, Held<PangoFontDescription>>;
    auto& found = known[font];
    // Names of system fonts have no file: they all get the game's own plain face.
    for (const std::string& file : {font, std::string("fonts/arial.ttf")})
        if (!found) found.reset(readFace(file));
    if (!found) found.reset(pango_font_description_from_string("DejaVu Sans"));
    return found.get();
}

// What of a text fills no more than a square of that width; a line counts whole.
std::string fitting(const std::string& text, float size) {
    // At size 32 a row holds 4096 / 32 = 128 letters and the square 128 * 128 = 16384; a line
    // break uses up 128 of them at once.
    const float row = kLongest / size;
    float room = row * row;
    size_t end = 0, letter = 0;
    for (; end < text.size(); ++end) {
        // None is longer than four bytes: what goes on behind them is damaged, and written byte by byte.
        const bool beginsLetter = (text[end] & 0xC0) != 0x80 || end - letter >= 4;
        if (!beginsLetter) continue;
        // Leaves end on the first byte of the letter that no longer fits, so that the cut never
        // splits a well-formed letter.
        if ((room -= text[end] == '\n' ? row : 1) < 0) break;
        letter = end;
    }
    return text.substr(0, end);
}

Held<PangoLayout> layOut(const std::string& text, const Lettering& lettering) {
    Held<PangoLayout> layout(pango_layout_new(context()));
    // A copy, because the size is written into it and the face in the table is shared.
    const Held<PangoFontDescription> font(pango_font_description_copy(face(lettering.font)));
    // Absolute means pixels, not points. Pango counts in 1024ths, so size 20 becomes 20480.
    pango_font_description_set_absolute_size(font.get(), lettering.size * PANGO_SCALE);
    pango_layout_set_font_description(layout.get(), font.get());
    pango_layout_set_alignment(layout.get(), lettering.align == Align::Left    ? PANGO_ALIGN_LEFT
                                             : lettering.align == Align::Right ? PANGO_ALIGN_RIGHT
                                                                               : PANGO_ALIGN_CENTER);
    // A length of 0 or less becomes the longest one, so even an unbounded text has an edge at 4096
    // pixels.
    const auto bounded = [](float length) {
        return static_cast<int>((length > 0 ? std::min(length, kLongest) : kLongest) * PANGO_SCALE);
    };
    pango_layout_set_width(layout.get(), bounded(lettering.width));
    pango_layout_set_wrap(layout.get(), PANGO_WRAP_WORD_CHAR);
    pango_layout_set_ellipsize(layout.get(), PANGO_ELLIPSIZE_END);
    // Without a width the height keeps Pango's default of one line for each paragraph: an overlong
    // line then ends in an ellipsis instead of wrapping.
    if (lettering.width > 0) pango_layout_set_height(layout.get(), bounded(lettering.height));
    pango_layout_set_text(layout.get(), fitting(text, lettering.size).c_str(), -1);
    return layout;
}

}  // namespace

// The first byte tells how many follow, and each of those adds six bits: E2 82 AC gives 2, then
// 130, then 8364, the euro sign. Nothing is rejected: a stray following byte stands for itself,
// and a text that breaks off within a letter yields the bits read so far.
std::u32string codePoints(std::string_view text) {
    std::u32string result;
    for (size_t i = 0; i < text.size();) {
        const auto lead = static_cast<uint8_t>(text[i++]);
        const int more = lead >= 0xf0 ? 3 : lead >= 0xe0 ? 2 : lead >= 0xc0 ? 1 : 0;
        char32_t code = more == 3 ? lead & 7 : more == 2 ? lead & 15 : more == 1 ? lead & 31 : lead;
        for (int k = 0; k < more && i < text.size(); ++k)
            code = code << 6 | (static_cast<uint8_t>(text[i++]) & 63);
        result.push_back(code);
    }
    return result;
}

Image drawText(const std::string& text, const Lettering& lettering) {
    const Held<PangoLayout> layout = layOut(text, lettering);
    PangoRectangle ink, lines;
    pango_layout_get_pixel_extents(layout.get(), &ink, &lines);
    // Several lines keep the full width, so that their alignment shows against its edges. A single
    // line is cropped to its own extent, wherever the alignment has put it.
    if (lettering.width > 0 && pango_layout_get_line_count(layout.get()) > 1) {
        lines.x = 0;
        lines.width = static_cast<int>(std::min(lettering.width, kLongest));
    }
    // Slanted letters lean out of their lines; a tower of accents is cut.
    const int lean = static_cast<int>(lettering.size / 2);
    // With size 20 the lean is 10: for lines that start at 0, ink at -3 moves the edge to -3, ink
    // at -40 only to -10, and ink at 4 leaves it at 0.
    const int left = std::clamp(ink.x, lines.x - lean, lines.x);
    const int top = std::clamp(ink.y, lines.y - lean, lines.y);
    const int right = lines.x + lines.width, foot = lines.y + lines.height;
    const int width = std::clamp(ink.x + ink.width, right, right + lean) - left;
    const int height = std::clamp(ink.y + ink.height, foot, foot + lean) - top;

    const Held<cairo_surface_t> surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
    {
        const Held<cairo_t> cairo(cairo_create(surface.get()));
        cairo_set_source_rgb(cairo.get(), 1, 1, 1);
        // Moves the layout so that its point (left, top) falls on the picture's first pixel.
        cairo_move_to(cairo.get(), -left, -top);
        pango_cairo_show_layout(cairo.get(), layout.get());
    }
    // Cairo asks for this before the pixels are read directly.
    cairo_surface_flush(surface.get());
    const auto* pixels =
        reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(surface.get()));  // rows lie close
    // A surface that Cairo couldn't create has no data; the result is then an empty image.
    if (!pixels) return {};
    Image image{width, height, {}};
    image.pixels.reserve(static_cast<size_t>(width) * height * 4);
    // Each pixel is one number with alpha in the top byte, then red, green and blue; the shifts
    // write it as R, G, B, A on any byte order. The colours stay multiplied by alpha, as Cairo
    // keeps them: half-covered white is 80 80 80 80.
    for (const uint32_t pixel : std::span(pixels, static_cast<size_t>(width) * height))
        for (const int shift : {16, 8, 0, 24})
            image.pixels.push_back(static_cast<uint8_t>(pixel >> shift));
    return image;
}

}  // namespace engine
