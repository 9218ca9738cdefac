// The ways through the world, by a player's finger and against a real server. Pictures: build/pictures/live/

#include "game/area/map/area_map.h"
#include "game/area/screen/main_area_frame.h"
#include "game/area/travel/area_links.h"
#include "tests/stage/rowan.h"

using namespace testing;

namespace {

enum Areas : long { Town = 1, Moor = 2, Harbour = 3, HighFell = 4, LowFell = 5, Cave = 6, Island = 7, Chapel = 8 };
enum Links : long {
    Cairn = 14,
    Inn = 9,
};

class Ways : public RowanPlays {
protected:
    static AreaMap& map() { return *getMainArea()->getAreaMapIntrusivePtr(); }

    /// Where it can be touched on the map.
    static std::vector<engine::Point> pointsOf(long areaLinkId) {
        std::vector<engine::Point> points;
        for (int y = 8; y < 800; y += 16) {
            for (int x = 8; x < 1600; x += 16) {
                const engine::Point point{float(x), float(-y)};
                const MapObject* const found = map().selectObjectLocalSpace(point, 0);
                if (found && found->getAreaLinkId() == areaLinkId) points.push_back(point);
            }
        }
        map().unselectAllObjects();
        return points;
    }
    /// The list of ways rests for a while after each one.
    void takeFromList(const std::string& list, const std::string& name) {
        until([&] {
            if (!sees(name)) tap(list);
            person->play(0.6);
            return sees(name);
        });
        tap(name);
    }
    /// Between the bars, as far from them as it comes.
    void tapThing(long areaLinkId) {
        const std::vector<engine::Point> points = pointsOf(areaLinkId);
        ASSERT_FALSE(points.empty()) << areaLinkId;
        getMainArea()->followCameraToPosition(points[points.size() / 2]);
        person->play(1);
        const auto fromMiddle = [&](const engine::Point& point) {
            const engine::Point seen = map().toWorld(point);
            return std::hypot(seen.x - 490, seen.y - height / 2.f);
        };
        touch(map().toWorld(*std::ranges::min_element(points, {}, fromMiddle)));
    }
    /// All that is there, before he goes on.
    void arriveAt(long areaId) {
        arrive(areaId);
        picture("areas/" + language + std::to_string(height) + "_" + std::to_string(areaId));
        change(R"({"agilT0": 0})");  // he has rested
    }

    std::string language = "en";
    int height = 768;
};

}  // namespace

TEST_F(Ways, LeadOnFromTheListSignpostsAndButtons) {
    start(height, language);
    goTo(Town);
    takeFromList("Переходы", "Heather Moor");
    arriveAt(Moor);
    for (const auto& [link, area] : std::vector<std::pair<long, long>>{
             {26, Cave}, {27, Moor}, {20, HighFell}, {22, LowFell}, {24, Harbour}}) {
        tapThing(link);
        arriveAt(area);
    }
}

TEST_F(Ways, LeadOverWaterAndThroughPortals) {
    start(height, language);
    goTo(Harbour);
    tap("Продолжить");  // those who arrive are greeted
    tapThing(28);
    picture("areas/ferry");
    tap("Да");
    arriveAt(Island);
    tapThing(29);
    arriveAt(Harbour);
    goTo(Chapel);
    tapThing(30);
    arriveAt(Town);
    tapThing(5);
    tap("Да");
    arriveAt(Harbour);
}
