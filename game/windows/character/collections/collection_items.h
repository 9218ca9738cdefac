#pragma once

#include <string>

#include "game/gui/kit/showing.h"

struct Collection;

/// How many pieces the player has for a collection.
long countForCollection(long itemTplId);
/// Exchanges a full collection for its prize, and congratulates the player when the server has done so.
void handInCollection(long collectionId);

/// The items of a collection in a row; what the player lacks is grey.
class GUICollectionItems : public Gui::Showing<GUIFrame> {
public:
    static GUICollectionItems* collectionItems(const Collection* collection, const std::string& cellPicture);
    GUICollectionItems(const Collection* collection, const std::string& cellPicture);

    bool isComplete = false;

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    const Collection* collection;
    const std::string cellPicture;
};
