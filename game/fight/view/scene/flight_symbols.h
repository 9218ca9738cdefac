#pragma once

#include "game/core/amf.h"
#include "game/gui/widgets/frame.h"

class GUILabel;
class GUILazySprite;

/// How far a text has risen, and how much of it is still seen: step by step, one for each frame of a figure.
class Flight {
public:
    static constexpr int Steps = 42;

    /// True when a new step begins.
    bool update(float dt);
    bool isDone() const { return step >= Steps; }
    float rise() const;
    float visibility() const;

private:
    int step = 0;
    float timer = 0;
};

/// What a blow has done, rising from the one who was hit.
class FlightSymbols : public GUIFrame {
public:
    /// side: 1 for the left fighter, -1 for the right one.
    static FlightSymbols* flightSymbols(const core::Amf& hit, int side, float height);
    FlightSymbols(const core::Amf& hit, int side, float height);
    ~FlightSymbols() override;

    void update(float dt) override;
    bool isDone() const { return flight.isDone(); }

private:
    void addSprite(const std::string& picture);
    void addIcons(const core::Amf& hit, const std::string& icon);
    void addAmount(const core::Amf& hit);
    void makeRoom();
    void reposition();

    const int side;
    const float height;
    const long targetId;
    Flight flight;
    float scale, targetX = 0;
    GUIFrame* row;
    GUILazySprite* masteryIcon = nullptr;
};

/// The mana that the player has gained, rising from its bar.
class FlightMana : public GUIFrame {
public:
    static FlightMana* flightMana(long mana) { return engine::create<FlightMana>(mana); }
    explicit FlightMana(long mana);

    void update(float dt) override;
    bool isDone() const { return flight.isDone(); }

private:
    Flight flight;
    GUILabel* label;
};
