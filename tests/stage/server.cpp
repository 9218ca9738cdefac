#include "tests/stage/server.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <boost/asio/ip/tcp.hpp>
#include <chrono>
#include <filesystem>
#include <iterator>
#include <sstream>
#include <stdexcept>
#include <thread>
#include <vector>

#include "engine/clock.h"
#include "engine/types.h"
#include "game/net/client.h"
#include "paths.h"

namespace {
constexpr double Beginning = 1e9;  // as in player.py
}

Server::Server(Time time, const std::string& language) {
    static int count = 0;
    const std::string name = "vesko-server-" + std::to_string(getpid()) + "-" + std::to_string(++count);
    folder = std::filesystem::temp_directory_path() / name;

    std::vector<std::string> words{"/usr/bin/python3",
                                   SOURCE_DIR "/playground/server.py",
                                   PACKAGE_DIR,
                                   "--shards",
                                   folder,
                                   "--language",
                                   language};
    if (time == InSteps) words.insert(words.end(), {"--steps", std::to_string(Beginning)});
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    int in[2], out[2];
    if (pipe2(in, O_CLOEXEC) || pipe2(out, O_CLOEXEC)) throw std::runtime_error("no pipe for the server");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, in[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, out[1], STDOUT_FILENO);
    const int failure = posix_spawn(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(in[0]);
    close(out[1]);

    steps = fdopen(in[1], "w");
    answers = fdopen(out[0], "r");
    if (failure || std::fscanf(answers, "port %d%*c", &number) != 1)
        throw std::runtime_error("the playground's server doesn't start");
    if (time == InSteps) engine::Clock::hold(Beginning, [this] { endStep(); });
}

Server::~Server() {
    engine::Clock::release();
    std::fclose(steps);
    std::fclose(answers);
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
    std::filesystem::remove_all(folder);
}

void Server::endStep() {
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::minutes Patience(2);
    moveOn();  // before the game's requests arrive
    for (const auto end = Clock::now() + Patience; !isQuiet();) {
        if (Clock::now() > end) throw std::runtime_error("a request gets no answer");
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
}

bool Server::isQuiet() {
    const auto waiting = Vesko::Network::Default::getClient()->receive();
    const std::set<int> resting = moveOn();
    return std::ranges::all_of(waiting, [&](int port) { return resting.contains(port); });
}

std::set<int> Server::moveOn() {
    const engine::TimeValue now = engine::timeOfDay();
    std::fprintf(steps, "%ld.%06ld\n", now.seconds, now.microseconds);
    std::fflush(steps);
    char line[4096];
    if (!std::fgets(line, sizeof line, answers)) throw std::runtime_error("the playground's server is gone");
    std::istringstream words(line);
    return {std::istream_iterator<int>(words), {}};
}

std::string Server::control(const std::string& order, const std::string& body) {
    return request("POST", "/control/" + order, body);
}

std::string Server::file(const std::string& name) { return request("GET", "/" + name, {}); }

std::string Server::request(const std::string& method, const std::string& path, const std::string& body) {
    boost::asio::ip::tcp::iostream line("127.0.0.1", std::to_string(number));
    line << method << ' ' << path << " HTTP/1.0\r\nContent-Length: " << body.size() << "\r\n\r\n"
         << body << std::flush;

    std::string version, header;
    int status = 0;
    line >> version >> status;
    while (std::getline(line, header) && header != "\r") continue;
    if (status != 200) throw std::runtime_error(path + ": the server answers " + std::to_string(status));
    return {std::istreambuf_iterator<char>(line), {}};
}
