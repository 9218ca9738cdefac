/*
 * Fills every hook of the services with a harmless stand-by, so a widget can call any of them
 * without first testing whether it is set. There is one shared set, which game() hands out by
 * reference, so a hook replaced there changes for all its callers.
 */
#include "game/gui/game_services.h"

#include "engine/screen.h"
#include "game/data/tables.h"

namespace Gui {

namespace {

// The hook returns a reference, so its default needs an object that outlives the call.
const Tables& noTables() {
    static const Tables empty;
    return empty;
}

}  // namespace

// An empty std::function throws when called, so a new hook needs a default here too. The one for
// whenAnswered drops its callback, which then never runs.
GameServices::GameServices()
    : isFightMode([] { return false; }),
      screenSize([] { return engine::Screen::shared().windowSize(); }),
      hideChat([](GUIWidget*) {}),
      restoreChat([](GUIWidget*) {}),
      setBuffsVisible([](bool) {}),
      ask([](const Message::MessageDef&, bool) {}),
      confirmWay([](const ActionDialogData&) {}),
      showNumpad([](GUIWidget*, const std::string&, const std::string&, int, int, engine::Point) {}),
      isSoundEnabled([] { return false; }),
      money([] { return 0; }),
      realMoney([] { return 0; }),
      whenAnswered([](long, const std::function<void()>&) {}),
      tables(noTables),
      titleOf([](const std::string&, long) { return std::string(); }),
      openPage([](const std::string&, const std::string&) {}),
      showItem([](long, const std::string&) {}),
      findInAuction([](long) {}),
      toggleBank([] {}),
      writeTo([](const std::string&) {}),
      writePrivatelyTo([](const std::set<std::string>&) {}),
      chatMessage([](int) { return nullptr; }),
      complain([](const ChatMessage&) { return -1; }),
      printInChat([](const std::string&) {}) {}

GameServices& game() {
    static GameServices services;
    return services;
}

}  // namespace Gui
