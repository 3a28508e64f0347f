/*
 * Draws shapes, letters, shadows and glows with cairo and Pango, and writes the pictures as PNG or
 * WebP. A surface has kDensity times as many real pixels each way as its size says; the device
 * scale set in emptyPicture() hides this from drawing code, while code that touches pixels, such
 * as soften() and saveWebp(), has to count them itself. Cairo keeps colours multiplied by opacity,
 * which saveWebp() undoes before encoding. A Fine file then gets a note of its density, while Thin
 * files and PNGs first go through thinned().
 */
#include "Paint.h"

#include <webp/encode.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <fstream>
#include <stdexcept>
#include <vector>

#ifdef __SANITIZE_ADDRESS__
// The font library keeps its settings until the program ends.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig"; }
#endif

namespace sample {

namespace {

// Real pixels for one unit, each way: a picture of 100 by 50 holds 200 by 100.
constexpr int kDensity = 2;

// The new surface has no device scale, so one unit is one pixel there. The source keeps its own
// scale and is drawn at half its pixel size.
Picture thinned(const Picture& picture) {
    const Picture thin{cairo_image_surface_create(CAIRO_FORMAT_ARGB32, widthOf(picture), heightOf(picture)),
                       cairo_surface_destroy};
    const paint::Canvas cairo(thin);
    cairo_set_source_surface(cairo, picture.get(), 0, 0);
    cairo_paint(cairo);
    return thin;
}

// A part of the file that only the game reads: how many pixels it has for one of its own.
std::string withDensity(std::string webp) {
    // Four bytes, the lowest first, as the sizes in a RIFF file are: 300 becomes 2c 01 00 00.
    const auto number = [](size_t value) {
        std::string bytes;
        for (int shift = 0; shift < 32; shift += 8)
            bytes += static_cast<char>(value >> shift);
        return bytes;
    };
    // A chunk at the end of the file: its name, the length of its content, then the content.
    webp += "dens" + number(4) + number(kDensity);
    // Bytes 4 to 7 hold the size of all that follows the first 8, so they must grow with the
    // chunk's 12 bytes. A file of 1000 bytes becomes 1012 and says 1004.
    return webp.replace(4, 4, number(webp.size() - 8));
}

}  // namespace

Picture emptyPicture(int width, int height) {
    const Picture picture{
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width * kDensity, height * kDensity),
        cairo_surface_destroy};
    // Lets callers draw in units. Without it a drawing would fill only the upper left quarter.
    cairo_surface_set_device_scale(picture.get(), kDensity, kDensity);
    return picture;
}

// Gives units, not real pixels: a surface 200 pixels wide is 100 wide here.
int widthOf(const Picture& picture) { return cairo_image_surface_get_width(picture.get()) / kDensity; }
int heightOf(const Picture& picture) { return cairo_image_surface_get_height(picture.get()) / kDensity; }

void savePng(const Picture& picture, const std::filesystem::path& file) {
    // Thinned first, because nothing in the PNG would tell its density.
    if (cairo_surface_write_to_png(thinned(picture).get(), file.c_str()) != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error("can't write " + file.string());
}

void saveWebp(const Picture& drawn, const std::filesystem::path& file, Save save) {
    const Picture picture = save == Save::Thin ? thinned(drawn) : drawn;
    // Cairo may still hold back drawing; it must be finished before the pixels are read directly.
    cairo_surface_flush(picture.get());
    const int width = cairo_image_surface_get_width(picture.get());
    const int height = cairo_image_surface_get_height(picture.get());
    const int stride = cairo_image_surface_get_stride(picture.get());
    const uint8_t* data = cairo_image_surface_get_data(picture.get());
    // The drawing library multiplies colours by their opacity; files hold them plain.
    std::vector<uint8_t> plain(static_cast<size_t>(width) * static_cast<size_t>(height) * 4);
    uint8_t* out = plain.data();
    for (int y = 0; y < height; ++y) {
        // Rows begin `stride` bytes apart, which may be more than the width times 4.
        const uint8_t* in = data + static_cast<ptrdiff_t>(y) * stride;
        for (int x = 0; x < width; ++x, in += 4, out += 4) {
            const unsigned opacity = in[3];
            for (int channel = 0; channel < 3; ++channel) {
                // Adding half the opacity rounds to the nearest value: a stored 64 at opacity 128
                // gives (16320 + 64) / 128 = 128. Clear pixels are set to 0, as there is nothing
                // to divide by.
                out[channel] =
                    opacity == 0
                        ? 0
                        : static_cast<uint8_t>(std::min(255u, (in[channel] * 255u + opacity / 2) / opacity));
            }
            out[3] = static_cast<uint8_t>(opacity);
        }
    }

    WebPConfig config;
    WebPConfigPreset(&config, WEBP_PRESET_DRAWING, 94);
    // A low method favours speed over a small file.
    config.method = 1;
    config.alpha_compression = 1;
    config.alpha_filtering = 0;
    WebPPicture webp;
    WebPMemoryWriter writer;
    WebPPictureInit(&webp);
    WebPMemoryWriterInit(&writer);
    webp.width = width;
    webp.height = height;
    // The encoder writes to memory, because the size at the start of the file may still have to
    // change.
    webp.writer = WebPMemoryWrite;
    webp.custom_ptr = &writer;
    const bool done = WebPPictureImportBGRA(&webp, plain.data(), width * 4) && WebPEncode(&config, &webp);
    WebPPictureFree(&webp);
    // Copied before the writer's memory is freed below.
    std::string bytes(reinterpret_cast<const char*>(writer.mem), writer.size);
    WebPMemoryWriterClear(&writer);
    if (done && save == Save::Fine) bytes = withDensity(std::move(bytes));
    std::ofstream stream(file, std::ios::binary);
    // The flush brings out errors of the disk while they can still be thrown. A failed encoding
    // ends here too, once its memory has been freed.
    if (!done || !(stream << bytes).flush()) throw std::runtime_error("can't write " + file.string());
}

namespace paint {

// A share of 0 gives `a`, 1 gives `b`: lighter() with 0.6 goes six tenths of the way to white.
Ink mixed(Ink a, Ink b, double share) {
    return {a.r + (b.r - a.r) * share, a.g + (b.g - a.g) * share, a.b + (b.b - a.b) * share};
}

// Returns the gradient itself so that calls can be chained. `place` runs from 0 at its start to 1
// at its end.
Gradient& Gradient::add(double place, Ink color, double opacity) {
    cairo_pattern_add_color_stop_rgba(pattern_, place, color.r, color.g, color.b, opacity);
    return *this;
}

void ink(cairo_t* cairo, Ink color, double opacity) {
    cairo_set_source_rgba(cairo, color.r, color.g, color.b, opacity);
}

// Sets only the source; the caller fills or strokes afterwards. `top` and `bottom` should be the
// edges of the shape, as the bands are shares of the way between them.
void useGold(cairo_t* cairo, double top, double bottom) {
    Gradient::down(top, bottom)
        .add(0, rgb(0xfff6c0))
        .add(0.2, kGold)
        .add(0.5, rgb(0xb86a0a))
        .add(0.8, kGold)
        .add(1, rgb(0x8a4505))
        .use(cairo);
}

void roundBox(cairo_t* cairo, double x, double y, double width, double height, double radius) {
    // A radius too large for the box is cut: a box of 100 by 20 with radius 30 gets 10, and its
    // ends become half circles.
    radius = std::max(0.0, std::min({radius, width / 2, height / 2}));
    // Starts apart from any path already there; otherwise cairo would join the two with a line.
    // The arcs below are joined by straight lines, which make the sides.
    cairo_new_sub_path(cairo);
    cairo_arc(cairo, x + width - radius, y + radius, radius, -kTau / 4, 0);
    cairo_arc(cairo, x + width - radius, y + height - radius, radius, 0, kTau / 4);
    cairo_arc(cairo, x + radius, y + height - radius, radius, kTau / 4, kTau / 2);
    cairo_arc(cairo, x + radius, y + radius, radius, kTau / 2, kTau * 3 / 4);
    cairo_close_path(cairo);
}

void star(cairo_t* cairo, double x, double y, double outer, double inner, int points, double turn) {
    cairo_new_sub_path(cairo);
    for (int i = 0; i < 2 * points; ++i) {
        // Corners alternate between the radii, starting with an outer one at `turn`. Five points
        // make ten corners, 36 degrees apart, and a turn of minus a quarter circle sets the first
        // on top.
        const double radius = i % 2 ? inner : outer, angle = turn + kTau * i / (2 * points);
        cairo_line_to(cairo, x + radius * std::cos(angle), y + radius * std::sin(angle));
    }
    cairo_close_path(cairo);
}

Text::Text(cairo_t* cairo, const std::string& text, const std::string& font, double size)
    : layout(pango_cairo_create_layout(cairo)) {
    PangoFontDescription* description = pango_font_description_from_string(font.c_str());
    // An absolute size is in drawing units, so the font resolution doesn't change the letters.
    pango_font_description_set_absolute_size(description, size * PANGO_SCALE);
    pango_layout_set_font_description(layout, description);
    pango_font_description_free(description);
    pango_layout_set_alignment(layout, PANGO_ALIGN_CENTER);
    pango_layout_set_line_spacing(layout, 0.85f);
    pango_layout_set_text(layout, text.c_str(), -1);
    // Asks for the ink only. Its corner may lie off the origin, so whoever places the text has to
    // subtract box.x and box.y.
    pango_layout_get_pixel_extents(layout, &box, nullptr);
}

LetterStyle goldLetters(Ink outline) {
    return {.top = kLightGold, .middle = kGold, .bottom = kDarkGold, .rim = kLightGold, .outline = outline};
}

namespace {

// A small x stands for "times": "x2" is a number.
bool hasSmallLetters(const std::string& words) {
    return std::ranges::any_of(words,
                               [](char letter) { return letter >= 'a' && letter <= 'z' && letter != 'x'; });
}

}  // namespace

Picture letters(const std::string& words, double size, const LetterStyle& given) {
    LetterStyle style = given;
    // Only the default font is replaced; a style that names another keeps it, even for capitals
    // and numbers.
    if (style.font == LetterStyle{}.font && !hasSmallLetters(words)) {
        style.font = "League Spartan Black";
        size *= 0.9;
    }
    const double border = std::max(1.0, size * 0.09);
    // The picture's size depends on the text, and measuring needs a canvas, so a tiny one serves
    // for that.
    const Picture scratch = emptyPicture(1, 1);
    const Canvas measure(scratch);
    const Text measured(measure, words, style.font, size);
    // The widest stroke reaches one border beyond the letters, and the shadow lies 0.45 lower:
    // 1.45 borders at most, which 1.6 and two more cover.
    const int margin = static_cast<int>(border * 1.6) + 2;

    Picture picture = emptyPicture(measured.box.width + 2 * margin, measured.box.height + 2 * margin);
    Canvas cairo(picture);
    const Text text(cairo, words, style.font, size);
    // Moves the ink, not the origin of the text, to the margin.
    cairo_move_to(cairo, margin - text.box.x, margin - text.box.y);
    pango_cairo_layout_path(cairo, text.layout);
    // Kept because every stroke below uses up the current path.
    const std::unique_ptr<cairo_path_t, decltype(&cairo_path_destroy)> path(cairo_copy_path(cairo),
                                                                            cairo_path_destroy);
    // Sets the letters' outline as the path again, moved down by `down`. The restore ends the
    // shift but leaves the path as it was placed.
    const auto again = [&](double down) {
        cairo_new_path(cairo);
        cairo_save(cairo);
        cairo_translate(cairo, 0, down);
        cairo_append_path(cairo, path.get());
        cairo_restore(cairo);
    };
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
    // Layers go from back to front: shadow, outline, rim, face. Each covers the inner part of the
    // one before, so their order and falling widths matter.
    again(border * 0.45);
    ink(cairo, darker(style.outline, 0.6), 0.8);
    cairo_set_line_width(cairo, border * 2);
    cairo_stroke(cairo);
    again(0);
    ink(cairo, style.outline);
    // Still has the line width of the shadow.
    cairo_stroke(cairo);
    again(0);
    ink(cairo, style.rim);
    cairo_set_line_width(cairo, border * 0.7);
    cairo_stroke(cairo);
    again(0);
    const auto lines = 1 + std::count(words.begin(), words.end(), '\n');
    // One gradient spans all lines, and each line gets its own run of colours. With two lines of
    // metal, the second starts at 0.5, has its middle colour at 0.74, the dark one at 0.76 and the
    // middle one again at 0.99; the narrow step from 0.74 to 0.76 is the hard edge.
    auto fill = Gradient::down(margin, margin + measured.box.height);
    for (int line = 0; line < lines; ++line) {
        const double from = static_cast<double>(line) / static_cast<double>(lines);
        const double part = 1.0 / static_cast<double>(lines);
        fill.add(from, style.top).add(from + part * (style.metal ? 0.48 : 0.5), style.middle);
        if (style.metal)
            fill.add(from + part * 0.52, style.bottom).add(from + part * 0.98, style.middle);
        else
            fill.add(from + part * 0.98, style.bottom);
    }
    fill.use(cairo);
    cairo_fill(cairo);
    return picture;
}

// Works on the picture itself, so pass a copy if the sharp one is still needed. A radius below 1
// changes nothing.
void soften(const Picture& picture, int radius) {
    if (radius < 1) return;
    radius *= kDensity;
    cairo_surface_flush(picture.get());
    const int width = widthOf(picture) * kDensity, height = heightOf(picture) * kDensity;
    const int stride = cairo_image_surface_get_stride(picture.get());
    uint8_t* data = cairo_image_surface_get_data(picture.get());
    std::vector<uint8_t> line(static_cast<size_t>(std::max(width, height)) * 4);
    // Three running means along rows and columns come close to a bell curve.
    const auto blurLine = [&](uint8_t* start, int count, int step) {
        // The line is written over in place while the window still needs its old values, hence the
        // copy.
        for (int i = 0; i < count; ++i)
            std::memcpy(&line[static_cast<size_t>(i) * 4], start + static_cast<ptrdiff_t>(i) * step, 4);
        const int span = 2 * radius + 1;
        for (int channel = 0; channel < 4; ++channel) {
            const auto at = [&](int i) {
                // Beyond the ends everything counts as clear, so ink near an edge fades there and
                // doesn't spread past it.
                return i < 0 || i >= count ? 0 : int{line[static_cast<size_t>(i * 4 + channel)]};
            };
            int sum = 0;
            for (int i = -radius; i <= radius; ++i)
                sum += at(i);
            for (int i = 0; i < count; ++i) {
                start[static_cast<ptrdiff_t>(i) * step + channel] = static_cast<uint8_t>(sum / span);
                // Moves the window by one pixel, adding the one that enters and taking off the one
                // that leaves; the cost doesn't grow with the radius. A radius of 1 is 2 real
                // pixels, so each mean is over 5.
                sum += at(i + radius + 1) - at(i - radius);
            }
        }
    };
    for (int pass = 0; pass < 3; ++pass) {
        // Along a row neighbours are 4 bytes apart, down a column a whole stride.
        for (int y = 0; y < height; ++y)
            blurLine(data + static_cast<ptrdiff_t>(y) * stride, width, 4);
        for (int x = 0; x < width; ++x)
            blurLine(data + static_cast<ptrdiff_t>(x) * 4, height, stride);
    }
    // Cairo must learn that the pixels were changed behind its back.
    cairo_surface_mark_dirty(picture.get());
}

Picture silhouette(const Picture& picture, Ink color, double opacity) {
    Picture shape = emptyPicture(widthOf(picture), heightOf(picture));
    Canvas cairo(shape);
    ink(cairo, color, opacity);
    // Only the opacity of the picture counts here; its colours are ignored.
    cairo_mask_surface(cairo, picture.get(), 0, 0);
    return shape;
}

void put(cairo_t* cairo, const Picture& picture, double x, double y, double turn, double shadow) {
    cairo_save(cairo);
    cairo_translate(cairo, x, y);
    cairo_rotate(cairo, turn);
    const double left = -widthOf(picture) / 2.0, top = -heightOf(picture) / 2.0;
    if (shadow > 0) {
        // The shadow is a new picture, so softening it leaves the given one sharp. It's painted
        // first, to lie underneath.
        const Picture shade = silhouette(picture, kBlack, 0.5);
        soften(shade, 2);
        cairo_set_source_surface(cairo, shade.get(), left, top + shadow);
        cairo_paint(cairo);
    }
    cairo_set_source_surface(cairo, picture.get(), left, top);
    cairo_paint(cairo);
    cairo_restore(cairo);
}

void glowAt(cairo_t* cairo, double x, double y, double radius, Ink color, double opacity) {
    // The outer stop has the same colour with no opacity, so the glow fades out before the edges
    // of the square filled below.
    Gradient::round(x, y, 0, radius).add(0, lighter(color, 0.6), opacity).add(1, color, 0).use(cairo);
    cairo_rectangle(cairo, x - radius, y - radius, 2 * radius, 2 * radius);
    cairo_fill(cairo);
}

}  // namespace paint

}  // namespace sample
