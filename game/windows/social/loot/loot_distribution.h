#pragma once

#include <string>

#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

class GUIItemCount;
struct ItemData;

/// How many pieces of a thing the member gets whom the party's leader has chosen.
class GUILootDistribution : public Gui::Showing<GUIWindow2> {
public:
    static GUILootDistribution* createLootDistribution();
    GUILootDistribution();

    void openWithData(const std::string& receiverNick, const ItemData& item, long count);

protected:
    void fill() override;

private:
    void showContent(const ItemData& item, int count, int chosen);
    void give(int count);

    std::string nick, itemId;
    GUIFrame* content;
    GUIItemCount* chooser = nullptr;
};
