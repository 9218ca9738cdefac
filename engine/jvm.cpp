#include "engine/jvm.h"

#include <atomic>
#include <boost/locale/encoding_utf.hpp>
#include <cstring>

#include "engine/log.h"

namespace engine {

namespace {

std::atomic<JavaVM*> machine;

/// A thread that ends while it is attached takes the process down on a phone.
struct Attachment {
    JavaVM* vm = nullptr;
    ~Attachment() {
        if (vm && vm == machine) vm->DetachCurrentThread();
    }
};
thread_local Attachment attachment;

bool clearException(JNIEnv* env) {
    if (!env->ExceptionCheck()) return false;
    env->ExceptionDescribe();
    env->ExceptionClear();
    return true;
}

// Java's own UTF-8 writes characters beyond the first 65536, smileys among them, in a way of its own: only
// UTF-16 crosses the border.
jstring newString(JNIEnv* env, const std::string& utf8) {
    const auto units = boost::locale::conv::utf_to_utf<char16_t>(utf8);
    return env->NewString(reinterpret_cast<const jchar*>(units.data()), static_cast<jsize>(units.size()));
}

jvalue toJava(JNIEnv* env, const Jvm::Argument& argument) {
    jvalue value{};
    if (auto* number = std::get_if<int>(&argument)) value.i = *number;
    if (auto* flag = std::get_if<bool>(&argument)) value.z = *flag;
    if (auto* text = std::get_if<std::string>(&argument)) value.l = newString(env, *text);
    if (auto* object = std::get_if<jobject>(&argument)) value.l = *object;
    return value;
}

/// Frees the local references of a call at its end: a native thread never returns to Java, which would.
class LocalFrame {
public:
    LocalFrame(JNIEnv* env, size_t size)
        : env(env), opened(env->PushLocalFrame(static_cast<jint>(size)) == JNI_OK) {}
    ~LocalFrame() {
        if (opened) env->PopLocalFrame(nullptr);
    }
    LocalFrame(const LocalFrame&) = delete;
    LocalFrame& operator=(const LocalFrame&) = delete;

private:
    JNIEnv* env;
    bool opened;
};

}  // namespace

void Jvm::set(JavaVM* vm) { machine = vm; }
JavaVM* Jvm::get() { return machine; }

JNIEnv* Jvm::environment() {
    JavaVM* vm = machine;
    if (!vm) return nullptr;
    void* env = nullptr;
    const jint state = vm->GetEnv(&env, JNI_VERSION_1_6);
    if (state == JNI_EDETACHED && vm->AttachCurrentThread(&env, nullptr) == JNI_OK) {
        attachment.vm = vm;
    } else if (state != JNI_OK) {
        log("no Java environment for this thread: error %d", static_cast<int>(state));
        return nullptr;
    }
    return static_cast<JNIEnv*>(env);
}

Jvm::Answer Jvm::call(const char* className, const char* method, const char* signature,
                      const std::vector<Argument>& arguments) {
    JNIEnv* env = environment();
    if (!env) {
        log("no Java for %s.%s", className, method);
        return {};
    }
    clearException(env);  // left by someone else; Java must not be entered with it
    const LocalFrame frame(env, arguments.size() + 4);
    const jclass type = env->FindClass(className);
    const jmethodID id = type ? env->GetStaticMethodID(type, method, signature) : nullptr;
    if (!id) {
        env->ExceptionClear();
        log("Java has no static %s.%s%s", className, method, signature);
        return {};
    }
    std::vector<jvalue> values;
    for (const auto& argument : arguments) values.push_back(toJava(env, argument));
    if (clearException(env)) return {};  // no memory for a text

    jvalue result{};
    const char kind = std::strrchr(signature, ')')[1];
    switch (kind) {
        case 'V': env->CallStaticVoidMethodA(type, id, values.data()); break;
        case 'I': result.i = env->CallStaticIntMethodA(type, id, values.data()); break;
        case 'Z': result.i = env->CallStaticBooleanMethodA(type, id, values.data()); break;
        case 'L': result.l = env->CallStaticObjectMethodA(type, id, values.data()); break;
        default: log("%s.%s%s: no way to read its answer", className, method, signature);
    }
    if (clearException(env)) return {};
    if (kind == 'L') return {0, text(env, static_cast<jstring>(result.l))};
    return {result.i, {}};
}

std::string Jvm::text(JNIEnv* env, jstring string) {
    if (!string) return {};
    std::u16string units(env->GetStringLength(string), u'\0');
    env->GetStringRegion(string, 0, static_cast<jsize>(units.size()), reinterpret_cast<jchar*>(units.data()));
    return boost::locale::conv::utf_to_utf<char>(units);
}

JavaText::JavaText(const std::string& utf8) {
    JNIEnv* env = Jvm::environment();
    if (!env) return;
    clearException(env);
    string = newString(env, utf8);
    clearException(env);
}

JavaText::~JavaText() {
    if (!string) return;
    if (JNIEnv* env = Jvm::environment()) env->DeleteLocalRef(string);
}

namespace {
constexpr char Activity[] = "engine/BaseActivity", Text[] = "()Ljava/lang/String;";
}

std::string Device::macAddress() { return Jvm::callString(Activity, "getMacAddress", Text); }
std::string Device::language() { return Jvm::callString(Activity, "getLanguage", Text); }
std::string Device::id() { return Jvm::callString(Activity, "getDeviceId", Text); }

}  // namespace engine
