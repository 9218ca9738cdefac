#include "engine/jvm.h"

#include <gmock/gmock.h>

#include <mutex>
#include <thread>

#include "desktop/java_vm.h"
#include "engine/log.h"

using namespace engine;
using desktop::Activity;
using testing::ElementsAre;

namespace {

constexpr char Base[] = "engine/BaseActivity", Vesko[] = "com/moonharbour/emberwatchsagahd/VeskoActivity";

/// Java with every line that the VM itself has to say, which is none as long as it is used by its rules.
class Java : public testing::Test {
protected:
    void SetUp() override {
        setLogSink([this](int, const std::string& tag, const std::string& text) {
            std::lock_guard lock(mutex);
            if (tag == "java") complaints += text + "\n";
        });
        ASSERT_TRUE(Activity::start());
        Activity::takeCalls();
    }
    void TearDown() override {
        setLogSink(nullptr);
        EXPECT_EQ(complaints, "");
    }

    std::mutex mutex;
    std::string complaints;
};

}  // namespace

TEST_F(Java, PassesArgumentsAndAnswersBothWays) {
    const std::string text = "Привет, \xF0\x9F\x98\x80 \"friend\"";
    Jvm::callVoid(Vesko, "showFbLogin", "(ILjava/lang/String;)V", 0, text);
    Jvm::callVoid(Base, "webViewSetPos", "(II)V", 10, -20);
    EXPECT_THAT(Activity::takeCalls(), ElementsAre("showFbLogin(0, " + text + ")", "webViewSetPos(10, -20)"));

    Activity::setAnswer("getVersion", text);
    Activity::setVisibleSize(2048, 700);
    Activity::setAnswer("isBillingSupported", "0");
    EXPECT_EQ(Jvm::callString(Base, "getVersion", "()Ljava/lang/String;"), text);
    EXPECT_EQ(Jvm::callInt(Vesko, "getVisibleHeight", "()I"), 700);
    EXPECT_FALSE(Jvm::callBool(Vesko, "isBillingSupported", "()Z"));
    EXPECT_EQ(Device::language().size(), 2u);
}

TEST_F(Java, GoesOnAfterWhatFails) {
    EXPECT_EQ(Jvm::callString("no/such/Class", "getVersion", "()Ljava/lang/String;"), "");
    EXPECT_EQ(Jvm::callInt(Base, "noSuchMethod", "()I"), 0);

    Activity::setAnswer("isFirstPayment", "not a number");
    EXPECT_EQ(Jvm::callInt(Base, "isFirstPayment", "()I"), 0) << "what Java threw is not an answer";
    Activity::setAnswer("isFirstPayment", "1");

    JNIEnv* env = Jvm::environment();
    const jclass error = env->FindClass("java/lang/RuntimeException");
    env->ThrowNew(error, "left behind by someone else");
    env->DeleteLocalRef(error);
    EXPECT_EQ(Jvm::callInt(Base, "isFirstPayment", "()I"), 1);

    EXPECT_EQ(Jvm::text(env, nullptr), "");
}

TEST_F(Java, ServesOtherThreadsAndFreesWhatACallNeeded) {
    std::thread([] {
        for (int i = 0; i < 1000; ++i)
            Jvm::callVoid(Base, "webViewLoadRequest", "(Ljava/lang/String;)V", "a");
    }).join();
    EXPECT_EQ(Activity::takeCalls().size(), 1000u);
}

TEST_F(Java, TheShopDeliversUntilAPurchaseIsConfirmed) {
    static std::vector<std::string> received;
    const auto completed = +[](JNIEnv* env, jclass, jint result, jstring purchase, jstring signature) {
        EXPECT_EQ(result, 0);
        EXPECT_NE(Jvm::text(env, signature), "");
        received.push_back(Jvm::text(env, purchase));
    };
    JNIEnv* env = Jvm::environment();
    const jclass activity = env->FindClass(Vesko);
    const JNINativeMethod method{const_cast<char*>("onPurchaseCompleted"),
                                 const_cast<char*>("(ILjava/lang/String;Ljava/lang/String;)V"),
                                 reinterpret_cast<void*>(completed)};
    ASSERT_EQ(env->RegisterNatives(activity, &method, 1), JNI_OK);

    Jvm::callVoid(Vesko, "buyItem", "(Ljava/lang/String;)V", "gold");
    EXPECT_TRUE(received.empty()) << "not within the call";
    Activity::deliver();
    Activity::deliver();
    ASSERT_EQ(received.size(), 1u);
    EXPECT_THAT(received[0], testing::HasSubstr("gold"));

    Jvm::callVoid(Vesko, "restorePurchases", "()V");
    Activity::deliver();
    EXPECT_THAT(received, ElementsAre(received[0], received[0]));
    Jvm::callVoid(Vesko, "onValidatePurchase", "(Ljava/lang/String;)V", received[0]);
    Jvm::callVoid(Vesko, "restorePurchases", "()V");
    Activity::deliver();
    EXPECT_EQ(received.size(), 2u);

    env->UnregisterNatives(activity);
    env->DeleteLocalRef(activity);
}

TEST(WithoutJava, EveryCallAnswersEmpty) {
    JavaVM* vm = Jvm::get();
    Jvm::set(nullptr);
    EXPECT_EQ(Jvm::environment(), nullptr);
    EXPECT_EQ(Jvm::callInt(Vesko, "getVisibleHeight", "()I"), 0);
    EXPECT_EQ(Device::id(), "");
    Jvm::set(vm);
}
