// What the activity calls, always on the thread that draws, and the application that it starts.

#include <cstdlib>

#include "engine/clock.h"
#include "engine/jvm.h"
#include "engine/log.h"
#include "engine/loop.h"
#include "engine/screen.h"
#include "game/app/main_layer.h"
#include "game/app/vesko_platforms.h"
#include "game/app/vesko_store.h"
#include "game/assets/resources/resource_manager.h"

using engine::Jvm;
using engine::Loop;
using engine::Screen;

namespace {

// Ties the engine's life cycle to the game: launching builds the main layer and hands it to the
// loop, and a layer that fails to start makes launched() return false before the loop runs.
class VeskoApplication : public engine::Application {
    bool launched() override {
        // Comes before the layer, whose init() chooses the splash picture by isRetina().
        Screen::shared().setRetinaSupport(true);
        auto* const layer = engine::create<MainLayer>();
        if (!layer->init()) return false;
        Loop::shared().run(layer);
        return true;
    }

    void enteredBackground() override {
        Loop::shared().pause();
        // Android may kill a process in the background without further notice, so the cache is
        // saved now.
        ResourceManager::sharedInstance()->saveFileCacheIfChanged();
    }

    void enteredForeground() override { Loop::shared().resume(); }
};

}  // namespace

extern "C" {

JNIEXPORT jint JNI_OnLoad(JavaVM* vm, void*) {
    // Has to come before environment(), which needs the machine to ask for this thread's
    // environment.
    Jvm::set(vm);
    if (!Jvm::environment()) {
        engine::androidLog(engine::LogDebug, "Vesko", "%s", "ERROR: GetEnv failed\n");
        // Makes loading the library fail on the Java side.
        return JNI_ERR;
    }
    engine::androidLog(engine::LogDebug, "Vesko", "%s%p", "In native main JNI_OnLoad, javavm: ", vm);
    return JNI_VERSION_1_6;
}

JNIEXPORT void JNI_OnUnload(JavaVM*, void*) { Jvm::set(nullptr); }

/// The first surface starts the game; every later one has lost what was on the graphics chip.
JNIEXPORT void Java_engine_BaseActivity_surfaceReady(JNIEnv*, jclass, jint width, jint height) {
    engine::guarded("surface", [&] {
        // An open screen means that the game already runs: it is restored and the lambda ends, so
        // the application isn't started twice.
        if (Screen::shared().isOpen()) return Screen::shared().restore();
        Screen::shared().open(width, height);
        srand48(engine::Clock::now().time_since_epoch().count());  // other numbers in every start
        // Static, so that it outlives this call and can still hear of the background and the
        // foreground.
        static VeskoApplication application;
        application.run();
    });
}

// Only logs the visible size; the game itself isn't told.
JNIEXPORT void Java_engine_BaseActivity_keyboardClosed(JNIEnv*, jclass) {
    engine::androidLog(engine::LogError, "Vesko", "~~~~~ W, H = %d, %d", VeskoPlatforms::getVisibleWidth(),
                       VeskoPlatforms::getVisibleHeight());
}

// The virtual machine finds this function by its name, made of package, class and method, so a
// change on the Java side must be repeated here.
JNIEXPORT void Java_com_moonharbour_emberwatchsagahd_VeskoActivity_onFbOLOLO(JNIEnv* env, jclass, jint kind,
                                                                             jstring email, jstring shard) {
    engine::guarded("social login", [&] {
        // The string references end with this native call, so their text is taken out here.
        VeskoPlatforms::Facebook::onLogin(kind, Jvm::text(env, email), Jvm::text(env, shard));
    });
}

// Of the five strings only the product and its localized price are passed on; the unnamed ones
// keep the signature in step with Java.
JNIEXPORT void Java_com_moonharbour_emberwatchsagahd_VeskoActivity_setProductInfo(
    JNIEnv* env, jclass, jstring product, jstring, jstring, jstring localizedPrice, jstring) {
    engine::guarded("product", [&] {
        VeskoStore::sharedInstance()->setProductInfo(Jvm::text(env, product), Jvm::text(env, localizedPrice));
    });
}

JNIEXPORT void Java_com_moonharbour_emberwatchsagahd_VeskoActivity_onPurchaseCompleted(JNIEnv* env, jclass,
                                                                                       jint result,
                                                                                       jstring purchase,
                                                                                       jstring signature) {
    engine::guarded("purchase", [&] {
        // A result of 0 counts as success; other results are handed on as well, with false.
        VeskoStore::sharedInstance()->addTransaction(Jvm::text(env, purchase), Jvm::text(env, signature),
                                                     result == 0);
    });
}

}  // extern "C"
