#pragma once

#include <string>

#include "game/gui/widgets/widget.h"

class GUILabel;

/// A horizontal bar that is filled from the left, with or without a text on it.
class GUIProgressBar : public GUIWidget {
public:
    /// Skins come with addTileset() and setFillTileset().
    static GUIProgressBar* progressBar(const engine::Size& size);
    static GUIProgressBar* progressBarWithText(const engine::Size& size, const std::string& text,
                                               const std::string& font);
    /// As high as its background.
    static GUIProgressBar* progressBar(float width, const std::string& backgroundPattern,
                                       const std::string& fillPattern);
    // With ornaments at the ends, or a frame around the bar.
    static GUIProgressBar* progressBarBigWithLeftRightDecor(float width);
    static GUIProgressBar* progressBarHugeWithLeftRightDecor(float width, const engine::Rgb& fillColor);
    static GUIProgressBar* progressSmallWithLeftRightDecor(float width, const engine::Rgb& fillColor);

    explicit GUIProgressBar(const engine::Size& size);
    GUIProgressBar(const engine::Size& size, const std::string& text, const std::string& font);
    ~GUIProgressBar() override;

    /// 0 to 100. force: also when it is the same as before.
    void setProgress(int percent, bool force = false);
    int getProgress() const { return progress; }
    void setProgressText(const std::string& text);
    void setProgressTextColor(const engine::Rgb& color);
    virtual void setFillTileset(Tileset* tileset);
    void setFillTilesetColor(const engine::Rgb& color);
    void setWidthAndHeight(int width, int height) override;

private:
    static GUIProgressBar* framedBar(float width, const std::string& skin, const std::string& frame,
                                     const engine::Rgb& fillColor, int borderX, int borderY);
    GUILabel& getLabel();

    engine::intrusive_ptr<Tileset> fill;
    GUILabel* label = nullptr;
    std::string font;
    int progress = 0;
};
