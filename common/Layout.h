#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/Geometry.h"

// How a window describes its widgets: a tree of nodes, read from a layout file or made from a table in the
// code.
namespace Common {

enum UI_WIDGET_TYPE {
    UI_WIDGET = 1,
    UI_LAYOUT = 2,
    UI_BUTTON = 3,       // 1 picture (zooms when pressed) or 3
    UI_CHECK_BOX = 4,    // 1 or 5 pictures
    UI_IMAGE = 5,        // picture
    UI_TEXT = 6,         // text, font, size
    UI_ATLAS_TEXT = 7,   // text, picture, cell width, cell height, first character
    UI_LOADING_BAR = 8,  // picture, per cent[, direction]
    UI_SCROLL_VIEW = 9,
    UI_LIST_VIEW = 10,
    UI_SLIDER = 11,       // bar, ball, pressed, disabled, per cent
    UI_TEXT_FIELD = 12,   // placeholder, font, size
    UI_BITMAP_TEXT = 13,  // text, font file; shown at half its scale
    UI_PAGE_VIEW = 14,
    UI_RICH_TEXT = 16,
    UI_HBOX = 20,
};

enum LAYOUT_TYPE {
    LAYOUT_NONE = 0,
    LAYOUT_ABSOLUTE = 1,
    LAYOUT_EDGE = 2,
    LAYOUT_FRACTION = 3,
    LAYOUT_CENTER = 4
};
enum WELT_TYPE { WELT_NONE = 0, WELT_LEFT = 1, WELT_RIGHT = 2, WELT_TOP = 3, WELT_BOTTOM = 4 };
enum RESOURCE_TYPE { RES_DEFAULT = 0, RES_FILE = 1, RES_FRAME = 2 };

// One node of a window's layout.
struct s_LayoutInfo {
    static std::shared_ptr<s_LayoutInfo> Create(const std::string& nodeName, const std::string& groupName);
    void add_node_child(std::shared_ptr<s_LayoutInfo> child);

    std::string group_name = "NULL";  // the window's name
    std::string node_name = "NULL";
    int node_type = 0;
    int welt_type = WELT_NONE;
    engine::Vec2 pos;
    float rotation = 0;
    engine::Size size;
    int layout_type = LAYOUT_NONE;
    int zorder = 0;
    float scale = 1;
    bool flip_x = false;
    bool flip_y = false;
    bool visible = true;
    engine::Vec2 anchor{0.5f, 0.5f};
    bool auto_reg = true;  // can be found by its name
    bool editable = true;  // the layout editor may move it
    // Files hold them; nothing reads them.
    float layout_value = 0;
    int content_strategy = 0;
    engine::Size content_size;
    int param_count = 0;
    std::array<std::string, 5> params;
    std::string callback_name = "NULL";
    int res_type = RES_DEFAULT;
    std::vector<std::shared_ptr<s_LayoutInfo>> node_child;
};

// One row of a window's table. Name only the fields that differ:
//   constexpr LayoutRow kRows[] = {
//       {.node = "ShopBG", .type = UI_IMAGE, .layout = LAYOUT_CENTER, .params = {"single/shop_bg.png"}},
//       {.node = "ShopClose", .parent = "ShopBG", .type = UI_BUTTON, .layout = LAYOUT_FRACTION, .pos =
//       {0.95f, 0.9f},
//        .params = {"game_btn_close1_up.png", "game_btn_close1_down.png", "game_btn_close1_up.png"},
//        .res = RES_FRAME}};
// Picture files ("single/…") are mapped to their stored names.
struct LayoutRow {
    const char* node;
    const char* parent = nullptr;  // an earlier row; the first row is the root
    UI_WIDGET_TYPE type = UI_WIDGET;
    LAYOUT_TYPE layout = LAYOUT_ABSOLUTE;
    WELT_TYPE welt = WELT_NONE;
    engine::Vec2 pos = {};
    engine::Vec2 anchor = {0.5f, 0.5f};
    float scale = 1;
    int z = 0;
    std::array<const char*, 5> params = {};
    RESOURCE_TYPE res = RES_FILE;
    const char* callback = nullptr;  // left out: a button's is its name + "_btn_Event"
    engine::Size size = {};
    float rotation = 0;
    bool visible = true;
    bool flipX = false;
};

// The tree of a table. `prefix` goes before every node and callback name, for windows that can be open twice.
std::shared_ptr<s_LayoutInfo> layoutTree(const std::string& group, std::span<const LayoutRow> rows,
                                         const std::string& prefix = {});

}  // namespace Common
