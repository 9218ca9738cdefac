#pragma once

#include <list>
#include <string>

#include "game/data/item_classes.h"
#include "game/gui/widgets/frame.h"

class GUILabel;
class GUIFilterQualities;
class GUIQualityFilterAll;
class GUISprite;

// The small controls of the shop. The shop keeps what is chosen.

/// A switch, or one of several choices.
class GUIStoreFilter : public GUIWidget {
public:
    static GUIStoreFilter* storeFilter(const std::string& text, GUIWidget* owner, long reportId, long id);
    explicit GUIStoreFilter(const std::string& text);

    void setString(const std::string& text);
    void setIsSelected(bool selected) override;

private:
    GUILabel* label;
};

/// The tab of a kind of items.
class GUIStoreItemSubType : public GUIFrame {
public:
    static GUIStoreItemSubType* storeItemSubType(const ItemSubType& subType);
    explicit GUIStoreItemSubType(const ItemSubType& subType);

    void setIsSelected(bool selected) override;

private:
    GUISprite* normal;
    GUISprite* chosen;
};

bool subTypeSortFunc(const ItemSubType& a, const ItemSubType& b);

/// Shows the chosen qualities, and brings the panel to choose them.
class GUIQualityFiltersButton : public GUIFrame {
public:
    static GUIQualityFiltersButton* qualityFiltersButton();
    GUIQualityFiltersButton();

    void setQuality(const std::list<long>& codes);
    void setIsSelected(bool selected) override;

private:
    GUIFilterQualities* qualities;
};

/// Tells its owner of each change, as GUIFilterQualities does.
class GUIQualityFiltersFrame : public GUIFrame {
public:
    static GUIQualityFiltersFrame* qualityFiltersFrame(GUIWidget* owner);
    explicit GUIQualityFiltersFrame(GUIWidget* owner);

    const std::list<long>& getQuality() const;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    std::weak_ptr<GUIWidget> owner;
    GUIFilterQualities* qualities;
    GUIQualityFilterAll* allButton;
};

class GUIQualityFilterAll : public GUIFrame {
public:
    static GUIQualityFilterAll* qualityFilterAll();
    GUIQualityFilterAll();

    void setIsTouched(bool touched) override;
};
