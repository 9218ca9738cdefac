#include "game/core/amf_map.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/core/bytes.h"

using core::Amf;
using testing::ElementsAre;
using testing::Pair;

namespace {

Amf named(const std::map<std::string, Amf>& entries) { return entries; }

struct Quality {
    RECORD(Quality)
    FIELD(long, level)
    FIELD(std::string, title)
    FIELD(bool, hidden)
    FIELD(AmfMap<long>, skills)
};
Quality::Quality(const Amf& row) { core::readRecord(*this, row); }

}  // namespace

TEST(Tables, KeysAreWholeNumbersOf32Bits) {
    const Amf table = named({{"5", 5},
                             {"-3", -3},
                             {"+8", 8},
                             {"-2147483648", 1},
                             {"07", 2},
                             {"7", 1},
                             {"abc", 0},
                             {"", 0},
                             {" 7", 0},
                             {"7.0", 0},
                             {"+-9", 0},
                             {"2147483648", 0},
                             {"4294967296", 0}});
    EXPECT_THAT(AmfLongMap<long>(table),
                ElementsAre(Pair(-2147483648, 1), Pair(-3, -3), Pair(5, 5), Pair(7, 1), Pair(8, 8)));
    EXPECT_EQ(AmfMap<long>(table).size(), 13u);
}

TEST(Tables, ElementsGoByTheirPositions) {
    Amf table(std::vector<Amf>{"a", "b"});
    table["10"] = "left out";
    EXPECT_THAT(AmfLongMap<std::string>(table), ElementsAre(Pair(0, "a"), Pair(1, "b")));
    EXPECT_THAT(AmfMap<std::string>(table), ElementsAre(Pair("0", "a"), Pair("1", "b")));
}

TEST(Tables, RowsHaveDefaultsForWhatIsMissing) {
    const Amf row = named({{"level", 3.9}, {"hidden", "1"}, {"skills", named({{"STR", "12"}})}});
    const AmfLongMap<Quality> table(named({{"1", row}, {"2", Amf()}}));
    ASSERT_EQ(table.size(), 2u);
    EXPECT_EQ(table.at(1).level, 3);
    EXPECT_EQ(table.at(1).title, "");
    EXPECT_TRUE(table.at(1).hidden);
    EXPECT_THAT(table.at(1).skills, ElementsAre(Pair("STR", 12)));
    EXPECT_EQ(table.at(2).level, 0);
    EXPECT_FALSE(row.isset("title"));
}

TEST(Tables, ObjectsAreReadByTheirMembers) {
    const std::string data = bytes("0a 0b 01 03 '5 0a 0b 01 0b 'level 04 02 01 01");
    Amf object;
    ASSERT_EQ(object.decode(data.data(), data.size()), int(data.size()));
    EXPECT_EQ(AmfLongMap<Quality>(object).at(5).level, 2);
}

TEST(Tables, AnythingElseIsAnEmptyTable) {
    for (const Amf& value : {Amf(), Amf(5), Amf("text")}) EXPECT_TRUE(AmfMap<long>(value).empty());
}
