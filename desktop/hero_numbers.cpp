/*
 * Turns the hero's state into named numbers and sets two such lists against each other. One list
 * can be taken from what the game holds and another after the server has told its own, and the
 * text of differences is empty when they agree.
 */
#include "desktop/hero_numbers.h"

#include "game/app/world.h"
#include "game/data/items.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"

namespace desktop {

std::map<std::string, long> numbersOfHero() {
    const UserVO& user = *World::sharedInstance()->user();
    std::map<std::string, long> numbers{{"coins", user.gameCoins}, {"real coins", user.realCoins},
                                        {"level", user.level},     {"exp", user.exp},
                                        {"honor", user.honor},     {"area", user.areaId}};
    // Zero counts get no entry, which changes nothing later, since compareNumbers reads a missing
    // name as 0.
    for (const auto& [id, item] : user.bag.items)
        for (const auto& [place, count] : item.getPlace().counts)
            if (count) numbers["item " + id + " in " + place] += count;
    for (const auto& [name, value] : user.attrs) numbers["attribute " + name] = value;
    return numbers;
}

std::string compareNumbers(const std::map<std::string, long>& known, const std::map<std::string, long>& told) {
    std::string differences;
    // Going through both lists finds names that only one of them has. A name in both comes up
    // twice, so a line already written isn't added again. With coins 50 known and 40 told, the
    // result is "coins: 50, the server says 40".
    for (const auto& numbers : {known, told})
        for (const auto& [name, value] : numbers) {
            const auto count = [&](const auto& all) { return all.contains(name) ? all.at(name) : 0; };
            const std::string line = name + ": " + std::to_string(count(known)) + ", the server says " +
                                     std::to_string(count(told)) + "\n";
            if (count(known) != count(told) && differences.find(line) == std::string::npos) differences += line;
        }
    return differences;
}

}  // namespace desktop
