/*
 * Reads XML through pugixml and hands out light node handles. parseXml() loads a document and
 * finds the root; child() and children() pass the shared document on, so a handle stays valid
 * after the root is gone.
 */
#include "engine/xml.h"

#include <pugixml.hpp>

namespace engine {

std::string XmlNode::name() const { return pugi::xml_node(node).name(); }

std::string XmlNode::text() const {
    std::string result;
    // Only direct children count: for <a>x<b>y</b>z</a> the result is "xz".
    for (const auto& part : pugi::xml_node(node)) {
        if (part.type() == pugi::node_pcdata || part.type() == pugi::node_cdata) result += part.value();
    }
    return result;
}

std::optional<std::string> XmlNode::attribute(const char* name) const {
    const auto attribute = pugi::xml_node(node).attribute(name);
    // A missing attribute gives no value, one that is present but empty gives "".
    if (!attribute) return {};
    return attribute.value();
}

XmlNode XmlNode::child(const char* name) const {
    return {document, pugi::xml_node(node).child(name).internal_object()};
}

std::vector<XmlNode> XmlNode::children() const {
    std::vector<XmlNode> result;
    for (const auto& child : pugi::xml_node(node)) {
        if (child.type() == pugi::node_element) result.push_back({document, child.internal_object()});
    }
    return result;
}

XmlNode parseXml(const void* bytes, size_t size, const char* rootTag) {
    // A text of nothing but blanks is a text too.
    constexpr unsigned options = pugi::parse_default | pugi::parse_ws_pcdata_single;
    auto document = std::make_shared<pugi::xml_document>();
    // load_buffer() copies the bytes, so the caller may free them afterwards.
    if (!document->load_buffer(bytes, size, options)) return {};
    const auto isRoot = [rootTag](const pugi::xml_node& node) {
        return node.type() == pugi::node_element && std::string_view(node.name()) == rootTag;
    };
    const auto root = document->find_node(isRoot);
    if (!root) return {};
    // root holds its own pointer into the document and stays usable after the move.
    return {std::move(document), root.internal_object()};
}

}  // namespace engine
