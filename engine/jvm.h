#pragma once

#include <jni.h>

#include <string>
#include <variant>
#include <vector>

namespace engine {

/// Calls into Java. Without a VM, or when a look-up fails, a call logs and answers empty; a pending Java
/// exception is cleared after each call.
class Jvm {
public:
    using Argument = std::variant<int, bool, std::string, jobject>;

    static void set(JavaVM* vm);
    static JavaVM* get();
    /// For JNI 1.6, attached to this thread; null without a VM.
    static JNIEnv* environment();

    /// className with slashes: "engine/BaseActivity". Texts are passed as they are: no jstring needed.
    template <class... Arguments>
    static void callVoid(const char* className, const char* method, const char* signature,
                         const Arguments&... arguments) {
        call(className, method, signature, {arguments...});
    }
    template <class... Arguments>
    static int callInt(const char* className, const char* method, const char* signature,
                       const Arguments&... arguments) {
        return call(className, method, signature, {arguments...}).number;
    }
    template <class... Arguments>
    static bool callBool(const char* className, const char* method, const char* signature,
                         const Arguments&... arguments) {
        return call(className, method, signature, {arguments...}).number != 0;
    }
    template <class... Arguments>
    static std::string callString(const char* className, const char* method, const char* signature,
                                  const Arguments&... arguments) {
        return call(className, method, signature, {arguments...}).text;
    }

    /// A null reference reads as an empty text.
    static std::string text(JNIEnv* env, jstring string);

private:
    struct Answer {
        int number = 0;
        std::string text;
    };
    static Answer call(const char* className, const char* method, const char* signature,
                       const std::vector<Argument>& arguments);
};

/// A Java string for the time of a call.
class JavaText {
public:
    explicit JavaText(const std::string& utf8);
    ~JavaText();
    JavaText(const JavaText&) = delete;
    JavaText& operator=(const JavaText&) = delete;
    operator jstring() const { return string; }

private:
    jstring string = nullptr;
};

struct Device {
    static std::string macAddress();
    /// Two letters.
    static std::string language();
    static std::string id();
};

}  // namespace engine
