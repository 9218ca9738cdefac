#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/containers.h"

namespace engine {
class Data;
class XmlNode;
}  // namespace engine

/// Small helpers that the whole game uses. Texts are UTF-8.
class Utils {
public:
    // Paths. An extension begins at the first "." of the whole path: "a.b.png" is a "b.png".
    static std::string getFileName(const std::string& path);
    static std::string getFolderName(const std::string& path);
    static std::string getFileExtension(const std::string& path);
    static std::string getFullPathWithoutExtension(const std::string& path);
    static std::string getFileNameWithoutExtension(const std::string& path);
    /// "ui/btn.png" and "ui/btn@2x.png".
    static std::string getRetinaName(const std::string& path);
    static bool isRetinaName(const std::string& path);
    static std::string getNotRetinaName(const std::string& path);

    // Files. Paths that begin with "static/" lie in the package.
    static bool isFileExists(const std::string& path);
    static int deleteFile(const std::string& path);
    /// Writes a file below the writable folder. Answers its full path, or an empty text when it failed; then
    /// an older file of that name is still there. Safe on workers.
    static std::string saveData(const std::string& path, const void* bytes, size_t length);
    static std::string saveData(const std::string& path, const engine::Data* data);
    /// The files directly in a folder, but those whose "/name" contains skip (an empty skip: all).
    static std::vector<std::string> getFilesInDir(const std::string& dir, const std::string& skip);
    static void recursiveDelete(const std::string& path);

    // Texts.
    static std::vector<std::string>& split(const std::string& text, char delimiter,
                                           std::vector<std::string>& out);
    static std::vector<std::string> split(const std::string& text, char delimiter);
    /// The same with a blank after each piece.
    static std::vector<std::string>& split2(const std::string& text, char delimiter,
                                            std::vector<std::string>& out);
    static std::vector<std::string> split2(const std::string& text, char delimiter);
    static std::string join(const std::vector<std::string>& texts, const std::string& separator);
    /// Takes the first line out of the text.
    static std::string cutLine(std::string& text, char delimiter);
    /// What follows the marker, up to one of the stop characters.
    static std::string parseString(const std::string& text, const std::string& marker,
                                   const std::string& stops);
    static std::string replaceString(std::string text, const std::string& old,
                                     const std::string& replacement);
    /// ASCII letters only.
    static std::string strlwr(std::string text);
    static std::string strupr(std::string text);
    /// The letters of the game's languages too.
    static std::string to_upper_copy(const std::string& text);
    static std::wstring to_upper_copy(std::wstring text);

    // Numbers.
    static std::string itoa(int value);
    static std::string ftoa(double value, int places);
    static std::string intToHexStr(int value);
    /// A duration as "1 д. 3 ч." or, compact, "1д3ч", with at most limit units.
    static std::string secondsToStr(int seconds, bool compact, int limit);
    static uint32_t jenkinsHash(const void* bytes, size_t length);
    static uint32_t hash(const std::string& text);
    /// From a to b, both included.
    static int getRandom(int a, int b);
    /// From 0 up to, but not including, 1.
    static float mathRandom();
    /// Milliseconds since 1970.
    static double msTime();
    static float interpolate(float a, float b, float t, float total);
    /// The single bits of a mask, lowest first.
    static std::vector<long> isBitVal(long mask);
    /// Red in the lowest byte; 0 for an unknown name.
    static int colorFromString(const std::string& name);

    // Engine objects.
    /// Null arrays count as empty; with one of them the other itself is the answer.
    static engine::Array* concatArray(engine::Array* first, engine::Array* second);
    static int readInt(const engine::XmlNode& node, const char* name, int missing);
    static float readFloat(const engine::XmlNode& node, const char* name, float missing);
    static std::string readString(const engine::XmlNode& node, const char* name, const std::string& missing);

    // Property lists and packed data.
    /// Numbers and flags ("1", "0") are texts; arrays are left out. Null without data.
    static engine::Dictionary* dictionaryWithData(const engine::Data* data);
    /// Safe on workers; the caller owns the result.
    static engine::Dictionary* dictionaryWithDataThreadSafe(const engine::Data* data);
    static void parseDict(engine::Dictionary& dictionary, const engine::XmlNode& node);
    /// On the background worker; EvtXmlParsed and EvtDataUnzipped bring the result.
    static void dictionaryWithDataAsync(const std::string& url, engine::Data* data);
    static void unzipDataAsync(const std::string& url, engine::Data* data);

private:
    class XMLParsingTask;
    class UnzipTask;
};
