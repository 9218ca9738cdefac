#include "game/assets/resources/uri.h"

#include <gtest/gtest.h>

#include "engine/files.h"
#include "game/assets/asset_services.h"
#include "game/core/amf.h"
#include "paths.h"

namespace {

class Addresses : public testing::Test {
protected:
    ~Addresses() override { assetServices() = AssetServices(); }
    static void enter(const AssetServices::Domains& domains) {
        assetServices().domains = [domains] { return domains; };
    }
};

}  // namespace

TEST_F(Addresses, TellWhereAFileLives) {
    enter({"http://info/", "http://game/"});
    const struct {
        const char *name, *file, *version, *address;
    } cases[] = {
        {"static/data/a.plist", "static/data/a.plist", "", "static/data/a.plist"},
        {"statics?ux=1", "statics", "ux=1", "statics?ux=1"},
        {"figures/man.tar?ux=7", "figures/man.tar", "ux=7", "http://game/figures/man.tar?ux=7"},
        {"shared/images/hat.png", "shared/images/hat.png", "", "http://game/shared/images/hat.png"},
        {"/shared/images/hat.png", "/shared/images/hat.png", "", "http://info//shared/images/hat.png"},
        {"shared/images/u/clan/7.png", "shared/images/u/clan/7.png", "",
         "http://info/shared/images/u/clan/7.png"},
        {"a?b?c", "a?b", "c", "http://game/a?b?c"},
        {"a?", "a", "", "http://game/a"},
    };
    for (const auto& [name, file, version, address] : cases) {
        const URI uri{std::string(name)};
        EXPECT_EQ(uri.getFilename(), file) << name;
        EXPECT_EQ(uri.getVersion(), version) << name;
        EXPECT_EQ(uri.fullUrl(), address) << name;
    }

    enter({"", "http://game/"});
    EXPECT_EQ(URI("/shared/images/hat.png").getDomain(), "http://game/");
    enter({});
    EXPECT_FALSE(URI("figures/man.tar").isLocal());
    EXPECT_EQ(URI("figures/man.tar").fullUrl(), "figures/man.tar");
    EXPECT_TRUE(URI("static/data/a.plist").isLocal());
}

TEST_F(Addresses, OfLocalFilesLeadToTheDisk) {
    engine::Files::setPackage({PACKAGE_DIR});
    engine::Files::setWritablePath("/writable");
    const URI packaged("static/precache/shared/mob/ru/translation.amf?ux=1362227929");
    EXPECT_TRUE(packaged.doesExist());
    EXPECT_EQ(packaged.fullPath(), PACKAGE_DIR "/assets/" + packaged.url());
    EXPECT_FALSE(packaged.withoutVersion().doesExist());
    EXPECT_EQ(URI("cache/a?ux=1", "", URI::localDomainWritable()).fullPath(), "/writable/cache/a?ux=1");
    EXPECT_EQ(URI("figures/man.tar").fullPath(), "");
    EXPECT_FALSE(URI("figures/man.tar").doesExist());
}

TEST_F(Addresses, TellPicturesFromOtherFiles) {
    const struct {
        const char* name;
        bool isImage, isMobile;
    } cases[] = {
        {"shared/images/smiles/grin.png?ux=1", true, true}, {"/shared/images/smiles/grin.png", true, false},
        {"static/data/arena.c4bpp.pvr.ccz", true, false},   {"shared/images/hat.jpg", true, false},
        {"figures/man.tar?ux=1.png", false, false},         {"", false, false},
    };
    for (const auto& [name, isImage, isMobile] : cases) {
        const URI uri(name);
        EXPECT_EQ(uri.isImage(), isImage) << name;
        EXPECT_EQ(URI::isMobileUrl(name), isMobile) << name;
        EXPECT_EQ(URI(uri.asAmf()), uri) << name;
    }
}
