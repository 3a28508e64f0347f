/*
 * Builds a tree of layout nodes from a flat table of rows. layoutTree makes a node for each row,
 * fills it and hangs it under the parent found by name among the earlier rows. So a parent's row
 * has to stand before those of its children.
 */
#include "common/Layout.h"

#include <map>

#include "common/ResourceCache.h"

namespace Common {

std::shared_ptr<s_LayoutInfo> s_LayoutInfo::Create(const std::string& nodeName,
                                                   const std::string& groupName) {
    auto node = std::make_shared<s_LayoutInfo>();
    node->node_name = nodeName;
    node->group_name = groupName;
    return node;
}

void s_LayoutInfo::add_node_child(std::shared_ptr<s_LayoutInfo> child) {
    node_child.push_back(std::move(child));
}

std::shared_ptr<s_LayoutInfo> layoutTree(const std::string& group, std::span<const LayoutRow> rows,
                                         const std::string& prefix) {
    std::map<std::string, std::shared_ptr<s_LayoutInfo>> nodes;
    std::shared_ptr<s_LayoutInfo> root;
    for (const LayoutRow& row : rows) {
        auto node = s_LayoutInfo::Create(prefix + row.node, group);
        node->node_type = row.type;
        node->layout_type = row.layout;
        node->welt_type = row.welt;
        node->pos = row.pos;
        node->anchor = row.anchor;
        node->scale = row.scale;
        node->zorder = row.z;
        node->res_type = row.res;
        node->size = row.size;
        node->rotation = row.rotation;
        node->visible = row.visible;
        node->flip_x = row.flipX;
        // With the prefix "shop_" a button "close" without a callback gets "shop_close_btn_Event";
        // other types keep theirs unset.
        if (row.callback)
            node->callback_name = prefix + row.callback;
        else if (row.type == UI_BUTTON)
            node->callback_name = node->node_name + "_btn_Event";
        for (const char* param : row.params) {
            // The first null ends the list; a param behind a gap would not be taken.
            if (!param) break;
            node->params[node->param_count++] =
                SpriteFactory::isSingle(param) ? SpriteFactory::GenResName(param) : param;
        }
        // The first row is the root. A later row whose parent isn't found is not attached to the
        // tree.
        if (!root) root = node;
        const auto parent = nodes.find(row.parent ? row.parent : "");
        if (parent != nodes.end()) parent->second->add_node_child(node);
        // The key has no prefix, as rows name their parents without it. A repeated name takes over
        // the children that follow. Entered after the search, a row can't find itself as parent.
        nodes[row.node] = node;
    }
    // Null when there are no rows.
    return root;
}

}  // namespace Common
