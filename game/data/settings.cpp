/*
 * Fills the settings, a single record, from a decoded file.
 */
#include "game/data/settings.h"

AmfSettings::AmfSettings(const core::Amf& row) { core::readRecord(*this, row); }
