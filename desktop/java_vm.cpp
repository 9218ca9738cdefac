#include "desktop/java_vm.h"

#include <cstdarg>
#include <mutex>
#include <sstream>

#include "engine/jvm.h"
#include "engine/log.h"

namespace desktop {

namespace {

constexpr char Base[] = "engine/BaseActivity", Vesko[] = "com/moonharbour/emberwatchsagahd/VeskoActivity";

/// The VM speaks only when something is wrong, and in pieces of lines.
jint logVmMessage(FILE*, const char* format, va_list arguments) {
    static std::mutex mutex;
    static std::string line;
    char piece[2048];
    const int length = std::vsnprintf(piece, sizeof piece, format, arguments);

    // The head of a stack trace; Java itself writes the rest, to stderr.
    if (std::string_view(piece).starts_with("Exception in thread")) return length;

    std::lock_guard lock(mutex);
    line += piece;
    if (!line.empty() && line.back() == '\n') {
        line.pop_back();
        engine::androidLog(engine::LogError, "java", "%s", line.c_str());
        line.clear();
    }
    return length;
}

/// Answers the environment of this thread.
JNIEnv* startVm() {
    JavaVMOption options[] = {
        {const_cast<char*>("-Djava.class.path=" CLASS_DIR), nullptr},
        {const_cast<char*>("-Dvesko.library=" VESKO_LIBRARY), nullptr},
        {const_cast<char*>("-Xcheck:jni"), nullptr},
        {const_cast<char*>("-Xrs"), nullptr},  // Ctrl+C ends the game, not only Java
        {const_cast<char*>("-Xmx32m"), nullptr},
        {const_cast<char*>("-XX:+UseSerialGC"), nullptr},
        {const_cast<char*>("-XX:+ErrorFileToStderr"), nullptr},
        {const_cast<char*>("vfprintf"), reinterpret_cast<void*>(logVmMessage)},
    };
    JavaVMInitArgs settings{JNI_VERSION_1_6, std::size(options), options, JNI_FALSE};
    JavaVM* vm = nullptr;
    void* env = nullptr;
    return JNI_CreateJavaVM(&vm, &env, &settings) == JNI_OK ? static_cast<JNIEnv*>(env) : nullptr;
}

}  // namespace

bool Activity::start() {
    static const bool started = [] {
        JNIEnv* env = startVm();
        if (!env) return false;
        const jclass activity = env->FindClass(Vesko);
        if (!activity) {
            env->ExceptionDescribe();
            env->ExceptionClear();
        }
        env->DeleteLocalRef(activity);
        return activity != nullptr;
    }();
    return started;
}

std::vector<std::string> Activity::takeCalls() {
    std::istringstream text(engine::Jvm::callString(Base, "takeCalls", "()Ljava/lang/String;"));
    std::vector<std::string> calls;
    for (std::string line; std::getline(text, line);) calls.push_back(line);
    return calls;
}

void Activity::setAnswer(const std::string& method, const std::string& answer) {
    engine::Jvm::callVoid(Base, "setAnswer", "(Ljava/lang/String;Ljava/lang/String;)V", method, answer);
}

void Activity::setVisibleSize(int width, int height) {
    setAnswer("getVisibleWidth", std::to_string(width));
    setAnswer("getVisibleHeight", std::to_string(height));
}

void Activity::deliver() { engine::Jvm::callVoid(Base, "deliver", "()V"); }

}  // namespace desktop
