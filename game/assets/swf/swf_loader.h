#pragma once

#include <boost/function.hpp>
#include <string>

#include "game/assets/resources/file_request.h"
#include "game/assets/swf/swf_definition.h"

/// Fetches a movie, prepares it and says when it can be shown.
class TSWFLoader {
public:
    ~TSWFLoader() { reset(); }

    /// True when the file is asked for; false when it is on its way or here already.
    bool startLoad(const std::string& name);
    /// Called by the owner in every frame.
    void update();
    /// Null until the file has come; to be shown when the loading is complete.
    TSWFDefinition* getDefinition() const { return definition.get(); }
    /// Called from update(), once after each startLoad() that answered true.
    void setOnLoadCompleteFunc(boost::function<void()> function) { onLoadComplete = std::move(function); }
    /// Called instead when the movie can't be had. It can still come, and then it is complete. The next start
    /// asks for it at once.
    void setOnLoadFailedFunc(boost::function<void()> function) { onLoadFailed = std::move(function); }
    void reset();

private:
    void letGo();
    void fail();

    FileRequest file;
    engine::intrusive_ptr<TSWFDefinition> definition;
    std::string name;
    bool isComplete = false, hasFailed = false;
    boost::function<void()> onLoadComplete, onLoadFailed;
};
