#pragma once

#include <string>

#include "game/events/base_event.h"

/// Makes typed events of what the server sends. All are autoreleased.
class EventFactory {
public:
    /// By the record's name, "evt". Null for an unknown one: the server can be newer than this client.
    static BaseEvent* construct(const core::Amf& record);

    /// The events of a response by their numbers, and inside each those that it brings along.
    static engine::Array* constructArray(const core::Amf& records, double time);

    /// By the name of the command that the response answers.
    static BaseEvent* constructReply(const std::string& command, const core::Amf& frame);
};
