/*
 * Chooses and plays the sound for a label that a figure begins. Heroes use single files, whose
 * names are put together from weapon, body, gender or school of magic. Other fighters use a bundle
 * that load() asks for and that arrives later through a callback; until then they are silent.
 * clear() belongs between two fighters, so that one doesn't sound like the last.
 */
#include "game/fight/view/scene/char_sounds.h"

#include "engine/sound.h"
#include "game/app/world.h"
#include "game/assets/resources/tar_extractor.h"
#include "game/core/utils.h"
#include "game/data/bots.h"
#include "game/data/items.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/scene/model_mc.h"
#include "game/model/user_vo.h"

using namespace ModelLabels;

namespace {

bool isAttack(const std::string& label) {
    return label == ATTACK_1 || label == ATTACK_2 || label == ATTACK_3;
}
bool isWound(const std::string& label) { return label == WOUND_1 || label == WOUND_2; }

/// One of three voices.
std::string voice(const char* sound, const FightUserVO& fighter) {
    // With "wound" and the number 2 this gives "wound_2_" and the name of the gender.
    return std::string(sound) + "_" + std::to_string(Utils::getRandom(1, 3)) + "_" + fighter.getGenderName();
}

}  // namespace

void CharSounds::load(const FightUserVO& fighter) {
    const BotTpl* const bot = fighter.getBotArticle();
    // Heroes need no bundle, and a bot that names none stays without sounds of its own.
    if (fighter.getHumanoid() || !bot || bot->fightSoundsMobile.empty()) return;
    file.ask(bot->fightSoundsMobile, [this](engine::Data* data, bool) { setSoundData(data); });
}

void CharSounds::clear() {
    // The request goes too, as its callback would fill the bundle for a fighter who has left.
    file.forget();
    bundle = nullptr;
}

void CharSounds::modelPlaySound(const std::string& label, const FightUserVO& fighter,
                                const FightUserVO* attacker, const ItemTpl* spell) {
    const bool isHero = fighter.getHumanoid();
    if (!isHero && !fighter.getBotArticle()) return;
    // For a bot this only tells playSound() that the sound isn't a single file; the data come from
    // the bundle.
    const std::string folder = isHero ? SOUNDSFILE : fighter.getBotArticle()->fightSoundsMobile;
    if (label == ENTER || label == ESCAPE || label == DODGE) playSound(folder, label);

    if (!isHero) {
        // Bots have one sound for a label, named like the label itself, with no regard to weapon
        // or attacker.
        if (isAttack(label) || isWound(label) || label == BLOCK || label == DIE ||
            label.find(SPELL) != std::string::npos)
            playSound(folder, label);
    } else if (isAttack(label)) {
        playSound(folder, voice("attack_voice", fighter));
        playSound(folder, "attack_swing_" + fighter.getRightHandSound());
    } else if (label == BLOCK) {
        // The name needs the weapons of both sides, so without an attacker a block is silent.
        if (attacker)
            playSound(folder, "block_" + fighter.getLeftHandSound() + "_vs_" + attacker->getRightHandSound());
    } else if (isWound(label)) {
        playSound(folder, voice("wound", fighter));
        // Unlike a block, a wound is still heard without an attacker, but only as the voice.
        if (attacker)
            playSound(folder,
                      "attack_contact_" + fighter.getBodySound() + "_vs_" + attacker->getRightHandSound());
    } else if (label == DIE) {
        playSound(folder, label + "_" + fighter.getGenderName());
    } else if (spell) {
        std::string school = World::sharedInstance()->getFightConstKey("dmgType", spell->spellDmgType);
        // This spell keeps its school only for "life"; with any other the name becomes
        // "spell_7_default".
        if (label == "spell_7" && school != "life") school = "default";
        playSound(folder, label + "_" + school);
    }
}

void CharSounds::playSound(const std::string& folder, const std::string& name) {
    // The music setting silences these sounds as well.
    if (!World::sharedInstance()->user()->isMusicEnabled()) return;
    if (folder == SOUNDSFILE) return engine::Sound::shared().playEffect(folder + name + ".mp3");
    // No bundle, or no such sound in it, means silence and not an error.
    engine::Data* const sound = bundle ? TarExtractor(bundle.get()).extractNoCopy(name + ".mp3") : nullptr;
    if (sound) engine::Sound::shared().playEffect(sound);
}
