/*
 * Fills a character's declared fields from one AMF row.
 */
#include "game/net/account.h"

Vesko::Login::User::User(const core::Amf& row) { core::readRecord(*this, row); }
