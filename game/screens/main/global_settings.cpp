#include "game/screens/main/global_settings.h"

#include "engine/sound.h"
#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/events/records/player_data.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

using namespace Gui::Kit;
using namespace Gui::Default::Button;

namespace {

constexpr int BoxHeight = 44;
constexpr int LowScreen = 700;

long bitOf(const std::string& language) { return World::sharedInstance()->getEnum("langs", language); }

GUIFrame* createFrame(int layout, int space, Widgets widgets) {
    GUIFrame* const frame = GUIFrame::frameAuto();
    frame->setLayout(layout, space);
    if (layout == GUIFrame::Column) {
        stack(frame, widgets);
    } else {
        for (GUIWidget* widget : widgets) frame->addWidget(widget);
    }
    return frame;
}

}  // namespace

struct GUIGlobalSettings::Setting {
    std::string key, caption;
    bool isTicked;  // as long as the player hasn't chosen
    /// The server keeps the opposite of what is ticked.
    bool isOpposite = false;
    /// The server uses it itself.
    bool isMode = false;
};

const std::vector<GUIGlobalSettings::Setting>& GUIGlobalSettings::settings() {
    static const std::vector<Setting> all = {
        {"showBattleConfirm", "Запрос подтверждения для участия\nв сражениях", true},
        {"noHelmet", "Не отображать шлем", false, false, true},
        {"dropAutoUseItem", "Предупреждать о предметах, которые\nзаканчиваются при автоиспользовании", true},
        {"noAutoObsVurodu", "Не включать автоматически слежение\nза драконом после его призыва", false, false,
         true},
        {"showLocationPreloader", "Показывать заставки к локациям", true},
        {"hideQuestNote", "Отображать квестовые сообщения", false, true},
        {"autoSelectTeamTab", "Автоматически открывать вкладку\nчата \"Текущий бой\"", true},
        {"soundEnabled", "Звук в игре", true},
    };
    return all;
}

GUIGlobalSettings::GUIGlobalSettings() : Showing(BigTitled) {
    setSuperTitle(TRANSLATE("Настройки"));
    setTitle(TRANSLATE("Игровые настройки"), Centre);
    setLayout(Column)->setIsAutoWidth(true)->setIsAutoHeight(true);

    GUIFrame* const columns = createFrame(
        Row, 20,
        {createFrame(Column, 10,
                     {createBox("showBattleConfirm"), createBox("noHelmet"), createBox("dropAutoUseItem")}),
         createFrame(Column, 10,
                     {createBox("noAutoObsVurodu"), createBox("showLocationPreloader"),
                      createBox("hideQuestNote")})});
    columns->setClientMargin(40, 0, 40, 0);
    GUIFrame* const languageHeader = createHeader(TRANSLATE("Настройки языков"));
    GUIFrame* const soundHeader = createHeader(TRANSLATE("Настройки звука"));
    const int space = World::sharedInstance()->gui()->getHeight() < LowScreen ? 8 : 15;
    GUIFrame* const content = createFrame(
        Column, space,
        {createFrame(Column, 10, {columns, createBox("autoSelectTeamTab")}), languageHeader,
         createLanguages(), soundHeader, createBox("soundEnabled"), createSeparator(columns->getWidth()),
         createGreenButton(TRANSLATE("Закрыть"), [this] { close(); })});
    content->setClientMargin(0, space, 0, space);
    addWidget(content);
    for (GUIFrame* const header : {languageHeader, soundHeader}) header->setWidth(getClientWidth());
    setPositionToWinCenter(this, Place::Centre);

    user().globalSettings["soundEnabled"] = true;
    user().saveIntroMusicState();
    follow({EvtCustomSettingsLoaded, EvtUserModeChanged});
}

GUIWidget* GUIGlobalSettings::createBox(const std::string& key) {
    const Setting& setting = *std::ranges::find(settings(), key, &Setting::key);
    Gui::CheckButton* const box = Detail::createThinCheckboxFrame(
        Detail::thinButtonNormalTilesetPatternNameH44(),
        Detail::thinButtonGreenPressedTilesetPatternNameH44(), Detail::checkImageFileName(),
        Detail::checkImageBackNormalFileName(), World::sharedInstance()->translate(setting.caption),
        key == "soundEnabled" ? Width() : Width(290));
    box->setHeight(BoxHeight);
    box->setDelegate(this, 0);
    box->setIsChecked(setting.isTicked);
    return boxes[key] = box;
}

GUIFrame* GUIGlobalSettings::createLanguages() {
    GUIFrame* const flags = GUIFrame::row(10);
    for (const std::string code : {"ru", "en", "de"}) {
        Gui::CheckButton* const box = createThinCheckboxWithImageAndTextH44(
            "static/data/gui/globalsettings/flag_" + code + ".png", "", Brown);
        box->setDelegate(this, 0);
        flags->addWidget(languages[code] = box);
    }
    return flags;
}

GUIFrame* GUIGlobalSettings::createHeader(const std::string& name) const {
    Tileset* const back = Tileset::tilesetWithPattern(0, Gui::Default::Tileset::Window::titlePanel());
    GUIFrame* const header = GUIFrame::frame(0, back->getTilesetHeight());
    header->setLayout(Row);
    header->addTileset(back);
    header->addWidget(createLabel(Utils::to_upper_copy(name), Brown, Gui::Default::Font::normalBold()));
    return header;
}

void GUIGlobalSettings::fill() {
    for (const auto& [code, box] : languages) box->setIsChecked(user().mode.langs & bitOf(code));
}

void GUIGlobalSettings::onNews(Evt evt, const EventParams& params) {
    if (evt == EvtCustomSettingsLoaded && eventParam<std::string>(params, "key") == "globalSettings")
        setGlobalSettings();
}

/// The boxes follow what is stored, and what isn't is stored as they have it.
void GUIGlobalSettings::setGlobalSettings() {
    for (const Setting& setting : settings()) {
        const core::Amf* const stored = user().globalSettings.find(setting.key);
        if (stored) {
            boxes[setting.key]->setIsChecked(bool(*stored) != setting.isOpposite);
        } else if (setting.key != "soundEnabled") {
            store(setting, boxes[setting.key]->getIsChecked());
        }
    }
    if (user().globalSettings.find("soundEnabled")) applySound();
    user().saveGlobalSettings();
}

void GUIGlobalSettings::store(const Setting& setting, bool isTicked) {
    const bool value = isTicked != setting.isOpposite;
    user().globalSettings[setting.key] = value;
    if (setting.isMode) Vesko::Network::Default::Request::setMode(setting.key, value);
}

void GUIGlobalSettings::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (action != Click) return Showing::onWidgetAction(sender, id, action, param);
    for (const Setting& setting : settings()) {
        if (boxes[setting.key] == sender) change(setting);
    }
    for (const auto& [code, box] : languages) {
        if (box == sender) changeLanguage(code);
    }
}

void GUIGlobalSettings::change(const Setting& setting) {
    Gui::CheckButton& box = *boxes[setting.key];
    box.setIsChecked(!box.getIsChecked());
    store(setting, box.getIsChecked());
    if (setting.key == "soundEnabled") applySound();
    user().saveGlobalSettings();
}

void GUIGlobalSettings::applySound() {
    if (!user().isMusicEnabled()) engine::Sound::shared().stopEffects();
    World::sharedInstance()->gui()->refreshAreaMusic();
}

void GUIGlobalSettings::changeLanguage(const std::string& code) {
    Gui::CheckButton& box = *languages[code];
    box.setIsChecked(!box.getIsChecked());
    const long bit = bitOf(code), others = user().mode.langs & ~bit;
    user().setLangsMask(box.getIsChecked() ? others | bit : others);
    if (!box.getIsChecked()) World::sharedInstance()->gui()->leaveChatLanguage(bit);
}
