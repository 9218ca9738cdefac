#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <string>

#include "engine/data.h"
#include "game/assets/resources/file_request.h"

class FightUserVO;
struct ItemTpl;

/// How a fighter sounds: heroes by voice, weapon and body, bots from a bundle of their own.
class CharSounds {
public:
    static constexpr char SOUNDSFILE[] = "static/data/sounds/";

    /// The next fighter of the figure.
    void load(const FightUserVO& fighter);
    void clear();

    /// A label of the figure begins. attacker: who has hit him; spell: the last one that he cast or felt.
    /// Both may be null.
    void modelPlaySound(const std::string& label, const FightUserVO& fighter, const FightUserVO* attacker,
                        const ItemTpl* spell);
    void playSound(const std::string& folder, const std::string& name);
    void setSoundData(engine::Data* value) { bundle = value; }

private:
    FileRequest file;
    boost::intrusive_ptr<engine::Data> bundle;
};
