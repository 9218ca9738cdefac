/*
 * Reads tutorials and their tips, and cuts a tutorial's moduleParams into the actions that the
 * player has to do.
 */
#include "game/data/tutorials.h"

#include <boost/algorithm/string/trim.hpp>

#include "game/core/utils.h"
#include "game/data/table_reader.h"

TutorialBase::TutorialBase(const core::Amf& row) { core::readRecord(*this, row); }
TutorialTipBase::TutorialTipBase(const core::Amf& row) { core::readRecord(*this, row); }

Tutorial::Tutorial(const core::Amf& row) : TutorialBase(row) {
    // The base constructor has already filled moduleParams. The loop eats up a copy, so the field
    // keeps its full text.
    for (std::string rest = moduleParams; !rest.empty(); boost::trim(rest))
        moduleActions.emplace_back(Utils::cutLine(rest, '}'));
}

void ModuleAction::setData(const std::string& text) {
    const auto value = [&](const char* marker) {
        return boost::trim_copy(Utils::parseString(text, marker, ",{}"));
    };
    const auto readNumber = [&]<class T>(const char* marker, T& number) {
        if (const core::Amf digits = value(marker); digits.strLen()) number = core::as<T>(digits);
    };
    // Unlike the numbers below, these texts are overwritten on each call, whatever the lookup
    // gives.
    m_Initial = value("initial:");
    m_Target = value("target:");
    m_Action = value("action:");
    readNumber("relativeX:", m_RelativeX);
    readNumber("relativeY:", m_RelativeY);
    readNumber("absX:", m_AbsX);
    readNumber("absY:", m_AbsY);
}

TABLE_READER(AmfMap<Tutorial>)
TABLE_READER(AmfLongMap<TutorialTip>)
