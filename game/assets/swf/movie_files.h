#pragma once

#include <string>

/// Where the bytes of movies come from.
class MovieFiles {
public:
    virtual ~MovieFiles() = default;
    /// Answers later with EvtResourceLoaded.
    virtual void readFile(const std::string& name) = 0;
    /// Where a file of that name lies if the device has it.
    virtual std::string getLocalPath(const std::string& name) = 0;

    /// The resource manager, until another source is installed.
    static MovieFiles& shared();
    /// Null: the resource manager again. Whoever installs a source takes it back before it goes.
    static void install(MovieFiles* source);
};
