#include "common/spare/Orders.h"

#include <algorithm>

namespace Common {

s_Order produceUI(UI_WIDGET_TYPE type, const std::vector<std::string>& params, const std::string& name,
                  const std::function<void(engine::Widget&)>& setter) {
    static int next = 0;
    s_LayoutInfo node;
    node.node_name = name;
    node.node_type = type;
    node.res_type = RES_FILE;
    node.auto_reg = false;
    node.param_count = static_cast<int>(std::min(params.size(), node.params.size()));
    std::copy_n(params.begin(), node.param_count, node.params.begin());
    engine::Widget* widget = produceUI(node, nullptr, nullptr);
    if (widget && setter) setter(*widget);
    return {next++, name, widget};
}

}  // namespace Common
