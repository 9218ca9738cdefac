#include "tests/stage/server.h"

#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <boost/asio/ip/tcp.hpp>
#include <cstdio>
#include <filesystem>
#include <iterator>
#include <stdexcept>
#include <vector>

#include "paths.h"

Server::Server(double patience, const std::string& language) {
    static int count = 0;
    const std::string name = "vesko-server-" + std::to_string(getpid()) + "-" + std::to_string(++count);
    folder = std::filesystem::temp_directory_path() / name;

    std::vector<std::string> words{"/usr/bin/python3",
                                   SOURCE_DIR "/playground/server.py",
                                   PACKAGE_DIR,
                                   "--shards",
                                   folder,
                                   "--patience",
                                   std::to_string(patience),
                                   "--language",
                                   language};
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    int ends[2];
    if (pipe(ends)) throw std::runtime_error("no pipe for the server");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_addclose(&actions, ends[0]);
    posix_spawn_file_actions_addclose(&actions, ends[1]);
    const int failure = posix_spawn(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);

    FILE* output = fdopen(ends[0], "r");
    const bool listens = !failure && std::fscanf(output, "port %d", &number) == 1;
    std::fclose(output);
    if (!listens) throw std::runtime_error("the playground's server doesn't start");
}

Server::~Server() {
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
    std::filesystem::remove_all(folder);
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
