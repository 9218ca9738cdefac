#include "engine/types.h"
#include "game/net/news_in_order.h"
#include "game/net/reply_frames.h"
#include "tests/net/game_session.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using Session = GameSession;

/// A frame with one number in it, cut off or with another length than it says.
std::vector<char> frame(char number, int missing = 0) {
    std::vector<char> bytes{0, 0, 0, 2, 4, number};
    bytes.resize(bytes.size() - missing);
    return bytes;
}

TEST(ReplyFrames, AreReadAsFarAsTheyAreComplete) {
    const std::vector<char> undecodable{0, 0, 0, 1, 99}, endless{'\xff', '\xff', '\xff', '\xff', 4, 1};
    const struct {
        std::vector<std::vector<char>> parts;
        std::vector<long> numbers;
        bool isCutShort = false;
    } cases[] = {
        {{}, {}},
        {{frame(1), frame(2)}, {1, 2}},
        {{frame(1), undecodable, frame(2)}, {1, 2}},
        {{frame(1), frame(2, 1)}, {1}, true},
        {{frame(1), frame(2, 2)}, {1}, true},
        {{frame(1), frame(2, 4)}, {1}, true},
        {{frame(1), endless, frame(2)}, {1}, true},
    };
    for (const auto& [parts, numbers, isCutShort] : cases) {
        std::vector<char> body;
        for (const auto& part : parts) body.insert(body.end(), part.begin(), part.end());
        std::vector<long> found;
        const ReplyFrames reply = readReplyFrames(body);
        for (const core::Amf& value : reply.frames) found.push_back(value);
        EXPECT_EQ(found, numbers) << testing::PrintToString(body);
        EXPECT_EQ(reply.isCutShort, isCutShort) << testing::PrintToString(body);
    }
}

TEST_F(Session, LogsInEntersAndHearsOfTheWorld) {
    session().actionLogin("rowan@example.com", "rowan");
    const auto login = next<Vesko::Login::Event::ActionLogin>(BaseEvent::TypeActionLogin);
    ASSERT_TRUE(login && login->status);
    EXPECT_EQ(login->email, "rowan@example.com");
    EXPECT_EQ(login->users->get(102)->nick, "Sorrel");
    EXPECT_EQ(session().sendAmf({}), -1);

    session().actionEnter(login->cookies, 102, "mobile");
    ASSERT_TRUE(next(BaseEvent::TypeActionEnter));
    EXPECT_EQ(session().getSeq(), 1);
    session().enter();
    const auto reply = next(BaseEvent::TypeEnter);
    ASSERT_TRUE(reply);
    EXPECT_EQ(reply->getSeq(), 1);
    EXPECT_NEAR(session().serverTime, engine::timeOfDay().seconds, 1);
    EXPECT_EQ(reply->getEvtTime(), session().serverTime);
    const auto state = next(BaseEvent::TypeUserInfo);  // came with the reply
    ASSERT_TRUE(state);
    EXPECT_EQ(state->getOwnerPackage(), reply->getEvtName());
    EXPECT_EQ(std::string(state->getAmf()["nick"]), "Sorrel");

    events.clear();
    for (const std::string text : {"first", "second"}) {  // the long poll begins again
        server.control("event", R"({"evt": "chatMessage", "msg": ")" + text + "\"}");
        const auto message = next(BaseEvent::TypeChatMessage);
        ASSERT_TRUE(message);
        EXPECT_EQ(std::string(message->getAmf()["msg"]), text);
    }
}

TEST_F(Session, TellsThePlayerWhyHeIsRefused) {
    session().actionLogin("rowan@example.com", "guess");
    const auto login = next<Vesko::Login::Event::ActionLogin>(BaseEvent::TypeActionLogin);
    ASSERT_TRUE(login);
    EXPECT_FALSE(login->status);
    EXPECT_EQ(login->error, "Wrong e-mail or password");
    ASSERT_EQ(alerts.size(), 1u);
    EXPECT_EQ(alerts[0].text, "\"Wrong e-mail or password\"");
    EXPECT_EQ(alerts[0].buttonTitle, "");

    play();
    Vesko::Network::Default::Request::processLink(77777, false);
    ASSERT_TRUE(next(BaseEvent::TypeCommonReply));
    EXPECT_EQ(alerts.back().text, "\"You can't go there from here\"");
}

TEST_F(Session, SendsACommandAgainWhenItsAnswerWasLost) {
    play();
    server.control("received");
    server.control("drop?kind=command&times=2");
    Vesko::Network::Default::Request::useItem("none", "bag");
    const auto reply = next(BaseEvent::TypeCommonReply);
    ASSERT_TRUE(reply);
    EXPECT_EQ(reply->getSeq(), 2);
    const std::string same = R"({"cmd": "useItem", "id": "none", "place": "bag", "seq": 2})"
                             "\n";
    EXPECT_EQ(server.control("received?kind=command"), same + same + same);
    EXPECT_THAT(errors, ElementsAre());
}

TEST_F(Session, OffersToRestoreTheConnectionAfterThreeFailures) {
    play();
    server.control("error?kind=command&times=3&code=500");
    session().ping();
    ASSERT_TRUE(soon([&] { return !alerts.empty(); }));
    EXPECT_THAT(errors, ElementsAre(HasSubstr("not200StatusCode")));
    EXPECT_EQ(alerts[0].text, "Потеряно соединение с сервером. Нажмите восстановить.");
    EXPECT_EQ(alerts[0].buttonTag, NetServices::ReconnectTag);
    EXPECT_EQ(session().sendAmf({}), -1);

    // The server refuses at first.
    server.control("refuse?error=Later");
    ConnectionKeeper::sharedInstance()->reconnect();
    EXPECT_TRUE(isLoading);
    ASSERT_TRUE(soon([&] { return !refusals.empty(); }));
    EXPECT_THAT(refusals, ElementsAre("Later"));
    EXPECT_EQ(alerts.size(), 1u) << "beside the dialog with the ways on";
    EXPECT_FALSE(isLoading);

    server.control("refuse?error=Unauthorized%20request");
    ConnectionKeeper::sharedInstance()->reconnect();
    ASSERT_TRUE(soon([&] { return refusals.size() == 2; }));
    EXPECT_EQ(refusals[1], "Не удалось авторизоваться") << "the server's words are none for players";

    ConnectionKeeper::sharedInstance()->reconnect();
    ASSERT_TRUE(next<Vesko::Login::Event::ActionEnter>(BaseEvent::TypeActionEnter));
    ASSERT_TRUE(soon([&] { return session().getSession(); }));
    server.control("received");
    frame(0.9f);
    EXPECT_EQ(session().getSeq(), 1);
    frame(0.2f);
    EXPECT_TRUE(isLoading);
    ASSERT_TRUE(next(BaseEvent::TypeEnter));
    EXPECT_FALSE(isLoading);
    server.control("event", R"({"evt": "chatMessage"})");
    EXPECT_TRUE(next(BaseEvent::TypeChatMessage));
}

TEST_F(Session, TakesWhatHasComeOfABrokenAnswerAndRestoresTheRest) {
    play();
    server.control("event", R"([{"evt": "chatMessage"}, {"evt": "chatMessage"}])");
    ASSERT_TRUE(next(BaseEvent::TypeChatMessage));
    server.control("cut?kind=command");
    session().ping();
    ASSERT_TRUE(soon([&] { return !alerts.empty(); }));
    EXPECT_EQ(alerts[0].buttonTag, NetServices::ReconnectTag);
}

/// Whichever of the two lines lags behind, and an answer that is cut off still gives all that has come
/// before.
TEST_F(Session, HearsNewsInTheOrderInWhichTheyWereTold) {
    play();
    const auto say = [this](const std::string& text) {
        server.control("event", R"({"evt": "chatMessage", "msg": ")" + text + "\"}");
        for (int i = 0; i < 3; ++i) frame(0.1f);  // it is on its way
    };
    const auto heard = [this](size_t count) {
        std::vector<std::string> texts;
        while (texts.size() < count) {
            const auto message = next(BaseEvent::TypeChatMessage);
            texts.push_back(message ? std::string(message->getAmf()["msg"]) : "nothing");
        }
        return texts;
    };
    server.control("late?kind=poll&seconds=4");
    say("first"), say("second");
    session().ping();  // its answer brings the second along
    EXPECT_THAT(heard(2), ElementsAre("first", "second"));

    server.control("late?kind=poll&seconds=20");
    say("late"), say("soon");
    session().ping();
    for (int i = 0; i < 60; ++i) frame(0.1f);
    EXPECT_THAT(heard(2), ElementsAre("soon", "late")) << "nobody waits so long";

    server.control("late?kind=poll&seconds=4");
    say("lost"), say("saved");
    session().ping();
    for (int i = 0; i < 3; ++i) frame(0.1f);
    server.control("cut?kind=command");
    session().ping();
    EXPECT_THAT(heard(1), ElementsAre("saved"));
    EXPECT_TRUE(soon([&] { return !alerts.empty(); }));
}

/// What comes, as "c3" for event 3 by the answer to a command, "p" for nothing new by the long poll, and "."
/// for a second; and when it is heard.
TEST(NewsInOrder, WaitForWhatIsMissingAndNotInVain) {
    const struct {
        const char *come, *heard, *why;
    } cases[] = {
        {"p1 c2 p3", "p1 c2 p3", "nothing is missing"},
        {"p1 c3 . p2", "p1 . p2 c3", "it has overtaken the other line"},
        {"p1 c3 c p p2", "p1 p p2 c3 c", "an answer without news doesn't overtake its own line"},
        {"p1 c4 p6", "p1 c4 p6", "both lines have come, so nothing older can"},
        {"p1 c3 . . . . . c9 c11", "p1 . . . . . c3 c9 c11", "this server counts otherwise"},
        {"p1 c3 . . . . . p2 c5 p4", "p1 . . . . . c3 p2 p4 c5", "it was only very late"},
        {"p7 c3 c9 p8", "p7 c3 p8 c9", "the first that is heard can be any"},
    };
    for (const auto& [come, expected, why] : cases) {
        NewsInOrder news;
        std::string heard;
        std::istringstream words(come);
        for (std::string word; words >> word;) {
            if (word == ".") {
                news.pass(1);
                heard += " .";
            } else {
                core::Amf frame;
                frame["name"] = word;
                if (word.size() > 1) frame["events"][word.substr(1)]["evt"] = "chatMessage";
                news.add(word[0] == 'c' ? NewsInOrder::Commands : NewsInOrder::LongPoll, frame);
            }
            while (const auto frame = news.next()) heard += ' ' + std::string((*frame)["name"]);
        }
        EXPECT_EQ(heard, ' ' + std::string(expected)) << why;
    }
}

TEST_F(Session, BelievesWhatChangesWhileHeEntersMoreThanTheStateThatComesLate) {
    logIn();
    server.control("late?kind=command&seconds=2");
    session().enter();
    for (int i = 0; i < 3; ++i) frame(0.1f);
    server.control("player", R"({"money": {"1": 777}})");
    const auto state = next(BaseEvent::TypeUserInfo);
    ASSERT_TRUE(state);
    EXPECT_EQ(std::string(state->getAmf()["nick"]), "Rowan");
    const auto newer = next(BaseEvent::TypeUserInfo);
    ASSERT_TRUE(newer);
    EXPECT_EQ(long(newer->getAmf()["money"]["1"]), 777);
}

TEST_F(Session, ALateAnswerDoesntSetTheClockBack) {
    play();
    const double time = session().serverTime;
    server.control("late?kind=command&seconds=4");
    session().ping();
    for (int i = 0; i < 50; ++i) frame(0.1f);
    EXPECT_TRUE(next(BaseEvent::TypePing));
    EXPECT_NEAR(session().serverTime, time + 5, 0.2);
}

TEST_F(Session, HearsNewsAlthoughTheServerWasGoneWhileTheGameLoaded) {
    session().actionLogin("rowan@example.com", "rowan");
    const auto login = next<Vesko::Login::Event::ActionLogin>(BaseEvent::TypeActionLogin);
    ASSERT_TRUE(login);
    server.control("error?kind=poll");
    session().actionEnter(login->cookies, 102, "mobile");
    ASSERT_TRUE(next(BaseEvent::TypeActionEnter));
    ASSERT_TRUE(soon([&] {
        server.control("event", R"({"evt": "chatMessage"})");  // the server answers only when there is news
        return !errors.empty();
    }));
    session().enter();
    ASSERT_TRUE(next(BaseEvent::TypeEnter));
    server.control("event", R"({"evt": "chatMessage"})");
    EXPECT_TRUE(next(BaseEvent::TypeChatMessage));
}

TEST_F(Session, AsksASilentServerForASignOfLife) {
    play();
    for (int minute = 0; minute < 3; ++minute) {
        frame(30);
        ASSERT_TRUE(next(BaseEvent::TypePing));
    }
    server.control("silent");
    server.control("received");
    frame(30);
    ASSERT_TRUE(soon([&] { return server.control("received") != ""; }));
    frame(9);
    EXPECT_TRUE(alerts.empty());
    frame(1);
    ASSERT_EQ(alerts.size(), 1u);
    EXPECT_EQ(alerts[0].buttonTitle, "Востановить");
    frame(60);
    EXPECT_EQ(alerts.size(), 1u);
}

TEST_F(Session, IsLostWhenThePlayerEntersElsewhere) {
    play();
    server.control("event", R"([{"evt": "newLogin"}, {"evt": "chatMessage"}])");
    ASSERT_TRUE(next(BaseEvent::TypeNewLogin));
    EXPECT_TRUE(next(BaseEvent::TypeChatMessage));  // what came with it still arrives
    EXPECT_EQ(alerts.size(), 1u);
    EXPECT_FALSE(session().getSession());
}

TEST_F(Session, AsksForANewLoginWhenTheGameHasChanged) {
    play();
    const auto restore = [&] {
        server.control("event", R"({"evt": "newLogin"})");
        ASSERT_TRUE(next(BaseEvent::TypeNewLogin));
        alerts.clear();
        ConnectionKeeper::sharedInstance()->reconnect();
        ASSERT_TRUE(next(BaseEvent::TypeActionEnter));
    };
    restore();
    EXPECT_TRUE(alerts.empty());
    server.control("config");
    restore();
    ASSERT_EQ(alerts.size(), 1u);
    EXPECT_EQ(alerts[0].buttonTag, NetServices::ReloginTag);
    EXPECT_FALSE(isLoading);
    EXPECT_EQ(session().serverTime, 0);
}

/// A slow server costs no frame anything.
TEST_F(Session, NeverWaitsInAFrame) {
    play();
    server.control("late?seconds=5&times=2");
    session().ping();
    Vesko::Network::Default::getClient()->unorderedRequest(1, "http://" + server.address() + "/config.amf");
    using Clock = std::chrono::steady_clock;
    Clock::duration longest{};
    for (const auto start = Clock::now(); Clock::now() < start + std::chrono::milliseconds(500);) {
        const auto before = Clock::now();
        frame(0.001f);
        longest = std::max(longest, Clock::now() - before);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_LT(longest, std::chrono::seconds(1));
    EXPECT_TRUE(events.empty() || events.back()->getType() != BaseEvent::TypePing);
}

/// Resets the game while it is told something, or throws.
class Troublemaker : public VeskoServerListener {
public:
    explicit Troublemaker(std::function<void()> trouble) : trouble(std::move(trouble)) {
        VeskoServer::shared()->addListener(this);
    }
    void onServerEvent(BaseEvent*, engine::Array*) override { trouble(); }
    void onServerError(long, const std::string&) override { trouble(); }

private:
    const std::function<void()> trouble;
};

TEST_F(Session, SurvivesWhatItsListenersDo) {
    play();
    {
        int heard = 0;
        Troublemaker thrower([&] {
            ++heard;
            throw std::runtime_error("no");
        });
        server.control("event", R"([{"evt": "chatMessage"}, {"evt": "chatMessage"}])");
        EXPECT_THROW(soon([&] { return heard > 1; }), std::runtime_error);
        for (int i = 0; i < 10; ++i) frame();
        EXPECT_EQ(heard, 1);
    }
    {
        Troublemaker resetter([] { session().reset(VeskoServer::ResetKeepLogin); });
        session().ping();
        ASSERT_TRUE(next(BaseEvent::TypePing));
        EXPECT_FALSE(session().getSession());
        EXPECT_EQ(session().getSeq(), 1);
    }
    session().reconnect();
    ASSERT_TRUE(soon([] { return session().getSession(); }));
    {
        bool isOver = false;
        Troublemaker destroyer([&] {
            ConnectionKeeper::resetSharedInstance();
            VeskoServer::resetSharedInstance();
            Vesko::Network::Default::resetClient();
            isOver = true;
        });
        session().ping();
        ASSERT_TRUE(soon([&] { return isOver; }));
        EXPECT_EQ(session().getCurrentShard(), "");
    }
}

TEST_F(Session, HasPurchasesConfirmed) {
    std::string result;
    netServices().onValidateResult = [&](const core::Amf& answer) {
        result = std::string(answer["status"]) + ' ' + std::string(answer["transactionId"]);
    };
    session().validatePurchase("", "", "too early", "signed=");
    play();
    const std::string receipt = R"({"orderId":"{1}","productId":"rubies10"})";
    session().validatePurchase("", "", receipt, "signed=");
    ASSERT_TRUE(soon([&] { return !result.empty(); }));
    EXPECT_EQ(result, "ok " + receipt);
    const std::string uid = std::to_string(session().getSession()->cid);
    EXPECT_THAT(server.control("received?kind=auth"),
                AllOf(HasSubstr(R"("uid": ")" + uid + R"(", "receipt": "{\"orderId\":\"{1}\")"),
                      Not(HasSubstr("too early"))));
}

/// What the login screens ask for, as it arrives.
TEST_F(Session, PostsTheAccountActions) {
    play();
    ConnectionKeeper::resetSharedInstance();  // who enters twice ends his first session
    const auto& cookies = session().getCookieSet();
    const struct {
        std::function<void()> act;
        const char* posted;
    } cases[] = {
        {[] { session().actionLogin("a@b.c", "1234"); },
         "login email='a@b.c' mobile='android' password='***'"},
        {[] { session().actionLoginSocial("fbMob", "t", "9"); },
         "login appCode='fbMob' mobile='android' tokenData[expireTime]='9' tokenData[token]='***'"},
        {[&] { session().actionGetUsers(cookies, "mobile"); }, "getUsers mobile='android'"},
        {[] { session().actionCreateAccount("a@b.c", "1234", "mobile"); },
         "createAccount email='a@b.c' mobile='android' password='***'"},
        {[] { session().actionCreateAccountSocial("a@b.c", "fbMob", "t", "9", "mobile"); },
         "createAccount appCode='fbMob' email='a@b.c' mobile='android' tokenData[expireTime]='9' "
         "tokenData[token]='***'"},
        {[&] { session().actionBindSocial("1", "2", "t", "9"); },
         "bindSocial appId='2' expireTime='9' mobile='android' socnetId='1' token='***'"},
        {[&] { session().actionEnter(cookies, "mobile"); }, "enter mobile='android'"},
        {[&] { session().actionEnter(cookies, 102, "nowhere"); }, "enter mobile='android' uid='102'"},
        {[&] { session().reconnect(); }, "enter mobile='android' uid='102'"},
        {[&] { session().actionCreateUser(cookies, "Fern", "1", "2", "mobile"); },
         "createUser gender='2' kind='1' mobile='android' nick='Fern'"},
        {[] { session().actionCreateGuest("1", "2", "mobile"); },
         "createGuest gender='2' kind='1' mobile='android'"},
        {[&] { session().actionGuestPostRegister(cookies, "Fern", "a@b.c", "1234", "mobile"); },
         "guestPostRegister email='a@b.c' mobile='android' nick='Fern' password='***'"},
        {[&] {
             session().actionGuestPostRegisterSocial(cookies, "Fern", "a@b.c", "fbMob", "t", "9", "mobile");
         },
         "guestPostRegister appCode='fbMob' email='a@b.c' mobile='android' nick='Fern' "
         "tokenData[expireTime]='9' tokenData[token]='***'"},
    };
    for (const auto& [act, posted] : cases) {
        received("auth");
        act();
        std::vector<std::string> actions;
        ASSERT_TRUE(soon([&] { return !(actions = received("auth")).empty(); })) << posted;
        EXPECT_THAT(actions, ElementsAre(posted));
    }
}

}  // namespace
