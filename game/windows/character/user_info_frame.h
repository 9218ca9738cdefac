#pragma once

#include "game/gui/kit/showing.h"
#include "game/windows/character/shown_player.h"

class GUIMountPage;
class GUIPropertyPage;
class GUIPropertySheet;
class GUISplitButton;
class GUISpriteButton;

/// What a character view shows. The pages tell it when they load.
enum GUIHeroWindowMode {
    GUIHeroWindowModeHero = 1,
    GUIHeroWindowModeVurodu = 2,
    GUIHeroWindowModeNoVurodu = 3,
    GUIHeroWindowModeMounts = 4,
    GUIHeroWindowModeNoMounts = 5,
};

/// A character on pages, under a caption that names whom the page shows.
class GUIUserInfoInterface : public Gui::Showing<GUIFrame> {
public:
    GUIUserInfoInterface(int width, int height, bool otherPlayer);

    /// fromPage: the page is on show already.
    virtual void setMode(GUIHeroWindowMode newMode, bool fromPage);
    GUIHeroWindowMode getMode() const { return mode; }

    void onOpen() override;
    void onClose() override;

protected:
    void fill() override;
    virtual GUIPropertyPage* pageFor(GUIHeroWindowMode shown) const = 0;
    /// Shows those of the mode. Answers what they take of the caption, at its left end.
    virtual int refreshCaptionButtons() { return 0; }
    GUIFrame* getCaption() const;

    GUIPropertySheet* sheet;

private:
    BaseUser captionUser() const;

    const ShownPlayer player;
    GUIHeroWindowMode mode = GUIHeroWindowModeHero;
    GUIWidget* headerRow = nullptr;
};

/// The player's own hero, dragon and mounts.
class GUIUserInfo : public GUIUserInfoInterface {
public:
    static GUIUserInfo* userInfo(int width, int height);
    GUIUserInfo(int width, int height);

    /// 0 when none is chosen.
    long getSelectedMountId() const;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    GUIPropertyPage* pageFor(GUIHeroWindowMode shown) const override;
    int refreshCaptionButtons() override;

private:
    void refreshMountButton();

    GUIPropertyPage* userPage;
    GUIPropertyPage* vuroduPage;
    GUIMountPage* mountPage;
    GUISpriteButton* renameButton;
    GUISplitButton* mountButton;
};
