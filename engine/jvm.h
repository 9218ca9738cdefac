#pragma once

#include <jni.h>

#include <string>

namespace engine {

/// Calls into Java. Without a VM, or when a look-up fails, a call logs and answers empty; a pending Java
/// exception is cleared after each call.
class Jvm {
public:
    static void set(JavaVM* vm);
    static JavaVM* get();
    /// For JNI 1.6, attached to this thread; null without a VM.
    static JNIEnv* environment();

    /// className with slashes: "engine/BaseActivity".
    static void callVoid(const char* className, const char* method, const char* signature, ...);
    static int callInt(const char* className, const char* method, const char* signature, ...);
    static bool callBool(const char* className, const char* method, const char* signature, ...);
    static std::string callString(const char* className, const char* method, const char* signature, ...);

    /// A null reference reads as an empty text.
    static std::string text(JNIEnv* env, jstring string);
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
