#pragma once

#include <sys/types.h>

#include <cstdio>
#include <set>
#include <string>

/// The playground's game server on a port of its own; it ends with this object.
///
///     Server server;
///     engine::Files::setPackage({server.package(), PACKAGE_DIR});  // the server lists in front lead to it
///     server.control("late?seconds=5&kind=command");
///     server.control("event", R"({"evt": "newLogin"})");
///     EXPECT_THAT(server.control("received?kind=command"), HasSubstr(R"("cmd": "ping")"));
///
/// playground/control.py lists all orders. It knows rowan@example.com with the password "rowan".
///
/// It holds the game's clock (engine/clock.h): both go on together with each frame of the test, and only
/// then. A frame ends when all is answered that the game has sent, when it has what the server tells, and
/// when its own threads are done. So five seconds are five seconds on any machine, take as long as their
/// work, and bring the same each time.
class Server {
public:
    /// Real: for what the clock can't wait for, as another process that plays, too.
    enum Time { InSteps, Real };
    explicit Server(Time time = InSteps, const std::string& language = "en");
    ~Server();
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    int port() const { return number; }
    /// "127.0.0.1:8080"
    std::string address() const { return "127.0.0.1:" + std::to_string(number); }
    /// A folder to search in front of the game's own package.
    const std::string& package() const { return folder; }

    /// Answers what the server says. Throws std::runtime_error when it doesn't take the order.
    std::string control(const std::string& order, const std::string& body = {});
    /// The bytes of a file that the game can download.
    std::string file(const std::string& name);

private:
    std::string request(const std::string& method, const std::string& path, const std::string& body);
    void endStep();
    /// No request of the game's is on its way, to the server or back.
    bool isQuiet();
    /// Takes the server to the clock's time. Tells the game's ports to which it has nothing to say for now.
    std::set<int> moveOn();

    std::string folder;
    pid_t process = 0;
    int number = 0;
    std::FILE *steps = nullptr, *answers = nullptr;
};
