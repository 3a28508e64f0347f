/*
 * Builds a tree of pictures and buttons from a JSON description. readJson checks the outer shape
 * and makes an empty sprite as the root; createConpoent then walks the "Children" lists and calls
 * itself for each widget that has some. The small readers at the top never fail: a missing or
 * mistyped field gives an empty text or a zero.
 */
#include "presentation/spare/ParseJson.h"

#include "common/FileOperation.h"
#include "common/ResourceCache.h"
#include "engine/Json.h"
#include "engine/Widgets.h"

using namespace engine;
using rapidjson::Value;

namespace {

std::string text(const Value& from, const char* name) {
    const auto found = from.FindMember(name);
    return found != from.MemberEnd() && found->value.IsString() ? found->value.GetString() : "";
}

std::string picture(const Value& from, const char* name) {
    return Common::SpriteFactory::GenResName(text(from, name));
}

// Each axis stands for itself: {"x": 0.5} gives (0.5, 0), and a field that is missing or no object
// gives (0, 0).
Vec2 point(const Value& from, const char* name) {
    const auto found = from.FindMember(name);
    if (found == from.MemberEnd() || !found->value.IsObject()) return {};
    const auto number = [&](const char* axis) {
        const auto value = found->value.FindMember(axis);
        return value != found->value.MemberEnd() && value->value.IsNumber() ? value->value.GetFloat() : 0;
    };
    return {number("x"), number("y")};
}

// Null for a type other than these two, and for a button without "FileData". A missing
// "PressedFileData" is let through as an empty name.
Widget* makeWidget(const Value& description) {
    const std::string type = text(description, "Type");
    if (type == "ImageView") return ImageView::create(picture(description, "FileData"));
    if (type != "Button" || !description.HasMember("FileData")) return nullptr;
    return Button::create(picture(description, "FileData"), picture(description, "PressedFileData"));
}

void createConpoent(const Value& descriptions, Node& parent) {
    for (const Value& one : descriptions.GetArray()) {
        if (!one.IsObject() || !one.HasMember("Type")) return;
        Widget* widget = makeWidget(one);
        // Passed over together with its children, as there is nothing to hang them on.
        if (!widget) continue;
        widget->setName(text(one, "Name"));
        widget->setAnchor(point(one, "AnchorPoint"));
        parent.addChild(widget);
        widget->setNormalizedPosition(point(one, "PositionPercent"));
        const auto children = one.FindMember("Children");
        if (children != one.MemberEnd() && children->value.IsArray())
            createConpoent(children->value, *widget);
    }
}

}  // namespace

Sprite* ParseJson::readJson(const std::string& file) {
    const rapidjson::Document document = parseJson(Common::FileOperation::GetStringFromFile(file));
    // The checks run from left to right, and each later one needs those before it: looking up a
    // member is allowed only on an object.
    if (!document.IsObject() || !document.HasMember("Children") || !document["Children"].IsArray())
        return nullptr;
    Sprite* root = Sprite::create();
    createConpoent(document["Children"], *root);
    return root;
}
