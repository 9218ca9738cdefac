/*
 * Fills the chat records from Amf rows. Channels are keyed by number; smiles, message types and
 * pictures sit in AmfMap tables instead.
 */
#include "game/data/chat.h"

#include "game/data/table_reader.h"

ChatChannel::ChatChannel(const core::Amf& row) { core::readRecord(*this, row); }
MsgType::MsgType(const core::Amf& row) { core::readRecord(*this, row); }
Smile::Smile(const core::Amf& row) { core::readRecord(*this, row); }
ChatPicture::ChatPicture(const core::Amf& row) { core::readRecord(*this, row); }

TABLE_READER(AmfMap<Smile>)
TABLE_READER(AmfLongMap<ChatChannel>)
TABLE_READER(AmfMap<MsgType>)
TABLE_READER(AmfMap<ChatPicture>)
