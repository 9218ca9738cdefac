#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <boost/smart_ptr/weak_ptr.hpp>

#include "game/fight/fight_views.h"
#include "game/fight/serv_cmd.h"
#include "game/fight/view/scene/arena.h"
#include "game/fight/view/scene/char.h"

// What only the screen needs, in its turn among the events of the fight. A fighter who has gone meanwhile
// ends the command.

using WeakFighter = boost::weak_ptr<FightUserVO>;

/// He runs away, and makes room.
class EscapeCmd : public BaseServCmd, public EventListener {
public:
    static EscapeCmd* create(const WeakFighter& fighter);
    explicit EscapeCmd(const WeakFighter& fighter);
    void execute() override;
    void result() override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    const WeakFighter fighter;
};

/// His mount dies, and he goes on by foot.
class MountDieCmd : public BaseServCmd, public EventListener {
public:
    static MountDieCmd* create(const WeakFighter& fighter);
    explicit MountDieCmd(const WeakFighter& fighter);
    void execute() override;
    void result() override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    const WeakFighter fighter;
};

/// He appears on the arena.
class LoadCharacterCmd : public BaseServCmd, public EventListener {
public:
    static LoadCharacterCmd* create(const WeakFighter& fighter, Char* figure);
    LoadCharacterCmd(const WeakFighter& fighter, Char* figure);
    void execute() override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    const WeakFighter fighter;
    const boost::intrusive_ptr<Char> figure;
};

class LoadArenaCmd : public BaseServCmd, public EventListener {
public:
    static LoadArenaCmd* create(Arena* arena);
    explicit LoadArenaCmd(Arena* arena);
    void execute() override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    const boost::intrusive_ptr<Arena> arena;
};

/// Goes over to a movement that repeats. The dead stay where they are.
class GotoLoopAnimCmd : public BaseServCmd {
public:
    static GotoLoopAnimCmd* create(const WeakFighter& fighter, const std::string& label);
    GotoLoopAnimCmd(const WeakFighter& fighter, const std::string& label);
    void execute() override;

private:
    const WeakFighter fighter;
    const std::string label;
};

/// After all that was told before, his figure looks as he is by now.
class CatchUpCmd : public BaseServCmd {
public:
    static CatchUpCmd* create(const WeakFighter& fighter);
    explicit CatchUpCmd(const WeakFighter& fighter);
    void execute() override;

private:
    const WeakFighter fighter;
};

/// From now on these show him. Both may be null.
class FightBindAvatarCmd : public BaseServCmd {
public:
    static FightBindAvatarCmd* create(const WeakFighter& fighter, GUIFightIndices* indices,
                                      GUIFightEffects* effects);
    FightBindAvatarCmd(const WeakFighter& fighter, GUIFightIndices* indices, GUIFightEffects* effects);
    void execute() override;

private:
    const WeakFighter fighter;
    const boost::weak_ptr<GUIFightIndices> indices;
    const boost::weak_ptr<GUIFightEffects> effects;
};

/// Whoever shows things and spells looks again whether they can be used.
class ItemStatusDispatchCmd : public BaseServCmd {
public:
    static ItemStatusDispatchCmd* create();
    ItemStatusDispatchCmd() : BaseServCmd("itemStatusDispatch") {}
    void execute() override;
};
