/*
 * Lays out and draws text in one of two ways. A system font gives one texture with the whole text
 * on it; a bitmap font gives a quad for each known character, cut from the font's shared texture.
 * The setters store their value and call `layOut`, which rebuilds everything and sets the node's
 * size, so that `draw` only hands over what is ready. Bitmap fonts are measured in texture pixels
 * and turned into points at the end.
 */
#include "engine/Label.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <sstream>
#include <unordered_map>
#include <vector>

#include "engine/Application.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Lettering.h"
#include "engine/Renderer.h"
#include "engine/SpriteFrame.h"
#include "engine/Texture2D.h"

namespace engine {

namespace {

// A character's place on the texture, counted from its top left, the shift from the pen to the
// quad's corner, and how far the pen moves on. All in pixels.
struct Glyph {
    Rect pixels;
    Vec2 offset;
    float advance = 0;
};

struct BitmapFont {
    Ptr<Texture2D> texture;
    float lineHeight = 0;
    std::unordered_map<uint32_t, Glyph> glyphs;
    std::map<std::pair<uint32_t, uint32_t>, float> kerning;
};

// Takes one line of a text .fnt file. The count that sscanf returns tells which kind matched, and
// a line that fits none is ignored. `%*d` isn't counted, so a page line gives 1.
void readFontLine(const std::string& line, const std::string& folder, BitmapFont& font) {
    char page[256] = {};
    unsigned id = 0, second = 0;
    Glyph glyph;
    float amount = 0;
    if (std::sscanf(line.c_str(), "common lineHeight=%f", &font.lineHeight) == 1) return;
    if (std::sscanf(line.c_str(), "page id=%*d file=\"%255[^\"]\"", page) == 1) {
        font.texture = TextureCache::instance().load(folder + page);
        if (font.texture) font.texture->smoothWhenSmall();
    } else if (std::sscanf(
                   line.c_str(), "char id=%u x=%f y=%f width=%f height=%f xoffset=%f yoffset=%f xadvance=%f",
                   &id, &glyph.pixels.origin.x, &glyph.pixels.origin.y, &glyph.pixels.size.width,
                   &glyph.pixels.size.height, &glyph.offset.x, &glyph.offset.y, &glyph.advance) == 8) {
        font.glyphs[id] = glyph;
    } else if (std::sscanf(line.c_str(), "kerning first=%u second=%u amount=%f", &id, &second, &amount) ==
               3) {
        font.kerning[{id, second}] = amount;
    }
}

// Null when the font can't be read; it is tried again, since it may come later with a pack.
const BitmapFont* loadBitmapFont(const std::string& file) {
    // Never destroyed, and the map's elements don't move when it grows, so labels may keep the
    // pointers they get.
    static auto& fonts = *new std::unordered_map<std::string, BitmapFont>;
    const auto known = fonts.find(file);
    if (known != fonts.end()) return &known->second;

    const auto text = FileUtils::instance().read(file);
    if (!text) {
        TextureCache::reportMissing(file);
        return nullptr;
    }
    BitmapFont font;
    // "fonts/big.fnt" gives "fonts/". Without a slash `npos + 1` is 0, and the folder is empty.
    const std::string folder = file.substr(0, file.rfind('/') + 1);
    std::istringstream lines(*text);
    for (std::string line; std::getline(lines, line);)
        readFontLine(line, folder, font);
    // Only a font with a texture is kept, so whoever gets a font can use its texture without a
    // check.
    return font.texture ? &(fonts[file] = std::move(font)) : nullptr;
}

// Turns the blanks where lines end into line feeds. The width is in pixels.
void wrap(std::u32string& text, const BitmapFont& font, float width) {
    constexpr size_t kNone = ~size_t{0};
    size_t blank = kNone;
    float x = 0, afterBlank = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const auto glyph = font.glyphs.find(text[i]);
        const float advance = glyph == font.glyphs.end() ? 0 : glyph->second.advance;
        x += advance;
        afterBlank += advance;
        if (text[i] == '\n') {
            x = 0;
            blank = kNone;
        } else if (text[i] == ' ') {
            blank = i;
            afterBlank = 0;
        } else if (x > width && blank != kNone) {
            text[blank] = '\n';
            x = afterBlank;
            blank = kNone;
        }
    }
}

constexpr float kLargest = 400;  // points; taller than the screen soon

// Pixels a point of text: a window with more pixels than the design has points gets finer letters.
int fineness() {
    // With a design 640 points high, a drawing area above 704 pixels gets 2. Without a window the
    // area isn't asked for.
    return hasWindow() && drawingArea().size.height > Director::instance().windowSize().height * 1.1f ? 2 : 1;
}

}  // namespace

struct Label::Impl {
    std::string font;
    float fontSize = 0;
    // Decides between the two ways: null for a system font. `setFont` clears it and
    // `setBitmapFont` sets the font size to 0, so a bitmap font that couldn't be read shows
    // nothing.
    const BitmapFont* bitmap = nullptr;
    Align align = Align::Center;
    float width = 0, height = 0;

    Ptr<Texture2D> texture;        // of a system font: the whole text
    std::vector<Vertex> vertices;  // of a bitmap font: a quad a character
    std::vector<uint16_t> indices;
};

Label::Label() : impl_(std::make_unique<Impl>()) { setAnchor({0.5f, 0.5f}); }
Label::~Label() = default;

Label* Label::create(std::string_view text, const std::string& font, float fontSize) {
    Label* label = make<Label>();
    // Set directly, since `setFont` lays out anyway and `setText` would do it once more.
    label->text_ = text;
    label->setFont(font, fontSize);
    return label;
}

Label* Label::createWithBitmapFont(const std::string& fntFile, std::string_view text) {
    Label* label = make<Label>();
    label->text_ = text;
    label->setBitmapFont(fntFile);
    return label;
}

void Label::setText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    layOut();
}

void Label::setFont(const std::string& font, float fontSize) {
    impl_->font = font;
    impl_->fontSize = fontSize;
    impl_->bitmap = nullptr;
    layOut();
}

void Label::setBitmapFont(const std::string& fntFile) {
    impl_->font = fntFile;
    impl_->bitmap = loadBitmapFont(fntFile);
    impl_->fontSize = 0;
    layOut();
}

void Label::setAlign(Align align) {
    impl_->align = align;
    layOut();
}

void Label::setWidth(float width, float height) {
    impl_->width = width;
    impl_->height = height;
    layOut();
}

// Everything old goes first, so a label without a usable font or text ends up empty, with no size.
void Label::layOut() {
    impl_->texture = nullptr;
    impl_->vertices.clear();
    impl_->indices.clear();
    setSize({});
    if (impl_->bitmap) {
        layOutBitmap();
    } else if (impl_->fontSize > 0 && !text_.empty()) {
        layOutSystem();
    }
}

// Draws with `fine` pixels a point and divides the image's size by it again, so finer letters
// don't make the label larger.
void Label::layOutSystem() {
    const auto fine = static_cast<float>(fineness());
    const Image image = drawText(text_, {.font = impl_->font,
                                         .size = std::min(impl_->fontSize, kLargest) * fine,
                                         .align = impl_->align,
                                         .width = impl_->width * fine,
                                         .height = impl_->height * fine});
    if (image.empty()) return;
    impl_->texture = Texture2D::create(image);
    setSize(Size{static_cast<float>(image.width), static_cast<float>(image.height)} * (1 / fine));
}

// Works in two passes. The first puts the characters side by side from the left, with the first
// line's top at 0 and later lines below it; the second knows the widest line and the number of
// lines, aligns each line and lifts everything above 0. An empty text still has the height of one
// line.
void Label::layOutBitmap() {
    const BitmapFont& font = *impl_->bitmap;
    const float scale = 1 / Director::instance().contentScale();
    const auto width = static_cast<float>(font.texture->pixelWidth());
    const auto height = static_cast<float>(font.texture->pixelHeight());

    // `firstVertex` marks where the line's quads begin; they end where the next line's do. `left`
    // is -1 until the first character other than a blank.
    struct Line {
        size_t firstVertex;
        float width = 0;
        float left = -1, right = 0;  // of what is seen
    };
    std::vector<Line> lines = {{0}};
    float x = 0;
    uint32_t before = 0;
    std::u32string text = codePoints(text_);
    // Points become pixels: at a content scale of 2, a width of 150 wraps at 300.
    if (impl_->width > 0) wrap(text, font, impl_->width / scale);
    for (const uint32_t code : text) {
        if (code == '\n') {
            lines.push_back({impl_->vertices.size()});
            x = 0;
            continue;
        }
        const auto found = font.glyphs.find(code);
        // A character that the font lacks takes no room, and kerning goes on from the one before
        // it.
        if (found == font.glyphs.end()) continue;
        const Glyph& glyph = found->second;
        const auto kerning = font.kerning.find({before, code});
        if (kerning != font.kerning.end()) x += kerning->second;
        before = code;

        // Y grows upwards here, but the font's offsets go down from the line's top. With lines of
        // 40 and an offset of 5, the second line's top is -45, which the lift by 80 turns into 35.
        const float top = -static_cast<float>(lines.size() - 1) * font.lineHeight - glyph.offset.y;
        const Rect& cut = glyph.pixels;
        const float left = x + glyph.offset.x;
        const float right = left + cut.size.width;
        const float bottom = top - cut.size.height;
        const float u0 = cut.origin.x / width, u1 = (cut.origin.x + cut.size.width) / width;
        const float v0 = cut.origin.y / height, v1 = (cut.origin.y + cut.size.height) / height;
        const auto first = static_cast<uint16_t>(impl_->vertices.size());
        impl_->vertices.insert(impl_->vertices.end(), {{{left, bottom}, {u0, v1}, {}},
                                                       {{right, bottom}, {u1, v1}, {}},
                                                       {{right, top}, {u1, v0}, {}},
                                                       {{left, top}, {u0, v0}, {}}});
        for (const int i : {0, 1, 2, 0, 2, 3})
            impl_->indices.push_back(static_cast<uint16_t>(first + i));
        Line& line = lines.back();
        if (code != ' ' && line.left < 0) line.left = x;
        x += glyph.advance;
        line.width = x;
        if (code != ' ') line.right = x;
    }

    float widest = 0;
    for (const Line& line : lines)
        widest = std::max(widest, line.width);
    const float tall = static_cast<float>(lines.size()) * font.lineHeight;
    for (size_t i = 0; i < lines.size(); ++i) {
        const size_t end = i + 1 < lines.size() ? lines[i + 1].firstVertex : impl_->vertices.size();
        const Line& line = lines[i];
        // Centring goes by what is seen, without blanks at either end: in a width of 100, a line
        // seen from 10 to 50 moves by 20 and stands from 30 to 70. A line of blanks alone stays.
        const float shift = impl_->align == Align::Left    ? 0
                            : impl_->align == Align::Right ? widest - line.width
                            : line.left < 0                ? 0
                                                           : (widest - line.left - line.right) / 2;
        for (size_t v = lines[i].firstVertex; v < end; ++v) {
            Vec2& position = impl_->vertices[v].position;
            position = {(position.x + shift) * scale, (position.y + tall) * scale};
        }
    }
    setSize({widest * scale, tall * scale});
}

void Label::draw(Renderer& renderer) {
    if (impl_->bitmap) {
        renderer.drawTriangles(impl_->bitmap->texture, kNormalBlend, impl_->vertices, impl_->indices);
    } else if (impl_->texture) {
        const float width = size().width, height = size().height;
        // The image's first row is its top, so the lower corners take v = 1.
        const Vertex corners[] = {{{0, 0}, {0, 1}, {}},
                                  {{width, 0}, {1, 1}, {}},
                                  {{width, height}, {1, 0}, {}},
                                  {{0, height}, {0, 0}, {}}};
        constexpr uint16_t kQuad[] = {0, 1, 2, 0, 2, 3};
        renderer.drawTriangles(impl_->texture, kNormalBlend, corners, kQuad);
    }
}

std::string Label::description() const { return "label '" + text_ + "'"; }

}  // namespace engine
