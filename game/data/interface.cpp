#include "game/data/interface.h"

Lang::Lang(const core::Amf& row) { core::readRecord(*this, row); }
MenuButton::MenuButton(const core::Amf& row) { core::readRecord(*this, row); }
IntroVideo::IntroVideo(const core::Amf& row) { core::readRecord(*this, row); }
Notification::Notification(const core::Amf& row) { core::readRecord(*this, row); }
Url::Url(const core::Amf& row) { core::readRecord(*this, row); }
Socnet::Socnet(const core::Amf& row) { core::readRecord(*this, row); }
