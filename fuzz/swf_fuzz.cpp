/*
 * Loads arbitrary bytes as an SWF movie, then plays its root and, one after the other, the
 * characters it exports. Playing means stepping, jumping between frames and pressing buttons, with
 * the bounds asked for before and after.
 */
#include "swf/player.h"

namespace {

/// Runs a character through a few frames, forwards and back.
void play(swf::Character& character) {
    character.bounds();
    for (int i = 0; i < 5; ++i) character.advance(true);
    if (auto* sprite = character.asSprite()) {
        // First a jump far ahead, then two back towards the start.
        for (int frame : {1000, 1, 0}) sprite->gotoFrame(frame);
    }
    if (auto* button = character.asButton()) button->setMouseState(swf::ButtonInstance::Down);
    character.bounds();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    swf::setFileOpener(engine::Data::fromFile);
    const auto player = engine::adopt(new swf::Player);
    const auto file = engine::adopt(new engine::Data(data, size));
    swf::Movie* movie = player->createMovie(file.get(), "movie.swf");
    if (!movie) return 0;

    const auto root = movie->createRoot();
    root->advance(1);
    play(*root->sprite());
    for (const auto& [name, id] : movie->exports()) {
        swf::Character* placed = root->sprite()->add(movie->character(id), 1);
        // An export that add() returns null for is skipped.
        if (placed) play(*placed);
    }
    return 0;
}
