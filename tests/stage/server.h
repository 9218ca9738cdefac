#pragma once

#include <sys/types.h>

#include <string>

/// The playground's game server on a port of its own; it ends with this object.
///
///     Server server;
///     engine::Files::setPackage({server.package(), PACKAGE_DIR});  // the server lists in front lead to it
///     server.control("late?seconds=5&kind=command");
///     server.control("event", R"({"evt": "newLogin"})");
///     EXPECT_THAT(server.control("received?kind=command"), HasSubstr(R"("cmd": "ping")"));
///
/// playground/server.py lists all orders. It knows rowan@example.com with the password "rowan".
class Server {
public:
    /// patience: seconds that the long poll is held without news.
    explicit Server(double patience = 25, const std::string& language = "en");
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

    std::string folder;
    pid_t process = 0;
    int number = 0;
};
