/*
 * Builds widgets from a layout tree, from the root down. For each node produceUI() lets
 * createWidget() choose the class and hand over the parameters, compares their number with fits(),
 * sets the size, builds the children and then applies position, scale and the rest. Touches are
 * passed on to CallbackManger by name, and nodes marked for it are registered with UIManger under
 * the owner, so a window can find its widgets and later withdraw them together.
 */
#include "common/UIFactory.h"

#include <algorithm>

#include "common/CommonHelper.h"
#include "common/Logger.h"
#include "common/UIManger.h"

namespace Common {

using namespace engine;

namespace {

PictureSource sourceOf(const s_LayoutInfo& node) {
    return node.res_type == RES_FRAME ? PictureSource::Frame : PictureSource::File;
}

float number(const std::string& text) { return CommonHelper::String2Float(text); }

Widget* createButton(const s_LayoutInfo& node) {
    Button* button = Button::create();
    const auto& p = node.params;
    const bool single = node.param_count == 1;
    if (single) button->setPictures(p[0], p[0], p[0], sourceOf(node));
    if (node.param_count == 3) button->setPictures(p[0], p[1], p[2], sourceOf(node));
    // With one picture all three states look the same, so only such a button gets a zoom; with
    // three pictures the states differ by themselves.
    button->setZoom(single ? 0.1f : 0);
    return button;
}

Widget* createCheckBox(const s_LayoutInfo& node) {
    CheckBox* box = CheckBox::create();
    const auto& p = node.params;
    // A single picture fills all five places, as the box expects a full set.
    if (node.param_count == 1) box->setPictures({p[0], p[0], p[0], p[0], p[0]}, sourceOf(node));
    if (node.param_count == 5) box->setPictures({p.begin(), p.end()}, sourceOf(node));
    return box;
}

Widget* createBar(const s_LayoutInfo& node) {
    LoadingBar* bar = LoadingBar::create();
    const auto& p = node.params;
    if (node.param_count < 2) return bar;
    bar->setPicture(p[0], sourceOf(node));
    bar->setPercent(number(p[1]));
    // The third parameter is optional. The comparison yields 0 or 1, so "1" selects the second
    // direction and any other number the first.
    if (node.param_count == 3) bar->setDirection(static_cast<LoadingBar::Direction>(number(p[2]) == 1));
    return bar;
}

Widget* createSlider(const s_LayoutInfo& node) {
    Slider* slider = Slider::create();
    const auto& p = node.params;
    if (node.param_count != 5) return slider;
    slider->setPictures(p[0], p[1], p[2], p[3], sourceOf(node));
    slider->setPercent(number(p[4]));
    return slider;
}

Widget* createAtlasText(const s_LayoutInfo& node) {
    AtlasText* text = AtlasText::create();
    const auto& p = node.params;
    if (node.param_count != 5) return text;
    // Only the first character of the last parameter is used, and '0' stands in when it is empty.
    text->setFont(p[1], {number(p[2]), number(p[3])}, p[4].empty() ? '0' : p[4][0]);
    text->setText(p[0]);
    return text;
}

Widget* createWidget(const s_LayoutInfo& node) {
    const auto& p = node.params;
    switch (node.node_type) {
        case UI_WIDGET:
            return Widget::create();
        case UI_LAYOUT:
            return Panel::create();
        case UI_BUTTON:
            return createButton(node);
        case UI_CHECK_BOX:
            return createCheckBox(node);
        case UI_IMAGE:
            return node.param_count > 0 ? ImageView::create(p[0], sourceOf(node)) : ImageView::create();
        case UI_TEXT:
            return Text::create(p[0], p[1], number(p[2]));
        case UI_ATLAS_TEXT:
            return createAtlasText(node);
        case UI_LOADING_BAR:
            return createBar(node);
        case UI_SCROLL_VIEW:
            return ScrollView::create();
        case UI_LIST_VIEW:
            return ListView::create();
        case UI_SLIDER:
            return createSlider(node);
        case UI_TEXT_FIELD:
            return TextField::create(p[0], p[1], number(p[2]));
        case UI_BITMAP_TEXT:
            return BitmapText::create(p[0], p[1]);
        case UI_PAGE_VIEW:
            return PageView::create();
        case UI_RICH_TEXT:
            return RichText::create();
        case UI_HBOX:
            return HBox::create();
        default:
            return nullptr;
    }
}

// How many parameters a kind can take: 0 means none.
bool fits(const s_LayoutInfo& node) {
    switch (node.node_type) {
        case UI_BUTTON:
            return node.param_count == 1 || node.param_count == 3;
        case UI_CHECK_BOX:
            return node.param_count == 1 || node.param_count == 5;
        case UI_IMAGE:
            return node.param_count <= 1;
        case UI_TEXT:
        case UI_TEXT_FIELD:
            return node.param_count == 3;
        case UI_LOADING_BAR:
            return node.param_count == 2 || node.param_count == 3;
        case UI_BITMAP_TEXT:
            return node.param_count == 2;
        case UI_ATLAS_TEXT:
        case UI_SLIDER:
            return node.param_count == 5;
        default:
            return node.param_count == 0;
    }
}

// Places a widget relative to one side of its parent. Without a parent there is nothing to measure
// from, and the widget keeps its position and anchor; this holds for a root built by
// UIWindow::buildLayout().
void attachToEdge(Widget& widget, const Widget* parent, int edge, Vec2 offset) {
    if (!parent) return;
    const Size size = parent->size();
    // Keeps a coordinate from falling below 0; it sets no upper limit.
    const auto inside = [](float value) { return std::max(value, 0.0f); };
    switch (edge) {
        case WELT_LEFT:
            widget.setAnchor({0, 0.5f});
            widget.setPosition(offset.x, size.height / 2 + offset.y);
            break;
        case WELT_RIGHT:
            widget.setAnchor({1, 0.5f});
            // The offset counts inwards from the right side: in a parent 640 wide, 20 gives x =
            // 620, where the widget's own right side lies. An offset of 700 would give -60 and is
            // held at 0.
            widget.setPosition(inside(size.width - offset.x), size.height / 2 + offset.y);
            break;
        case WELT_TOP:
            widget.setAnchor({0.5f, 0.5f});
            widget.setPosition(offset.x, inside(size.height - offset.y));
            break;
        case WELT_BOTTOM:
            widget.setAnchor({0.5f, 0});
            // Here x counts from the middle: with a width of 640, an offset of 50 gives 370 and
            // one of -400 ends at 0.
            widget.setPosition(inside(size.width / 2 + offset.x), inside(offset.y));
            break;
        default:
            break;
    }
}

void place(Widget& widget, const s_LayoutInfo& node, const Widget* parent) {
    // The edge decides the anchor, so the node's own anchor is ignored in this case.
    if (node.layout_type == LAYOUT_EDGE) return attachToEdge(widget, parent, node.welt_type, node.pos);
    if (node.layout_type == LAYOUT_NONE) return;
    widget.setAnchor(node.anchor);
    if (node.layout_type == LAYOUT_ABSOLUTE) widget.setPosition(node.pos);
    // The position is a fraction of the parent here, not a distance: 0.5 and 0.5 would be its
    // middle, which is what the centred layout sets without looking at the node's position.
    if (node.layout_type == LAYOUT_FRACTION) widget.setNormalizedPosition(node.pos);
    if (node.layout_type == LAYOUT_CENTER) widget.setNormalizedPosition({0.5f, 0.5f});
}

}  // namespace

Widget* produceUI(const s_LayoutInfo& node, Widget* parent, const void* owner) {
    Widget* widget = createWidget(node);
    if (!widget) return nullptr;
    // A wrong number of parameters is only logged. The widget stays in the tree, for example a
    // button with two parameters, which has no pictures.
    if (!fits(node))
        Logger::log_error("UIFactory::_manufactureProduct:pick order error! %s", node.node_name.c_str());

    // A node without a real size leaves the widget the size it has. This must come before the
    // children, because those attached to an edge read the size of their parent while they are
    // built.
    if (node.size.width > 0.01f || node.size.height > 0.01f) widget->setSize(node.size);
    for (const auto& child : node.node_child)
        widget->addChild(produceUI(*child, widget, owner));
    widget->setZOrder(node.zorder);
    widget->setName(node.node_name);
    widget->setFlipX(node.flip_x);
    widget->setFlipY(node.flip_y);
    widget->setVisible(node.visible);
    place(*widget, node, parent);
    // Bitmap texts are shown at half the scale of the layout: 1 becomes 0.5.
    widget->setScale(node.node_type == UI_BITMAP_TEXT ? node.scale / 2 : node.scale);
    widget->setRotation(node.rotation);
    // The word "NULL" in a layout means no callback, just as an empty name does.
    if (!node.callback_name.empty() && node.callback_name != "NULL") {
        widget->setTouchable(true);
        // The name is copied, so the widget doesn't depend on the tree. It is looked up at each
        // touch, so the window may bind its callback after building.
        widget->onTouch([name = node.callback_name](Widget* sender, TouchEventType type) {
            CallbackManger::getInstance()->onBtnUniCallback(sender, type, name);
        });
    }
    // Children have registered before their parent gets here, so of two equal names in one branch
    // the inner widget keeps it. A refused widget still stands on the stage but can't be found by
    // name.
    if (node.auto_reg) UIManger::getInstance()->regWidget(widget, node.node_name, owner);
    return widget;
}

}  // namespace Common
