#include <algorithm>
#include <cmath>

#include "swf/player.h"

namespace swf {

namespace {

/// "bot" for "mobs/bot.swf?ux=3".
std::string textureBase(const std::string& movieName) {
    const std::string file = movieName.substr(movieName.rfind('/') + 1);
    const size_t last = file.find_last_of(".swf");
    return last == std::string::npos || last < 3 ? file : file.substr(0, last - 3);
}

}  // namespace

std::string Movie::textureName(int id) const { return textureBase(name) + "_" + std::to_string(id); }

Definition* Movie::character(int id) const {
    const auto it = characters.find(id);
    return it == characters.end() ? nullptr : it->second.get();
}

int Movie::findExport(const std::string& name) const {
    const auto it =
        std::find_if(exported.begin(), exported.end(), [&](auto& entry) { return entry.first == name; });
    return it == exported.end() ? -1 : it->second;
}

intrusive_ptr<Root> Movie::createRoot() { return engine::adopt(new Root(this)); }

void Movie::PrepareTextures(engine::Array* textures, bool skipOdd, bool dubFirst) {
    if (prepared) return;
    prepared = true;
    if (RenderHandler* handler = renderHandler()) handler->PrepareTextures(this, textures, skipOdd, dubFirst);
}

Root::Root(Movie* movie)
    : source(movie),
      timeline(engine::adopt(new SpriteInstance(movie->timeline()))),
      frameRate(movie->frameRate()),
      background(movie->background) {}

Root::~Root() {
    if (source->player && source->player->root() == this) source->player->setRoot(nullptr);
}

void Root::setBackgroundAlpha(float alpha) { background.a = uint8_t(std::clamp(alpha, 0.0f, 1.0f) * 255); }

void Root::advance(float seconds, bool loop) {
    constexpr float MostFrames = 10'000;
    if (!(seconds > 0)) return;
    waited = std::min(waited + seconds * frameRate, MostFrames);

    int due = int(waited);
    waited -= float(due);
    if (due == 0) return;
    if (source->player && !source->player->isRealtime()) due = 1;
    for (; due > 0; --due) timeline->advance(loop);
}

void Root::display() {
    RenderHandler* handler = renderHandler();
    const Box& stage = source->stageBox();
    if (!handler || stage.width() == 0 || stage.height() == 0) return;
    handler->beginDisplay(background, stage);
    timeline->display({*handler, {}, {}});
    handler->endDisplay();
}

}  // namespace swf
