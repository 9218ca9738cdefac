/*
 * Describes how an Amf behaves as a loosely typed value in memory: how kinds convert into each
 * other, what reading and writing by name or index does to it, and how arrays merge, clear and
 * print. Reading with [] may change even a const value, while find() leaves it alone, and several
 * tests rest on that difference. Others make sure that references to entries survive later
 * insertions, removals and assignments from within the value itself.
 */
#include "game/core/amf.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "tests/core/bytes.h"

using core::Amf;
using testing::ElementsAre;

namespace {

std::vector<std::string> names(const Amf& value) {
    std::vector<std::string> result;
    for (const auto& [name, member] : value) result.push_back(name);
    return result;
}

}  // namespace

TEST(Amf, ConvertsLeniently) {
    // Text is true when its whole number isn't 0, so "true" and "0.5" are false although the real
    // 0.1 is true. Reals lose their fraction towards zero. A long is cut to 32 bits when stored,
    // so even its text is 2147483647, whereas the real -1e12 keeps its value and is cut when read
    // as a long. Dates and arrays give nothing in any of these conversions.
    struct {
        Amf value;
        bool truth;
        long number;
        double real;
        std::string text;
    } const cases[] = {
        {{}, false, 0, 0, ""},
        {false, false, 0, 0, "0"},
        {true, true, 1, 1, "1"},
        {-5, true, -5, -5, "-5"},
        {3.99, true, 3, 3.99, "3.9900"},
        {-3.99, true, -3, -3.99, "-3.9900"},
        {0.1, true, 0, 0.1, "0.1000"},
        {"true", false, 0, 0, "true"},
        {" 7", true, 7, 7, " 7"},
        {"12abc", true, 12, 12, "12abc"},
        {"0.5", false, 0, 0.5, "0.5"},
        {1'000'000LL, false, 0, 0, ""},
        {Amf::Type::Array, false, 0, 0, ""},
        // Numbers have 32 bits.
        {std::numeric_limits<long>::max(), true, 2147483647, 2147483647, "2147483647"},
        {-1e12, true, -2147483648, -1e12, "-1000000000000.0000"},
        {"4294967296", true, 2147483647, 4294967296, "4294967296"},
    };
    for (const auto& [value, truth, number, real, text] : cases) {
        SCOPED_TRACE(value.dump());
        EXPECT_EQ(bool(value), truth);
        EXPECT_EQ(long(value), number);
        EXPECT_EQ(double(value), real);
        EXPECT_EQ(std::string(value), text);
    }
    // Kept out of the table, because NaN is unequal to itself and the comparison of reals would
    // fail.
    EXPECT_EQ(long(Amf(std::nan(""))), 0);
    EXPECT_TRUE(bool(Amf(std::nan(""))));
}

TEST(Amf, OnlyALongLongReadsADate) {
    EXPECT_EQ((long long)Amf(1'367'931'600'123'456LL), 1'367'931'600'123'456LL);
    EXPECT_EQ((long long)Amf(5), 0);
}

TEST(Amf, ReadingByNameMakesAnArrayAndAddsTheEntry) {
    // The row is const, yet reading "title" adds an undefined entry. From then on isset() is true,
    // and the longer check is needed to tell that there is no content.
    const Amf row(std::map<std::string, Amf>{{"id", 5}});
    EXPECT_FALSE(row.isset("title"));
    EXPECT_EQ(std::string(row["title"]), "");
    EXPECT_TRUE(row.isset("title"));
    EXPECT_FALSE(row.issetOrMappedIsNotUndefOrNull("title"));

    const Amf number(5);
    EXPECT_TRUE(number["x"].isUndef());
    EXPECT_TRUE(number.isArray());
}

TEST(Amf, FindChangesNothing) {
    const Amf number(5), list(std::vector<Amf>{1, 2});
    EXPECT_EQ(number.find("x"), nullptr);
    // The elements of a list aren't found by their index as a name.
    EXPECT_EQ(list.find("0"), nullptr);
    EXPECT_EQ(long(number), 5);
    EXPECT_EQ(list.assocSize(), 0);
}

TEST(Amf, WhatIsWrittenOutsideAnArrayIsLost) {
    Amf list(std::vector<Amf>{1, 2, 3});
    for (int index : {3, -1}) {
        list[index] = 5;
        // Looks at another outside index after each write, so the 5 can't have stayed behind in
        // whatever such accesses return.
        EXPECT_TRUE(list[7].isUndef());
    }
    EXPECT_EQ(list.size(), 3);
    list[2] = 5;
    EXPECT_EQ(long(list[2]), 5);
}

// Windows hold on to a part of a message while they read more of it.
TEST(Amf, EntriesStayInTheirPlace) {
    Amf value;
    // This reference must hold through a hundred insertions and a removal, so entries may not be
    // moved when the array grows.
    const Amf& first = value["m"] = "first";
    for (int i = 0; i < 100; ++i) value[std::to_string(i)] = i;
    value.unset("50");
    EXPECT_EQ(std::string(first), "first");

    value["copy"] = value["m"];
    EXPECT_EQ(std::string(value["copy"]), "first");
    value["m"]["child"]["x"] = 7;
    // The source lies within the target. Its content must be taken over before the old entries are
    // destroyed, both here and in the move below.
    value = value["m"]["child"];
    EXPECT_EQ(value.dump(), "{\n    \"x\": 7\n}");
    value = std::move(value["x"]);
    EXPECT_EQ(long(value), 7);
}

// Entries that were decoded and such that came later lie apart, but nobody may notice.
TEST(Amf, DecodedAndLaterEntriesAreOne) {
    Amf value;
    const std::string data = bytes("09 01 03 'b 04 02 03 'd 04 04 03 'f 04 06 01");
    ASSERT_EQ(value.decode(data.data(), data.size()), int(data.size()));
    const Amf& kept = value["d"];

    // These names fall before, between and after the decoded b, d and f, so iteration has to merge
    // both groups in sorted order.
    value["a"] = value["c"] = value["g"] = 0;
    EXPECT_THAT(names(value), ElementsAre("a", "b", "c", "d", "f", "g"));
    value.unset("b");
    value.unset("f");
    value.unset("g");
    value.unset("none");
    EXPECT_THAT(names(value), ElementsAre("a", "c", "d"));
    EXPECT_EQ(value.assocSize(), 3);
    EXPECT_EQ(value.find("f"), nullptr);

    const Amf copy = value;
    // The removed name comes back as a new undefined entry in the value, and the copy doesn't gain
    // it.
    EXPECT_TRUE(value["f"].isUndef());
    EXPECT_THAT(names(value), ElementsAre("a", "c", "d", "f"));
    EXPECT_THAT(names(copy), ElementsAre("a", "c", "d"));
    EXPECT_EQ(long(kept), 4);
}

TEST(Amf, MergesWhatIsNew) {
    Amf ours, theirs;
    ours["a"] = 1;
    ours.add("x");
    theirs["a"] = 2;
    theirs["b"] = 3;
    theirs.add("y");
    // Existing names win, so "a" stays 1 and "b" is added, while elements are appended after those
    // already there.
    ours.merge(theirs);
    EXPECT_EQ(ours.dump(), "{\n    \"a\": 1,\n    \"b\": 3\n}{\n    0: \"x\",\n    1: \"y\"\n}");

    ours.merge("text");
    // Merging with itself doubles the two elements to four and then stops; the names stay at two.
    // The text merged before added nothing.
    ours.merge(ours);
    EXPECT_EQ(ours.size(), 4);
    EXPECT_EQ(ours.assocSize(), 2);
    Amf text("text");
    text.merge(theirs);
    EXPECT_EQ(text.dump(), theirs.dump());
}

TEST(Amf, ClearsAndCountsInItsKind) {
    Amf flag(true), number(9), list(std::vector<Amf>{1});
    // A flag keeps its value when cleared; a number becomes 0 and a list loses its elements.
    for (Amf* value : {&flag, &number, &list}) value->clear();
    EXPECT_TRUE(bool(flag));
    EXPECT_EQ(long(number), 0);
    EXPECT_TRUE(list.isArray() && list.empty());

    Amf real(2.5);
    // Counting on a real starts from 0 and makes it an integer: 0 + 1 = 1, then 1 - 3 = -2.
    real += 1;
    EXPECT_EQ(real.type(), Amf::Type::Integer);
    EXPECT_EQ(long(real -= 3), -2);

    Amf named;
    // Merely reading adds the entry. size() counts elements without names, but empty() takes the
    // named ones into account.
    named["a"];
    EXPECT_EQ(named.size(), 0);
    EXPECT_FALSE(named.empty());
}

TEST(Amf, DumpsEveryKind) {
    Amf value;
    value["a"] = 1;
    value["date"] = 1'500'000LL;
    value["deep"]["bytes"] = std::vector<char>(3);
    value["empty"].array();
    value.add("x");
    value.add(true);
    // Named entries come first and the elements follow in braces of their own. The date's
    // 1,500,000 microseconds appear as 1.500 seconds, and an empty array leaves nothing behind its
    // colon.
    EXPECT_EQ(value.dump(),
              "{\n"
              "    \"a\": 1,\n"
              "    \"date\": Date(1.500),\n"
              "    \"deep\": {\n"
              "        \"bytes\": ByteArray(3: 0)\n"
              "    },\n"
              "    \"empty\": \n"
              "}{\n"
              "    0: \"x\",\n"
              "    1: true\n"
              "}");
}
