#pragma once

#include <cairo.h>
#include <pango/pangocairo.h>

#include <filesystem>
#include <memory>
#include <string>

// The drawing kit of the sample art: surfaces, colours, gradients, shapes, text, shadows, files.
// Everything is measured in pixels, which are half the design's points; a surface has twice as many each way,
// so that the game is sharp in a large window. Light comes from above.
namespace sample {

using Picture = std::shared_ptr<cairo_surface_t>;

struct Ink {
    double r, g, b;
};

Picture emptyPicture(int width, int height);
int widthOf(const Picture& picture);
int heightOf(const Picture& picture);

// By content, so that a file may have any name. What is soft or shown small anyway is saved thin, with one
// pixel for four.
enum class Save { Fine, Thin };
void savePng(const Picture& picture, const std::filesystem::path& file);
void saveWebp(const Picture& picture, const std::filesystem::path& file, Save save = Save::Fine);

// A word of a drawing may be a picture.
inline bool isEmoji(const std::string& word) { return static_cast<unsigned char>(word[0]) >= 0x80; }

namespace paint {

constexpr double kTau = 6.283185307179586;
constexpr Ink kWhite{1, 1, 1}, kBlack{0, 0, 0};
constexpr Ink kLightGold{1, 0.95, 0.62}, kGold{1, 0.76, 0.16}, kDarkGold{0.86, 0.45, 0.04};

constexpr Ink rgb(unsigned hex) {
    return {(hex >> 16 & 255) / 255.0, (hex >> 8 & 255) / 255.0, (hex & 255) / 255.0};
}
Ink mixed(Ink a, Ink b, double share);
inline Ink lighter(Ink color, double share) { return mixed(color, kWhite, share); }
inline Ink darker(Ink color, double share) { return mixed(color, kBlack, share); }

class Canvas {
  public:
    explicit Canvas(const Picture& picture) : cairo_(cairo_create(picture.get())) {}
    ~Canvas() { cairo_destroy(cairo_); }
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;
    operator cairo_t*() const { return cairo_; }

  private:
    cairo_t* cairo_;
};

class Gradient {
  public:
    static Gradient down(double top, double bottom) {
        return Gradient(cairo_pattern_create_linear(0, top, 0, bottom));
    }
    static Gradient across(double left, double right) {
        return Gradient(cairo_pattern_create_linear(left, 0, right, 0));
    }
    static Gradient round(double x, double y, double inner, double outer) {
        return Gradient(cairo_pattern_create_radial(x, y, inner, x, y, outer));
    }
    ~Gradient() { cairo_pattern_destroy(pattern_); }
    Gradient(const Gradient&) = delete;
    Gradient& operator=(const Gradient&) = delete;
    Gradient& add(double place, Ink ink, double opacity = 1);
    void use(cairo_t* cairo) const { cairo_set_source(cairo, pattern_); }

  private:
    explicit Gradient(cairo_pattern_t* pattern) : pattern_(pattern) {}
    cairo_pattern_t* pattern_;
};

void ink(cairo_t* cairo, Ink color, double opacity = 1);
void useGold(cairo_t* cairo, double top, double bottom);  // polished metal, for frames
void roundBox(cairo_t* cairo, double x, double y, double width, double height, double radius);
void star(cairo_t* cairo, double x, double y, double outer, double inner, int points,
          double turn = -kTau / 4);

// A text that is laid out but not yet drawn. `box` is where its ink falls.
struct Text {
    Text(cairo_t* cairo, const std::string& text, const std::string& font, double size);
    ~Text() { g_object_unref(layout); }
    Text(const Text&) = delete;
    Text& operator=(const Text&) = delete;

    PangoLayout* layout;
    PangoRectangle box{};
};

// How display letters look; `size` is the height of the font. What has capitals and numbers only is written
// upright whatever the style's font: a script isn't made for it.
struct LetterStyle {
    Ink top, middle, bottom;  // the face, with a hard edge below the middle when `metal`
    Ink rim;                  // the fine light line around the face
    Ink outline;
    std::string font = "Lobster Two Bold Italic";
    bool metal = true;
};
LetterStyle goldLetters(Ink outline);
Picture letters(const std::string& words, double size, const LetterStyle& style);

// Spreads the picture's ink by about `radius` pixels: for glows and soft shadows.
void soften(const Picture& picture, int radius);
// The shape of the picture in one colour.
Picture silhouette(const Picture& picture, Ink color, double opacity);

// The picture by its middle, turned clockwise, with a shadow so far below it.
void put(cairo_t* cairo, const Picture& picture, double x, double y, double turn = 0, double shadow = 0);
void glowAt(cairo_t* cairo, double x, double y, double radius, Ink color, double opacity);

}  // namespace paint

}  // namespace sample
