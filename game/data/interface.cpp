/*
 * Fills the small interface tables from AMF: each constructor hands itself and its row to
 * core::readRecord, and a TABLE_READER line stands for each table type, keyed by number or by
 * text.
 */
#include "game/data/interface.h"

#include "game/data/table_reader.h"

Lang::Lang(const core::Amf& row) { core::readRecord(*this, row); }
MenuButton::MenuButton(const core::Amf& row) { core::readRecord(*this, row); }
IntroVideo::IntroVideo(const core::Amf& row) { core::readRecord(*this, row); }
Notification::Notification(const core::Amf& row) { core::readRecord(*this, row); }
Url::Url(const core::Amf& row) { core::readRecord(*this, row); }
Socnet::Socnet(const core::Amf& row) { core::readRecord(*this, row); }

// The values of this table are bare strings, so it needs no record type.
TABLE_READER(AmfMap<std::string>)
TABLE_READER(AmfLongMap<Notification>)
TABLE_READER(AmfMap<Url>)
TABLE_READER(AmfMap<Socnet>)
TABLE_READER(AmfLongMap<IntroVideo>)
TABLE_READER(AmfMap<MenuButton>)
TABLE_READER(AmfMap<Lang>)
