#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <memory>
#include <string>
#include <vector>

#include "game/core/amf.h"

/// The other end of the game's connection, in the test's own hand: it notes the commands, says what the test
/// wants to be said, and has the playground's files. It works while poll() is called.
class Wire {
public:
    Wire();
    void poll();

    /// "http://127.0.0.1:8080/"
    const std::string& address() const { return url; }
    /// Lets the game in when it asks for enterAddress().
    std::string enterAddress() const { return url + "enter"; }
    /// What has come in since the game was let in.
    const std::vector<core::Amf>& commands() const { return received; }
    /// One frame of an answer: events, a reply, or both.
    void say(const core::Amf& frame);
    /// Whether the game has read everything and asks for more.
    bool isHeard() const { return longPoll && news.empty(); }

private:
    struct Line;

    void accept();
    void read(const std::shared_ptr<Line>& line);
    void take(const std::shared_ptr<Line>& line, const std::string& path, const std::string& body);
    void giveFile(const std::shared_ptr<Line>& line, const std::string& name);
    void answerPoll();
    core::Amf session() const;

    boost::asio::io_context io;
    boost::asio::ip::tcp::acceptor acceptor;
    std::string url;
    std::vector<core::Amf> received;
    std::string news;
    std::shared_ptr<Line> longPoll;
};
