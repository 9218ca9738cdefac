#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <string>
#include <vector>

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"
#include "game/net/replies.h"

class GUIInjuryRow;
class GUIMoney;
class GUIRestingFrame;
struct BuffData;
struct HealRequested;

/// A healer's offer to cure the player. Whoever closes the window refuses.
class GUIHealRequested : public Gui::Showing<GUIWindow2> {
public:
    static GUIHealRequested* healerRequestedDialog();
    GUIHealRequested();
    ~GUIHealRequested() override;

    /// An offer that is still open is refused.
    void openWithData(const boost::intrusive_ptr<HealRequested>& request);
    /// What this healer had offered doesn't hold any more: he has made another offer.
    void withdraw(const std::string& nick);
    void onClose() override;

protected:
    void fill() override;

private:
    /// Those that the player still has.
    std::vector<const BuffData*> offeredInjuries() const;
    int getDropTotalPrice(bool offered) const;
    void accept();

    boost::intrusive_ptr<HealRequested> offer;  // null once it is answered
    GUIFrame* header;
    GUIListPanel* list;
    Gui::Rows<GUIInjuryRow> injuries;
    GUIMoney* selfHealPrice;
    GUIMoney* offeredPrice;
    GUIRestingFrame* buttons;
    LatestReply acceptance;
};
