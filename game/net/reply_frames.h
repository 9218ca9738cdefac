#pragma once

#include <vector>

#include "game/core/amf.h"

/// The values of an answer to a command or to the long poll, each behind its length. What can't be read is
/// left out.
struct ReplyFrames {
    std::vector<core::Amf> frames;
    bool isCutShort = false;
};
ReplyFrames readReplyFrames(const std::vector<char>& body);
