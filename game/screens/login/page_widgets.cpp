#include "game/screens/login/page_widgets.h"

#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/net/account.h"
#include "game/net/shard_descriptions.h"
#include "game/screens/main/main_gui.h"

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset;
using Vesko::Shard::Default::getDescriptions;

namespace Modules::Login::Page::Detail {

namespace {

constexpr int FieldHeight = 39, SmallButtonWidth = 100;
constexpr engine::Rgb TypedColor{107, 142, 35};

GUITextEdit* createTextEdit(const std::wstring& placeholder) {
    GUITextEdit* const field =
        GUITextEdit::textEdit({FieldWidth, FieldHeight}, true, false, {false, Font::large(), TypedColor});
    field->setNormalTileset(Tileset::tilesetWithPattern(0, Skin::EditField::editSmallNormal()));
    field->setActiveTileset(Tileset::tilesetWithPattern(1, Skin::EditField::editSmallSelected()));
    field->setPlaceHolder(placeholder);
    return field;
}

/// Null for one that isn't listed.
const Vesko::Shard::Description* findShard(const std::string& code) {
    const auto& servers = getDescriptions().getDescriptions();
    const auto found = servers.find(code);
    return found == servers.end() ? nullptr : &found->second;
}

GUIFrame* setupInputFrame(GUITextEdit*& field, int width, const std::string& caption,
                          const std::string& placeholder) {
    World& world = *World::sharedInstance();
    field = createTextEdit(world.translate_w(placeholder));
    return createRow(width, {createLabel(world.translate(caption) + ":", ButtonBrown)}, {field});
}

}  // namespace

// Buttons

Gui::ThinButton* createSmallButton(const std::string& text, const Callback& onClick) {
    return createYellowButton(text, onClick, SmallButtonWidth);
}

GUIFrame* createPictureButton(const std::string& name, const Callback& onClick) {
    auto* const button = engine::create<Gui::Button::ActionAdapter::Widget<GUIFrame>>(onClick);
    button->setLayout(GUIFrame::Column)->setIsAutoWidth(true)->setIsAutoHeight(true);
    button->addWidget(GUILazySprite::lazySprite(World::sharedInstance()->localizedResource(name)));
    return button;
}

GUIFrame* createWayRow(FrameBase* frame, int width, const Callback& goOn) {
    return createRow(width, {createYellowButton44(TRANSLATE("Назад"), [=] { frame->setToPreviousPage(); })},
                     {createYellowButton44(TRANSLATE("Далее"), goOn)});
}

// Fields

GUIFrame* setupLoginInputFrame(GUITextEdit*& field, int width) {
    return setupInputFrame(field, width, "Ваш e-mail", "e-mail");
}

GUIFrame* setupNickInputFrame(GUITextEdit*& field, int width) {
    return setupInputFrame(field, width, "Имя персонажа", "имя");
}

GUIFrame* setupPasswordInputFrame(GUITextEdit*& field, int width, bool masked) {
    GUIFrame* const row = setupInputFrame(field, width, "Ваш пароль", "пароль");
    field->setPasswordMode(masked);
    return row;
}

std::string getText(const GUITextEdit* field) { return engine::toUtf8(field->getTrimmed()); }

std::string getPassword(const GUITextEdit* field) { return engine::toUtf8(field->getWString()); }

// The agreement

GUIFrame* setupAgreementFrame(Gui::CheckButton*& checkbox, int width, FrameBase* frame) {
    using namespace Gui::Default::Button::Detail;
    const Vesko::Shard::Description* const server = findShard(getPrimaryShardCode());
    const std::string site = "http://" + (server ? server->info_domain : "") + "/about/";
    const auto link = [&](const std::string& title, const std::string& page) {
        const std::string address = site + page + "/";
        return createThinButtonFrame(thinButtonNormalTilesetPatternName(),
                                     thinButtonPressedTilesetPatternName(), title,
                                     [frame, address] { frame->showWebWindow(address); });
    };
    GUIFrame* const links = GUIFrame::row(10, Place::Left | Place::Top);
    links->addWidget(link(TRANSLATE("Условия обслуживания"), "terms_mobile"));
    links->addWidget(link(TRANSLATE("Политика конфиденциальности"), "agreement_mobile"));

    checkbox = createThinCheckboxFrame(
        thinButtonNormalTilesetPatternName(), thinButtonPressedTilesetPatternName(), checkImageFileName(),
        checkImageBackNormalFileName(),
        TRANSLATE("Я согласен с политикой конфиденциальности и условиями обслуживания"));
    checkbox->setIsChecked(true);

    GUIFrame* const agreement = GUIFrame::column(10, Place::CentreX | Place::Top);
    agreement->setIsAutoWidth(false)->setWidth(width);
    stack(agreement, {links, checkbox});
    return agreement;
}

bool requireAgreement(const Gui::CheckButton* checkbox) {
    if (checkbox->getIsChecked()) return true;
    World::sharedInstance()->gui()->showAlert(
        TRANSLATE("Информация"), TRANSLATE("Вы должны согласиться с Политикой конфиденциальности и Условиями "
                                           "обслуживания для регистрации."));
    return false;
}

// Heroes and servers

GUILabel* createNickLabel(const Vesko::Login::User& user, const std::string& after) {
    return createLabel(user.nick + after, kindColor(Kind(user.kind)));
}

GUILabel* createLevelLabel(const Vesko::Login::User& user, const std::string& font) {
    return createLabel(Vesko::format("(%s)", user.level), kindColor(Kind(user.kind)), font);
}

std::string getShardNick(const std::string& code) {
    const Vesko::Shard::Description* const server = findShard(code);
    return server ? server->nick : "";
}

const std::string& getPrimaryShardCode() { return getDescriptions().getPrimaryShardCode(); }

}  // namespace Modules::Login::Page::Detail
