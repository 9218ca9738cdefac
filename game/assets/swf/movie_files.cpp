#include "game/assets/swf/movie_files.h"

#include "engine/data.h"
#include "game/core/model.h"

namespace {

class PackageFiles : public MovieFiles {
public:
    void readFile(const std::string& name) override {
        const auto data = engine::adopt(engine::Data::fromFile(name));
        EventParams params{{"url", name}, {"success", data != nullptr}, {"retina", false}};
        if (data) params["data"] = data;
        Model::sharedInstance()->scheduleEvent(EvtResourceLoaded, params);
    }
    std::string getLocalPath(const std::string& name) override { return name; }
};

PackageFiles package;
MovieFiles* installed = nullptr;

}  // namespace

MovieFiles& MovieFiles::shared() { return installed ? *installed : package; }
void MovieFiles::install(MovieFiles* source) { installed = source; }
