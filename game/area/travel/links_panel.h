#pragma once

#include <map>
#include <string>

#include "game/area/travel/area_links.h"
#include "game/core/amf_map.h"

class GUILabel;
class GUIListPanel;
class GUIProgressBar;

/// The list above a tab: a button for each way, and how far the player can still walk.
class GUILinksPanel : public GUIFrame {
public:
    /// Under which its buttons report to the owner; their own id is that of the way.
    static constexpr int LinkButtonId = -7;

    explicit GUILinksPanel(GUIWidget* owner);

    void initWithLinks(const AmfLongMap<long>& links);
    /// Whether it lists just these; then it shows what quests have to say by now.
    bool updateLinks(const AmfLongMap<long>& links);
    /// Marks where quests lead.
    void refreshFollow(const AmfLongMap<long>& links);
    /// Only the ways of one group. What is higher than the room for the panel scrolls.
    void openWithFilter(const std::string& group, int room);
    int getLinksCount(const std::string& group) const;
    /// The picture of what a quest wants, by the groups where it leads.
    const std::map<std::string, std::string>& getArrowsMap() const { return arrows; }
    void update(float dt) override;

private:
    void refreshAgilityBar();
    void setArrowIcon(long areaLinkId, const std::string& action);

    GUIWidget* const owner;
    GUIProgressBar* stamina;
    GUILabel* staminaCaption;
    GUIListPanel* list;  // its only item are the buttons
    GUIFrame* buttons;
    std::map<std::string, std::string> arrows;
};

/// One way, person or house.
class GUILinkButton : public GUIFrame {
public:
    GUILinkButton(int width, const std::string& group);

    const std::string& getGroup() const { return group; }
    /// status: of the enumeration "questStatus", for people who have something to say.
    void setData(long areaLinkId, const std::string& status);
    /// Points at it. Answers the picture of what the player should do there; without an action only ways have
    /// one.
    std::string setupIconArrow(const std::string& action);
    void removeIconArrow();

    void update(float dt) override;
    void setIsTouched(bool touched) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    const std::string group;
    GUISprite* icon;
    GUILabel* caption;
    ActionPointer* pointer;
    Blinking blinking;
};
