/*
 * Parses small documents and checks that order, blanks, entities and CDATA come through in the
 * nodes, and that bad input or a missing element gives an empty node instead of an error.
 */
#include "engine/xml.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {
XmlNode parse(const std::string& text, const char* root) { return parseXml(text.data(), text.size(), root); }
}  // namespace

TEST(Xml, ReadsElementsInOrder) {
    const XmlNode dict = parse(R"(<?xml version="1.0"?><!DOCTYPE plist SYSTEM "x.dtd">
        <plist version="1.0"><!-- a note --><dict>
            <key>a &lt;b&gt;</key><string> x
y </string><key/><string> </string><data n=""><![CDATA[<raw>]]> text</data>
        </dict></plist>)",
                               "plist")
                             .child("dict");
    // Only the nodes hold the document now.
    std::string all;
    for (const auto& child : dict.children()) all += child.name() + "[" + child.text() + "]";
    EXPECT_EQ(all, "key[a <b>]string[ x\ny ]key[]string[ ]data[<raw> text]");
    EXPECT_EQ(dict.child("data").attribute("n"), "");
    EXPECT_EQ(dict.child("data").attribute("m"), std::nullopt);
}

TEST(Xml, WhatIsMissingIsEmpty) {
    EXPECT_TRUE(parse("<a><b/></a>", "b"));
    // Covers empty text, text without XML, an unclosed tag and a document without the root asked
    // for. A lookup on the empty node yields another empty node, so calls can be chained
    // unchecked.
    for (const char* text : {"", "no XML", "<a><b></a>", "<a/>"}) {
        const XmlNode none = parse(text, "b");
        EXPECT_FALSE(none) << text;
        EXPECT_EQ(none.name() + none.text() + none.child("c").text(), "");
        EXPECT_TRUE(none.children().empty());
    }
}
