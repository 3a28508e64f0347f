/*
 * Turns a window's layout file into a tree of nodes, and such a tree back into a file. Both ways
 * pass through a FlatBuffers buffer: loading takes it from the file as it is, or parses text
 * against the schema, then verifies it and copies it out node by node; saving builds it from the
 * tree and writes it raw or printed as text. One switch serves both directions, so a file has to
 * be read in the form in which it was written.
 */
#include "common/LayoutConfigManager.h"

#include <flatbuffers/idl.h>

#include "Layout_generated.h"
#include "common/FileOperation.h"
#include "common/Logger.h"
#include "engine/Application.h"
#include "engine/Files.h"

namespace Common {

namespace {

constexpr char kFolder[] = "UICfg/";
constexpr char kEnding[] = ".ui";

bool rawForm = false;

// A string field that the file leaves out comes as null and turns into "", not into the "NULL"
// with which a new node starts.
std::string text(const flatbuffers::String* value) { return value ? value->str() : ""; }

// Copies every value, so the tree no longer needs the buffer afterwards. The buffer must have been
// verified before, because the accessors follow its offsets unchecked.
std::shared_ptr<s_LayoutInfo> treeOf(const FBLayoutInfo& table) {
    auto node = s_LayoutInfo::Create(text(table.node_name()), text(table.group_name()));
    node->node_type = table.node_type();
    node->welt_type = table.welt_type();
    node->pos = {table.pos_x(), table.pos_y()};
    node->rotation = table.rotation();
    node->size = {table.size_width(), table.size_height()};
    node->layout_type = table.layout_type();
    node->zorder = table.zorder();
    node->scale = table.scale();
    node->anchor = {table.anchor_x(), table.anchor_y()};
    node->auto_reg = table.auto_reg() != 0;
    node->editable = table.editable() != 0;
    node->layout_value = table.layout_value();
    node->content_strategy = table.content_strategy();
    node->content_size = {table.content_width(), table.content_height()};
    node->flip_x = table.flip_x();
    node->flip_y = table.flip_y();
    node->visible = table.visible();
    node->param_count = table.param_count();
    node->params = {text(table.param1()), text(table.param2()), text(table.param3()), text(table.param4()),
                    text(table.param5())};
    node->callback_name = text(table.callback_name());
    node->res_type = table.res_type();
    if (table.node_child()) {
        for (const auto* child : *table.node_child())
            node->add_node_child(treeOf(*child));
    }
    return node;
}

flatbuffers::Offset<FBLayoutInfo> tableOf(flatbuffers::FlatBufferBuilder& builder, const s_LayoutInfo& node) {
    // FlatBuffers can't build one table inside another, so the children are finished first and the
    // parent refers to their offsets.
    std::vector<flatbuffers::Offset<FBLayoutInfo>> children;
    for (const auto& child : node.node_child)
        children.push_back(tableOf(builder, *child));
    const auto& p = node.params;
    // The arguments go by position, in the order in which the schema declares its fields; two
    // swapped neighbours of the same type would still compile.
    return CreateFBLayoutInfoDirect(
        builder, node.node_name.c_str(), node.group_name.c_str(), node.node_name.c_str(), node.node_type,
        node.welt_type, node.pos.x, node.pos.y, node.rotation, node.size.width, node.size.height,
        node.layout_type, node.layout_value, node.content_strategy, node.content_size.width,
        node.content_size.height, node.zorder, node.scale, node.anchor.x, node.anchor.y, node.auto_reg,
        node.editable, node.flip_x, node.flip_y, node.visible, node.param_count, p[0].c_str(), p[1].c_str(),
        p[2].c_str(), p[3].c_str(), p[4].c_str(), node.callback_name.c_str(), node.res_type, &children);
}

// Has to succeed before a layout is parsed or printed: the parser learns the fields and the root
// type from the schema.
bool parseSchema(flatbuffers::Parser& parser) {
    return parser.Parse(FileOperation::GetStringFromFile("Layout.fbs").c_str());
}

// Since version 23 the library's own function has another name and answers with what went wrong.
bool print(const flatbuffers::Parser& parser, const void* table, std::string& text) {
#if FLATBUFFERS_VERSION_MAJOR < 23
    return flatbuffers::GenerateText(parser, table, &text);
#else
    // Null means no error here, so the negation gives true for success, as in the branch above.
    return !flatbuffers::GenText(parser, table, &text);
#endif
}

}  // namespace

std::shared_ptr<s_LayoutInfo> LayoutConfigManager::loadLayoutConfig(const std::string& name) {
    const auto& files = engine::FileUtils::instance();
    const std::string file = kFolder + name + kEnding;
    std::optional<std::string> content;
    // The first path that exists decides. For "Shop" the order is "Shop" itself, UICfg/Shop.ui in
    // the player's folder, then UICfg/Shop.ui among the resources. If that file can't be read, the
    // search still ends there, with a message box.
    for (const std::string& path : {name, FileOperation::getPathInWRDir(file), file}) {
        if (!files.exists(path)) continue;
        content = files.read(path);
        if (!content) engine::messageBox("读取配置失败", "通知");
        break;
    }
    if (!content) {
        Logger::log_info("Common::LayoutConfigManager::loadLayoutConfig:load config failed! %s",
                         name.c_str());
        return nullptr;
    }
    flatbuffers::Parser parser;
    const auto* bytes = reinterpret_cast<const uint8_t*>(content->data());
    size_t length = content->size();
    if (!rawForm) {
        // A file may hold nothing but definitions.
        if (!parseSchema(parser) || !parser.Parse(content->c_str()) || parser.builder_.GetSize() == 0) {
            Logger::log_error("LayoutConfigManager::loadLayoutConfig: %s: %s", name.c_str(),
                              parser.error_.c_str());
            return nullptr;
        }
        // The parser's builder owns these bytes, so the parser must live until treeOf has copied
        // them.
        bytes = parser.builder_.GetBufferPointer();
        length = parser.builder_.GetSize();
    }
    flatbuffers::Verifier verifier(bytes, length);
    if (!VerifyFBLayoutInfoBuffer(verifier)) {
        Logger::log_error("LayoutConfigManager::loadLayoutConfig: %s is damaged", name.c_str());
        return nullptr;
    }
    Logger::log_info("Common::LayoutConfigManager::loadLayoutConfig:load config sucess! %s", name.c_str());
    return treeOf(*GetFBLayoutInfo(bytes));
}

bool LayoutConfigManager::saveLayoutConfig(const std::string& name, const s_LayoutInfo& root) {
    flatbuffers::FlatBufferBuilder builder;
    FinishFBLayoutInfoBuffer(builder, tableOf(builder, root));
    // The length is passed along because the raw bytes may contain zeros.
    std::string content(reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize());
    bool good = isPlainName(name);
    if (!rawForm) {
        flatbuffers::Parser parser;
        std::string printed;
        good = good && parseSchema(parser) && print(parser, content.data(), printed);
        content = printed;
    }
    const auto& files = engine::FileUtils::instance();
    // A refused name or a failed print has already made good false, which skips the writing; an
    // existing file is then left as it was.
    good = good && files.write(FileOperation::getPathInWRDir(kFolder + name + kEnding), content);
    engine::messageBox(good ? "保存配置完成" : "保存配置失败", good ? "通知" : "错误");
    Logger::log_info(good ? "Common::LayoutConfigManager::saveLayoutConfig:save config sucess!"
                          : "Common::LayoutConfigManager::saveLayoutConfig: config failed!");
    return good;
}

void LayoutConfigManager::setConfigBinaryState(bool raw) { rawForm = raw; }

}  // namespace Common
