/*
 * Queues a background task for every font file that fits the screen's resolution and isn't loaded
 * yet. run reads the font, and onTaskDone registers it afterwards.
 */
#include "game/assets/loading/fonts.h"

#include <memory>
#include <string>

#include "engine/files.h"
#include "engine/font.h"
#include "game/core/background_tasks.h"
#include "game/core/image.h"
#include "game/core/utils.h"

namespace {

constexpr char Folder[] = "static/data/font/";

class FontTask : public BackgroundTasks::RunnableTask {
public:
    explicit FontTask(const std::string& path) : path(path) {}

    void run() override { font = engine::Font::read(path); }
    void onTaskDone() override {
        // The task owns itself and is deleted when this method ends, so nothing may touch it
        // later.
        const std::unique_ptr<FontTask> self(this);
        engine::Font::add(path, font);
    }

private:
    const std::string path;
    std::shared_ptr<engine::Font> font;
};

}  // namespace

void readFonts() {
    for (const std::string& name : engine::Files::filesBelow(Folder)) {
        // Of the retina and the plain fonts just one kind is read, as Image::m_retina says.
        const bool isWanted = name.ends_with(".fnt") && Utils::isRetinaName(name) == Image::m_retina;
        if (isWanted && !engine::Font::isLoaded(Folder + name))
            BackgroundTasks::sharedInstance()->addTask(new FontTask(Folder + name));
    }
}
