#include "game/data/looks.h"

Look::Look(const core::Amf& row) { core::readRecord(*this, row); }
LookGroup::LookGroup(const core::Amf& row) { core::readRecord(*this, row); }
SkinTint::SkinTint(const core::Amf& row) { core::readRecord(*this, row); }
SkeletonTpl::SkeletonTpl(const core::Amf& row) { core::readRecord(*this, row); }
