#include "game/data/chat.h"

ChatChannel::ChatChannel(const core::Amf& row) { core::readRecord(*this, row); }
MsgType::MsgType(const core::Amf& row) { core::readRecord(*this, row); }
Smile::Smile(const core::Amf& row) { core::readRecord(*this, row); }
ChatPicture::ChatPicture(const core::Amf& row) { core::readRecord(*this, row); }
