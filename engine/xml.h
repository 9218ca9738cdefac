#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace pugi {
class xml_document;
struct xml_node_struct;
}  // namespace pugi

namespace engine {

/// An element of a parsed document, which it keeps alive. An empty node answers with empty values.
class XmlNode {
public:
    XmlNode() = default;
    explicit operator bool() const { return node != nullptr; }

    std::string name() const;
    std::string text() const;
    std::optional<std::string> attribute(const char* name) const;
    XmlNode child(const char* name) const;
    std::vector<XmlNode> children() const;

private:
    friend XmlNode parseXml(const void*, size_t, const char*);
    XmlNode(std::shared_ptr<pugi::xml_document> document, pugi::xml_node_struct* node)
        : document(std::move(document)), node(node) {}

    std::shared_ptr<pugi::xml_document> document;
    pugi::xml_node_struct* node = nullptr;
};

/// The first element with that name, at any depth; an empty node when there is none or the text is no XML.
XmlNode parseXml(const void* bytes, size_t size, const char* rootTag);

}  // namespace engine
