#pragma once

#include "engine/loop.h"
#include "engine/sprite.h"

/// The game's only layer: the splash at first, then the main screen, which hears through it of frames and
/// touches.
class MainLayer : public engine::Layer {
public:
    /// Starts the game.
    bool init() override;
    void update(float dt) override;
    void touchesBegan(engine::TouchSet* touches, engine::Event* event) override;
    void touchesMoved(engine::TouchSet* touches, engine::Event* event) override;
    void touchesEnded(engine::TouchSet* touches, engine::Event* event) override;

    /// Takes the splash away.
    void removeBack();
    static std::string splashPicture();

private:
    void showSplash();

    engine::intrusive_ptr<engine::Sprite> back;
};
