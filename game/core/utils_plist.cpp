#include <memory>
#include <optional>

#include "engine/containers.h"
#include "engine/data.h"
#include "engine/xml.h"
#include "game/core/background_tasks.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/core/utils.h"

using engine::Data;
using engine::Dictionary;
using engine::intrusive_ptr;
using engine::XmlNode;

namespace {

/// Atlases nest three levels; what lies deeper than this was made to overflow the stack.
constexpr int MaxDepth = 64;

void readDict(Dictionary& dictionary, const XmlNode& node, int depth);

/// Null for kinds that aren't read.
intrusive_ptr<engine::Object> readValue(const XmlNode& node, int depth) {
    const std::string kind = node.name();
    if (kind == "string" || kind == "integer" || kind == "real") {
        return engine::adopt(new engine::String(node.text()));
    }
    if (kind == "true" || kind == "false") {
        return engine::adopt(new engine::String(kind == "true" ? "1" : "0"));
    }
    if (kind != "dict" || depth == MaxDepth) return {};
    const auto dictionary = engine::adopt(new Dictionary);
    readDict(*dictionary, node, depth + 1);
    return dictionary;
}

void readDict(Dictionary& dictionary, const XmlNode& node, int depth) {
    std::optional<std::string> key;
    for (const XmlNode& child : node.children()) {
        if (child.name() == "key") {
            key = child.text();
            continue;
        }
        if (!key) continue;
        if (const auto value = readValue(child, depth)) dictionary.add(*key, value.get());
    }
}

/// Works on a file's bytes and announces the result together with where they came from.
template <class Result>
class DataTask : public BackgroundTasks::RunnableTask {
public:
    DataTask(const std::string& url, Data* input) : url(url), input(input) {}

protected:
    void finish(Evt evt, const char* key) {
        const std::unique_ptr<DataTask> self(this);
        Model::sharedInstance()->scheduleEvent(evt, {{"url", url}, {key, result}});
    }

    const std::string url;
    const intrusive_ptr<Data> input;
    intrusive_ptr<Result> result;
};

}  // namespace

class Utils::XMLParsingTask : public DataTask<Dictionary> {
    using DataTask::DataTask;
    void run() override { result = engine::adopt(dictionaryWithDataThreadSafe(input.get())); }
    void onTaskDone() override { finish(EvtXmlParsed, "dict"); }
};

class Utils::UnzipTask : public DataTask<Data> {
    using DataTask::DataTask;
    void run() override { result = engine::adopt(engine::inflateContainer(input.get())); }
    void onTaskDone() override { finish(EvtDataUnzipped, "data"); }
};

void Utils::parseDict(Dictionary& dictionary, const XmlNode& node) { readDict(dictionary, node, 0); }

Dictionary* Utils::dictionaryWithDataThreadSafe(const Data* data) {
    if (!data) return nullptr;
    auto dictionary = engine::adopt(new Dictionary);
    parseDict(*dictionary, engine::parseXml(data->bytes(), data->size(), "plist").child("dict"));
    return dictionary.detach();
}

Dictionary* Utils::dictionaryWithData(const Data* data) {
    Dictionary* const dictionary = dictionaryWithDataThreadSafe(data);
    if (dictionary) dictionary->autorelease();
    return dictionary;
}

void Utils::dictionaryWithDataAsync(const std::string& url, Data* data) {
    if (data) BackgroundTasks::sharedInstance()->addTask(new XMLParsingTask(url, data));
}

void Utils::unzipDataAsync(const std::string& url, Data* data) {
    if (data) BackgroundTasks::sharedInstance()->addTask(new UnzipTask(url, data));
}
