#pragma once

#include <string>
#include <vector>

#include "game/gui/kit/button.h"

class GUICellForCollections;
class GUICustomRichTextView;
class GUIItemCell;
class GUIListPanel;
class GUIMoney;
class GUIProgressBar;
struct Recipe;

namespace Gui::Item::VariantButton {
class Frame;
}

namespace Gui::Professions::Craft {

/// A recipe: its scheme, what it needs and makes, and the button that starts the work or ends it early.
class Info : public GUIFrame {
public:
    enum ActivatorState {
        NoActivator,
        HasActivator,  // the player has the scheme, and hasn't learned it yet
        RecipeLearned,
    };

    static Info* createProfessionsCraftInfo(int width, int height);
    Info(int width, int height);

    /// Null shows a hint. hilight: marks the scheme that is still to be learned.
    void setData(const Recipe* recipe, bool hilight);
    /// The player has changed.
    void updateData() { updateWidgets(); }
    void update(float dt) override;

    static ActivatorState getActivatorState(const Recipe* recipe);
    static std::string getActivatorStatusLabelText(ActivatorState state);
    static engine::Rgb getActivatorStatusLabelColor(ActivatorState state);

private:
    enum class Work { Unknown, Ready, Running, Cooling };

    struct Ingredient {
        GUICellForCollections* cell = nullptr;
        Gui::Item::VariantButton::Frame* offer = nullptr;  // only for a learned recipe
    };

    GUIFrame* setupRecipeWidgets(int width);
    GUIFrame* setupRecipeItemsWidgets(int width);
    GUIFrame* setupRecipeItemWidgets(int width);
    GUIFrame* setupActionWidgets(int width);

    void updateWidgets();
    void fitList();
    void updateScheme();
    void setupIngredients(bool isLearned);
    void updateIngredients();
    void updateResult();
    void updateAction();
    void updateButton();
    void updateCountdown();
    void showCountdown(double end, double duration, const std::string& text, bool isWork);

    static Work getWork(const Recipe* recipe);
    void work();

    const Recipe* recipe = nullptr;
    bool isHilighted = false;
    Work shownWork = Work::Unknown;
    std::vector<Ingredient> ingredients;
    float timeAccumulator = 0;

    GUIFrame* hintFrame;
    GUIFrame* content;
    GUIListPanel* list;

    GUIFrame* schemeRow;
    GUIItemCell* schemeCell;
    GUILabel* schemeTitle;
    GUILabel* schemeKind;
    GUILabel* schemeStatus;

    GUIFrame* ingredientsBlock;
    GUIItemCell* resultCell;
    GUILabel* resultTitle;
    GUILabel* resultKind;

    GUIFrame* actionFrame;
    Gui::TextButton* button;
    GUIMoney* price;
    GUIFrame* statusFrame;
    GUICustomRichTextView* countdown;
    GUIProgressBar* progressBar;
    GUICustomRichTextView* description;
};

}  // namespace Gui::Professions::Craft
