#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/gui/kit/button.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

/// What the player sets for himself: questions, looks, sound, and the languages of his chat. The settings are
/// kept on the server.
class GUIGlobalSettings : public Gui::Showing<GUIWindow2> {
public:
    GUIGlobalSettings();

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    /// The languages can also change elsewhere.
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    struct Setting;
    static const std::vector<Setting>& settings();

    GUIWidget* createBox(const std::string& key);
    GUIFrame* createLanguages();
    GUIFrame* createHeader(const std::string& name) const;
    void setGlobalSettings();
    void change(const Setting& setting);
    static void applySound();
    void changeLanguage(const std::string& code);
    static void store(const Setting& setting, bool isTicked);

    std::map<std::string, Gui::CheckButton*> boxes;      // by the names of their settings
    std::map<std::string, Gui::CheckButton*> languages;  // by their codes
};
