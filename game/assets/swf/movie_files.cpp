/*
 * Hands out the installed source of movie files, or a fixed one that passes requests on to the
 * resource manager.
 */
#include "game/assets/swf/movie_files.h"

#include "game/assets/resources/resource_manager.h"

namespace {

class AllFiles : public MovieFiles {
public:
    void readFile(const std::string& name) override { ResourceManager::sharedInstance()->readFile(name); }
    std::string getLocalPath(const std::string& name) override {
        return ResourceManager::sharedInstance()->getLocalPath(name);
    }
};

AllFiles allFiles;
// Only borrowed: nothing here deletes it.
MovieFiles* installed = nullptr;

}  // namespace

MovieFiles& MovieFiles::shared() { return installed ? *installed : allFiles; }
void MovieFiles::install(MovieFiles* source) { installed = source; }
