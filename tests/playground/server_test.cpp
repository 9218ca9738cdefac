#include "tests/stage/server.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "game/core/amf.h"
#include "game/data/tables.h"

namespace {

core::Amf decode(const std::string& bytes) {
    core::Amf value;
    EXPECT_EQ(value.decode(bytes.data(), int(bytes.size()), false), int(bytes.size()));
    return value;
}

/// What one side writes, the other reads: the two were written apart from each other.
TEST(PlaygroundServer, ServesTheTablesThatItsConfigurationNames) {
    Server server;
    const core::Amf config = decode(server.file("config.amf"));
    const std::string folder = config["settings"]["pathAmfObjects"];
    std::set<std::string> served;
    for (const auto& [name, version] : config["templates"]) {
        SCOPED_TRACE(name);
        decode(server.file(folder + name + ".amf?ux=" + std::to_string(long(version["mtime"]))));
        served.insert(name);
    }
    EXPECT_THAT(served, testing::IsSupersetOf(Tables::files()));
    EXPECT_EQ(std::string(decode(server.file("tables/areas.amf"))["1"]["title"]), "Rowanford");
}

TEST(PlaygroundServer, TellsWhatItReceived) {
    Server server;
    server.file("tables/areas.amf");
    EXPECT_THAT(server.control("received?kind=file"), testing::HasSubstr("tables/areas.amf"));
    EXPECT_EQ(server.control("received"), "");
    EXPECT_ANY_THROW(server.control("dance"));
}

}  // namespace
