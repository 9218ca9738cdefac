/*
 * Pins the binary form of Amf values from both sides: encoding is compared byte for byte with
 * hand-written data, and decoding with dumps, re-encoded bytes or a plain refusal. The helpers at
 * the top flatten the encoder's Strap into a string and count a decode as successful when it
 * consumes the whole input. Later cases feed in damaged or oversized data, then carry values
 * through files and through a separate Python codec. The last test covers the chunked Strap by
 * itself.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/log.h"
#include "game/core/amf.h"
#include "game/core/strap.h"
#include "paths.h"
#include "tests/core/bytes.h"

using core::Amf;

namespace {

// The encoder's return value must agree with what the strap holds, since that number sizes the
// flat buffer which output() then fills across the chunks.
std::string encoded(const Amf& value) {
    core::Strap strap;
    const int size = value.encode(strap);
    EXPECT_EQ(size, strap.size());
    std::string data(size, '\0');
    strap.output(data.data());
    return data;
}

/// Whether the data is one value and no more.
bool decode(Amf& value, const std::string& data) {
    // The count returned must equal the length, so both a fault and bytes left over give false.
    // The value may still have been filled in part.
    return value.decode(data.data(), data.size()) == static_cast<int>(data.size());
}

std::string decoded(const std::string& data) {
    Amf value;
    return decode(value, data) ? value.dump() : "none";
}

// Taking a vector makes a braced list an array of elements: list({5}) is an array holding 5, where
// Amf(5) would be the number.
Amf list(std::vector<Amf> elements) { return elements; }

}  // namespace

TEST(Amf3, WritesAndReadsEachKind) {
    // An empty name ends the list of names in AMF3, so the entry under "" can't be written and is
    // missing from the bytes expected below. The names go first, in sorted order, then the two
    // elements. The text "b" is written as 06 02, a reference to string 1, because the name "a"
    // took 0 and empty strings take no number.
    Amf named = list({true, Amf::Type::Null});
    named["b"] = "b";
    named["a"] = "";
    named[""] = "lost";
    // Integers have 29 bits with sign, so 0x0fffffff still fits and 0x10000000 becomes a real.
    // They are written seven bits a byte, high bits first: 0x80 is 1 << 7 and gives 81 00. A
    // fourth byte carries eight bits, which is why 0x200000 gives 80 c0 80 00. Lengths are shifted
    // left by one with the low bit set, so two bytes give 05. Dates are held in microseconds but
    // written in milliseconds: 1000 becomes the real 1.0.
    const std::pair<Amf, const char*> cases[] = {
        {{}, "00"},
        {0x0fffffff, "04 bf ff ff ff"},
        {-1, "04 ff ff ff ff"},
        {-0x10000000, "04 c0 80 80 00"},
        {0x10000000, "05 41 b0 00 00 00 00 00 00"},
        {0.5, "05 3f e0 00 00 00 00 00 00"},
        {0x7f, "04 7f"},
        {0x80, "04 81 00"},
        {0x4000, "04 81 80 00"},
        {0x200000, "04 80 c0 80 00"},
        {1000LL, "08 01 3f f0 00 00 00 00 00 00"},
        {std::vector<char>{'a', 'b'}, "0c 05 'ab"},
        {list({"Меч", "", "Меч"}), "09 07 01 06 0d 'Меч 06 01 06 00"},
        {named, "09 05 03 'a 06 01 03 'b 06 02 01 03 01"},
    };
    for (const auto& [value, data] : cases) {
        SCOPED_TRACE(data);
        EXPECT_EQ(encoded(value), bytes(data));
        Amf back;
        EXPECT_TRUE(decode(back, bytes(data)));
        EXPECT_EQ(encoded(back), bytes(data));
    }
}

// Rows share their list of names, and the encoder writes the names of such a list by reference from the
// second row on; here the second row lies within the first.
TEST(Amf3, WritesRowsWithinRowsOfTheSameNames) {
    // The loop wraps the row in a new one each time, so the outermost ends with id 2 and holds the
    // rows 1 and 0, all with the names child, id and title.
    Amf row;
    for (int i = 0; i < 3; ++i) {
        Amf outer;
        outer["child"] = row;
        outer["id"] = i;
        outer["title"] = "title " + std::to_string(i);
        row = outer;
    }
    Amf back;
    ASSERT_TRUE(decode(back, encoded(row)));
    EXPECT_EQ(back.dump(), row.dump());
    EXPECT_EQ(encoded(back), encoded(row));
}

TEST(Amf3, ReadsReferencesAsCopies) {
    const std::string three = " 09 03 01 04 05 08 01 3f f0 00 00 00 00 00 00 0c 03 'x ";
    const Amf array = list({5}), date = 1000LL, byteArray = std::vector<char>(1);
    // Arrays, dates and byte arrays share one numbering, in order of appearance. The outer array
    // is 0, so the three values in it are 1, 2 and 3, and their references are written doubled as
    // 02, 04 and 06.
    EXPECT_EQ(decoded(bytes("09 0d 01" + three + "09 02 08 04 0c 06")),
              list({array, date, byteArray, array, date, byteArray}).dump());

    // Of two entries with one name the last counts, but a reference may still mean the first.
    EXPECT_EQ(decoded(bytes("09 03 03 'a 09 03 01 04 05 03 'a 01 01 09 02")),
              "{\n    \"a\": null\n}" + list({array}).dump());
}

TEST(Amf3, ReadsObjectsByTheirMembers) {
    Amf value;
    // The 1b is binary 11011: an object written in full, with its traits in full, open to further
    // members, and 27 >> 4 = 1 fixed member. "Hp" is the class name and isn't kept as a member;
    // "id" is the fixed member, and "xy" follows as a free one until the empty name.
    ASSERT_TRUE(decode(value, bytes("0a 1b 05 'Hp 05 'id 04 07 05 'xy 06 03 'z 01")));
    EXPECT_EQ(value.size(), 2);
    EXPECT_EQ(long(*value.find("id")), 7);
    EXPECT_EQ(std::string(*value.find("xy")), "z");
    // An object isn't an array: isset() denies the member that find() sees, and the encoder writes
    // the whole object as undefined.
    EXPECT_FALSE(value.isset("id"));
    EXPECT_EQ(encoded(value), bytes("00"));

    std::string log;
    engine::setLogSink([&](int, const std::string&, const std::string& text) { log += text + "\n"; });
    // Each unsupported form is logged and read as undefined, and reading goes on with the next
    // element.
    EXPECT_EQ(decoded(bytes("09 07 01 0a 02 0a 01 0a 07")), list({{}, {}, {}}).dump());
    // The sink refers to the local log, so it has to be taken out before this test returns.
    engine::setLogSink(nullptr);
    EXPECT_EQ(log, "NO SUPPORT U29O_ref\nNO SUPPORT U29O_traits_ref\nNO SUPPORT U29O_traits_ext\n");
}

TEST(Amf3, RefusesWhatIsNoValue) {
    for (const char* data : {
             "",                      // nothing
             "05",                    // cut short
             "04 80",                 //
             "06 07 'xy",             //
             "07 01",                 // XML
             "0d",                    // no marker
             "06 00",                 // a reference to nothing
             "09 02",                 //
             "09 05 01 0c 01 08 02",  // to another kind
             "09 7f 01",              // more elements than bytes
         }) {
        EXPECT_EQ(decoded(bytes(data)), "none") << data;
    }
}

TEST(Amf3, KeepsWhatWasReadBeforeAFault) {
    Amf value;
    // The unknown marker 07 stands inside "b", after "c" was read. Both the outer array and the
    // unfinished inner one keep their earlier entries.
    EXPECT_FALSE(decode(value, bytes("09 01 03 'a 04 01 03 'b 09 01 03 'c 04 02 03 'd 07")));
    EXPECT_EQ(long(value["a"]), 1);
    EXPECT_EQ(long(value["b"]["c"]), 2);
}

// A few bytes from the network must fill neither the memory nor the stack.
TEST(Amf3, LimitsDepthAndCopies) {
    std::string deep;
    for (int i = 0; i < 100'000; ++i) deep += bytes("09 03 01");
    // The last zero byte is a value, so the data is complete and nothing but its depth can refuse
    // it.
    EXPECT_EQ(decoded(deep + '\0'), "none");

    // Each array holds the one before it ten times.
    std::string wide = bytes("09 29 01 09 01 01");
    // The outer array is 0 and the empty one 1, so 2 * i refers to the array just before. As
    // references are read as copies, the last of these would hold 10^19 empty arrays, from fewer
    // than 500 bytes.
    for (char i = 1; i < 20; ++i) {
        wide += bytes("09 15 01");
        for (int n = 0; n < 10; ++n) wide += {'\x09', static_cast<char>(2 * i)};
    }
    EXPECT_EQ(decoded(wide), "none");

    // Each array holds the one before it and so is a level deeper.
    const auto tower = [](int levels) {
        // Always uses the two-byte form, enough for 14 bits: for 300 levels the header 603 becomes
        // 84 5b. The data itself nests just two deep, and the levels come about through the
        // references alone.
        const auto u29 = [](int value) { return std::string{char(value >> 7 | 0x80), char(value & 0x7f)}; };
        std::string data = '\x09' + u29(2 * levels + 3) + bytes("01 09 01 01");
        for (int i = 1; i <= levels; ++i) data += bytes("09 03 01 09") + u29(2 * i);
        return data;
    };
    EXPECT_NE(decoded(tower(100)), "none");
    EXPECT_EQ(decoded(tower(300)), "none");

    // An array may hold itself.
    EXPECT_EQ(decoded(bytes("09 03 01 09 00")), list({list({list({})})}).dump());

    // Each array claims as many elements as there are bytes left.
    std::string greedy;
    // ff ff 01 is 2,097,025, a claim of 1,048,512 elements. Each claim is smaller than the number
    // of bytes left and passes when looked at alone, but 150 of them make about 157 million
    // elements.
    for (int i = 0; i < 150; ++i) greedy += bytes("09 ff ff 01 01");
    EXPECT_EQ(decoded(greedy + std::string(2'200'000, '\0')), "none");
}

class AmfFile : public testing::Test {
protected:
    AmfFile() { std::filesystem::create_directories(folder); }
    ~AmfFile() override { std::filesystem::remove_all(folder); }

    // The process number keeps test programs that run at the same time out of each other's folder.
    // It must be declared before the path, which is built from it.
    const std::string folder = testing::TempDir() + "amf" + std::to_string(getpid()) + "/";
    const std::string path = folder + "value.amf";
};

TEST_F(AmfFile, HoldsOneValue) {
    Amf value, loaded;
    // So many entries need more than one chunk of the strap.
    for (int i = 0; i < 1000; ++i) value["entry " + std::to_string(i)] = i;
    ASSERT_TRUE(value.save(path));
    ASSERT_TRUE(loaded.load(path));
    EXPECT_EQ(loaded.dump(), value.dump());

    // A zero byte would be a value of its own, so the file now holds two. Loading reports failure
    // but still leaves the first value in place; the reset below proves that it was read anew.
    std::ofstream(path, std::ios::app) << '\0';
    loaded = {};
    EXPECT_FALSE(loaded.load(path));
    EXPECT_EQ(loaded.dump(), value.dump());
    EXPECT_FALSE(loaded.load(folder + "none"));
}

TEST_F(AmfFile, StaysWholeWhenItCannotBeReplaced) {
    EXPECT_FALSE(Amf(1).save(folder + "none/value.amf"));

    ASSERT_TRUE(Amf("old").save(path));
    // Saving goes by way of this name, so a directory there makes it fail, and the old file must
    // remain readable.
    std::filesystem::create_directory(path + ".new");
    EXPECT_FALSE(Amf("new").save(path));
    Amf loaded;
    ASSERT_TRUE(loaded.load(path));
    EXPECT_EQ(std::string(loaded), "old");
}

// The playground has a codec of its own, written apart from this one.
TEST_F(AmfFile, IsUnderstoodByThePlayground) {
    // The raw string is interrupted for SOURCE_DIR, which must be a string literal to be joined
    // with its neighbours. On "check" the script exits with the result of the comparison, so 0
    // means equal.
    const std::string script = R"(
import datetime, sys
sys.path.insert(0, ")" SOURCE_DIR R"(/playground")
import amf3
made = datetime.datetime(2013, 5, 7, 12, 30, tzinfo=datetime.timezone.utc)
icon = bytes(range(256))
sword = {"title": "Меч", "level": -7, "price": 268435456, "weight": 1.5, "made": made, "icon": icon}
value = amf3.Array({"17": sword, "18": sword, "title": "Меч", "empty": []},
                   [None, True, False, made, made, icon, icon, [sword], "Меч", "x" * 5000])
command, path = sys.argv[1:]
if command == "write":
    open(path, "wb").write(amf3.encode(value))
else:
    sys.exit(amf3.decode(open(path, "rb").read()) != value)
)";
    const std::string program = folder + "exchange.py";
    std::ofstream(program) << script;
    const auto run = [&](const std::string& command) {
        return std::system(("/usr/bin/python3 -B " + program + " " + command + " " + path).c_str());
    };

    std::vector<char> icon;
    for (int i = 0; i < 256; ++i) icon.push_back(static_cast<char>(i));
    // 2013-05-07 12:30 UTC in microseconds, the same moment as in the script.
    const Amf made(1'367'929'800'000'000LL);
    Amf sword;
    sword["title"] = "Меч";
    sword["level"] = -7;
    sword["price"] = 268435456;
    sword["weight"] = 1.5;
    sword["made"] = made;
    sword["icon"] = icon;
    Amf value(std::vector<Amf>{Amf::Type::Null, true, false, made, made, icon, icon, list({sword}), "Меч",
                               std::string(5000, 'x')});
    value["17"] = value["18"] = sword;
    value["title"] = "Меч";
    value["empty"].array();

    ASSERT_EQ(run("write"), 0);
    Amf loaded;
    ASSERT_TRUE(loaded.load(path));
    EXPECT_EQ(encoded(loaded), encoded(value));

    ASSERT_TRUE(value.save(path));
    EXPECT_EQ(run("check"), 0);
}

TEST(Strap, FillsItsChunks) {
    const std::string text(2500, 'x');
    core::Strap strap;
    // The single byte leaves a chunk nearly empty. The next append must fill it up with 999 bytes
    // before it starts another, hence 1000, 1000 and 500.
    strap.append(text.data(), 1);
    EXPECT_EQ(strap.append(text.data(), 2499), 2500);
    std::vector<int> sizes;
    for (auto chunk = strap.begin(); chunk != strap.end(); chunk++) sizes.push_back(chunk.size());
    EXPECT_EQ(sizes, (std::vector{1000, 1000, 500}));

    // The source grows while it is being read; it must be added once, as it was before the call.
    strap.append(strap);
    std::string out(5000, '\0');
    ASSERT_EQ(strap.size(), 5000);
    strap.output(out.data());
    EXPECT_EQ(out, text + text);
    strap.clear();
    EXPECT_TRUE(strap.empty());
    EXPECT_EQ(strap.begin(), strap.end());
}
