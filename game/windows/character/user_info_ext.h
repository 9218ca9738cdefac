#pragma once

#include "game/gui/tabs/property_sheet.h"
#include "game/gui/widgets/window.h"
#include "game/windows/character/user_info_frame.h"

/// Another player's hero and dragon.
class GUIUserInfoModule : public GUIUserInfoInterface {
public:
    static GUIUserInfoModule* userInfoModule(int height);
    explicit GUIUserInfoModule(int height);

protected:
    GUIPropertyPage* pageFor(GUIHeroWindowMode shown) const override;

private:
    GUIPropertyPage* userPage;
    GUIPropertyPage* vuroduPage;
};

/// Who he is, what clan he is in, and where he is now.
class GUIUserAddPage : public GUIPropertyPage {
public:
    static GUIUserAddPage* userAddPage();
    GUIUserAddPage();

    void onLoad() override;
    void onUnload() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    static GUIFrame* createPortraitCard(int width);
    GUIFrame* createClanCard(int width);
    static GUIFrame* createStatusCard(int width);
};

/// The profile of another player, as the server has told it last.
class GUIUserInfoExt : public GUIWindow2 {
public:
    static GUIUserInfoExt* userInfoExt();
    GUIUserInfoExt();

    void onOpen() override;
    void onClose() override;

private:
    GUIUserInfoModule* infoModule;
    GUIPropertySheet* addSheet;
};
