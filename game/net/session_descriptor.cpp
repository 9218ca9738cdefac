#include "game/net/session_descriptor.h"

SessionDescriptor::SessionDescriptor(const core::Amf& row) { core::readRecord(*this, row); }
