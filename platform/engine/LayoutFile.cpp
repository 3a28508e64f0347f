/*
 * Builds a tree of nodes from a JSON layout. `loadLayout` reads and parses the file, then `build`
 * makes each node by its kind, applies the properties that all kinds share and calls itself for
 * the children. A missing key or one of the wrong type gives a fallback, so a faulty entry still
 * yields a node. `parseJson` limits the nesting, and with it the depth of these calls.
 */
#include "engine/LayoutFile.h"

#include "engine/Files.h"
#include "engine/Json.h"
#include "engine/Particles.h"
#include "engine/Widgets.h"

namespace engine {

namespace {

using Json = rapidjson::Value;

// The result points into the document or at the fallback, so it is good only while the document
// lives. Like the readers below, it needs an object: FindMember can't be asked of anything else.
const char* text(const Json& entry, const char* key, const char* fallback = "") {
    const auto found = entry.FindMember(key);
    return found != entry.MemberEnd() && found->value.IsString() ? found->value.GetString() : fallback;
}

float number(const Json& entry, const char* key, float fallback) {
    const auto found = entry.FindMember(key);
    return found != entry.MemberEnd() && found->value.IsNumber() ? found->value.GetFloat() : fallback;
}

bool truth(const Json& entry, const char* key, bool fallback) {
    const auto found = entry.FindMember(key);
    return found != entry.MemberEnd() && found->value.IsBool() ? found->value.GetBool() : fallback;
}

// Both must be numbers in an array of exactly two; otherwise the whole fallback counts, not half
// of it.
Vec2 pair(const Json& entry, const char* key, Vec2 fallback) {
    const auto found = entry.FindMember(key);
    if (found == entry.MemberEnd() || !found->value.IsArray() || found->value.Size() != 2) return fallback;
    const auto& values = found->value;
    return values[0].IsNumber() && values[1].IsNumber() ? Vec2{values[0].GetFloat(), values[1].GetFloat()}
                                                        : fallback;
}

Size size(const Json& entry, const char* key) {
    const Vec2 value = pair(entry, key, {});
    return {value.x, value.y};
}

// "rrggbb" or "rrggbbaa".
Color4 color(const Json& entry, const char* key, Color4 fallback) {
    unsigned r = 0, g = 0, b = 0, a = 255;
    // "ff8000" fills three and leaves alpha at 255, "ff800080" also sets alpha to 128. "ff80"
    // fills only two and gives the fallback, as does a missing key.
    if (std::sscanf(text(entry, key), "%2x%2x%2x%2x", &r, &g, &b, &a) < 3) return fallback;
    return {static_cast<uint8_t>(r), static_cast<uint8_t>(g), static_cast<uint8_t>(b),
            static_cast<uint8_t>(a)};
}

// A known frame goes before a file of the same name. The frames have to be in the cache before the
// layout is loaded, or their names are taken for files.
PictureSource sourceOf(const std::string& picture) {
    return FrameCache::instance().find(picture) ? PictureSource::Frame : PictureSource::File;
}

Node* buildPanel(const Json& entry) {
    Panel* panel = Panel::create(size(entry, "size"));
    panel->setFill(color(entry, "fill", {0, 0, 0, 0}));
    panel->setClips(truth(entry, "clip", false));
    return panel;
}

Node* buildButton(const Json& entry) {
    const std::string picture = text(entry, "picture");
    Button* button =
        Button::create(picture, text(entry, "pressed"), text(entry, "disabled"), sourceOf(picture));
    if (*text(entry, "title")) button->setTitle(text(entry, "title"));
    return button;
}

Node* buildText(const Json& entry) {
    Text* label =
        Text::create(text(entry, "text"), text(entry, "font", "Arial"), number(entry, "fontSize", 30));
    const std::string align = text(entry, "align", "center");
    // Any other word centres the text.
    label->setAlign(align == "left" ? Align::Left : align == "right" ? Align::Right : Align::Center);
    label->setSize(size(entry, "size"));
    return label;
}

Node* buildBar(const Json& entry) {
    const std::string picture = text(entry, "picture");
    LoadingBar* bar = LoadingBar::create(picture, sourceOf(picture));
    bar->setPercent(number(entry, "percent", 100));
    bar->setDirection(number(entry, "direction", 0) == 1 ? LoadingBar::Direction::Right
                                                         : LoadingBar::Direction::Left);
    return bar;
}

// Makes the node with what only its kind has. An unknown kind becomes a plain node, so its
// children still have a parent.
Node* buildKind(const Json& entry) {
    const std::string kind = text(entry, "kind", "node");
    const std::string picture = text(entry, "picture");
    if (kind == "panel") return buildPanel(entry);
    if (kind == "image") return ImageView::create(picture, sourceOf(picture));
    if (kind == "button") return buildButton(entry);
    if (kind == "bar") return buildBar(entry);
    if (kind == "text") return buildText(entry);
    if (kind == "number") return BitmapText::create(text(entry, "text"), text(entry, "font"));
    if (kind == "particles") return ParticleSystem::create(text(entry, "file"));
    if (kind == "sprite") {
        Sprite* sprite = sourceOf(picture) == PictureSource::Frame ? Sprite::createWithFrameName(picture)
                                                                   : Sprite::createWithFile(picture);
        // A picture that can't be loaded leaves an empty sprite, which keeps the entry's name,
        // place and children.
        return sprite ? sprite : Sprite::create();
    }
    if (kind == "scroll") {
        ScrollView* view = ScrollView::create();
        view->setSize(size(entry, "size"));
        view->setInnerSize(size(entry, "inner"));
        return view;
    }
    Node* node = Node::create();
    node->setSize(size(entry, "size"));
    return node;
}

// Expects an object; `loadLayout` and the loop over the children check that before they call.
Node* build(const Json& entry) {
    Node* node = buildKind(entry);
    if (!node) node = Node::create();
    node->setName(text(entry, "name"));
    node->setPosition(pair(entry, "position", {}));
    // The fallback is the node's own anchor, since kinds may start with different ones.
    node->setAnchor(pair(entry, "anchor", node->anchor()));
    const Vec2 scale = pair(entry, "scale", {1, 1});
    node->setScale(scale.x, scale.y);
    node->setRotation(number(entry, "rotation", 0));
    node->setZOrder(static_cast<int>(number(entry, "z", 0)));
    node->setVisible(truth(entry, "visible", true));
    node->setOpacity(static_cast<int>(number(entry, "opacity", 255)));
    // White when not given. Only red, green and blue are used: in "ff000080" the last pair has no
    // effect, as opacity has its own key.
    const Color4 tint = color(entry, "color", {});
    node->setColor({tint.r, tint.g, tint.b});
    node->setCascade(true);
    auto* widget = dynamic_cast<Widget*>(node);
    if (widget && truth(entry, "touch", widget->touchable())) widget->setTouchable(true);

    const auto children = entry.FindMember("children");
    if (children != entry.MemberEnd() && children->value.IsArray()) {
        // What belongs to a scroll view goes into its inner node, not into the view itself.
        auto* view = dynamic_cast<ScrollView*>(node);
        for (const Json& child : children->value.GetArray()) {
            // Entries that aren't objects are skipped. A child is complete, with all below it,
            // before it is added.
            if (child.IsObject()) (view ? view->inner() : node)->addChild(build(child));
        }
    }
    return node;
}

}  // namespace

// Null when the file can't be read, which is reported, or when its text isn't a JSON object, which
// is not. Nodes are built while the document is still alive, since the builders read strings
// straight from it.
Node* loadLayout(const std::string& file) {
    const auto source = FileUtils::instance().read(file);
    if (!source) {
        TextureCache::reportMissing(file);
        return nullptr;
    }
    const rapidjson::Document document = parseJson(*source);
    return document.IsObject() ? build(document) : nullptr;
}

}  // namespace engine
