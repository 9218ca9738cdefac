#pragma once

#include <set>
#include <string>
#include <vector>

namespace engine {

/// Relative paths are package files, below "assets/" of the package; absolute ones lie on the disk.
/// The package is a list of folders or ZIP archives, searched in order: a later start can put files of its
/// own in front.
class Files {
public:
    static void setPackage(std::vector<std::string> foldersOrArchives);
    static void setWritablePath(std::string folder);

    /// Ends in "/".
    static std::string writablePath();
    /// The folder or archive that is searched last, without "assets/".
    static std::string packagePath();
    /// path: "assets/..."
    static bool isInPackage(const std::string& path);
    /// The path on the disk of a package file or folder; unchanged when it has none: it is missing or lies in
    /// an archive.
    static std::string fullPath(const std::string& path);
    static bool exists(const std::string& path);
    /// All files below a folder of the package, with their paths in it. folder: "static/sounds/"
    static std::set<std::string> filesBelow(const std::string& folder);
    /// False when it can't be read; safe on workers.
    static bool read(const std::string& path, std::vector<unsigned char>& bytes);
};

}  // namespace engine
