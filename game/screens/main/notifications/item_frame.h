#pragma once

#include <boost/function.hpp>
#include <initializer_list>
#include <optional>
#include <string>

#include "game/gui/widgets/frame.h"

class GUILazySprite;

namespace Gui::Notification::Item {

/// A notice in the strip: a wide panel with an icon, room for what each kind has to say, and a close button.
///
///     MainGUI::addNotificationItem(engine::create<MyNotice>(...));
class Frame : public GUIFrame {
public:
    /// callback: for the close button, before the notice closes.
    /// lifeTime: seconds after which it closes by itself. waitsForStart: they count only while it is shown,
    /// and from the beginning each time.
    explicit Frame(const std::string& iconPath, const boost::function<void()>& callback = {},
                   std::optional<float> lifeTime = {}, bool waitsForStart = true);
    static float defaultMaxElapsedUpdateTime() { return 15; }

    /// What it is about, such as "party" and a nick: a newer notice with the same key takes its place, and
    /// MainGUI::removeNotificationItem() takes it away.
    void setKey(const std::string& value) { key = value; }
    const std::string& getKey() const { return key; }

    /// For the strip, which shows the notice or lets it wait.
    void setIsStarted(bool started);

    void update(float dt) override;
    void onClose() override;
    /// Kinds pass on what isn't theirs.
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    GUIFrame* getNotificationItemInnerFrame() const { return content; }
    /// Fills the notice: some widgets at its ends, and between them a column for texts. The notice is as high
    /// as that. Null widgets are left out.
    GUIFrame* createTextColumn(std::initializer_list<GUIWidget*> before,
                               std::initializer_list<GUIWidget*> after);
    static GUIWidget* createLightButton(const std::string& text, const boost::function<void()>& onClick);
    /// What a touch of its content does, before the notice closes.
    void setOnContentClick(const boost::function<void()>& function);
    /// Kinds do their own part first.
    virtual void onNotificationItemClosed();

private:
    void addIcon(const std::string& path);

    std::string key;
    boost::function<void()> callback, onContentClick;
    std::optional<float> lifeTime;
    bool waitsForStart, isStarted;
    float time = 0;
    int shownHeight = 0;
    GUILazySprite* icon = nullptr;
    GUIFrame* content;
    GUIWidget* closeButton;
};

}  // namespace Gui::Notification::Item
