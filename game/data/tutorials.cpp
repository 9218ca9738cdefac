#include "game/data/tutorials.h"

TutorialBase::TutorialBase(const core::Amf& row) { core::readRecord(*this, row); }
TutorialTipBase::TutorialTipBase(const core::Amf& row) { core::readRecord(*this, row); }

Tutorial::Tutorial(const core::Amf& row) : TutorialBase(row) {}
