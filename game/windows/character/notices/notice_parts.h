#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/frame.h"

class GUIListPanel;

/// What the notices of new levels and ranks have in common.
namespace Gui::Notices {

constexpr engine::Rgb HeaderBrown{55, 37, 24};

/// One line with mark-up.
GUIWidget* createLine(const std::string& markup, const std::string& font = Default::Font::large(),
                      const engine::Rgb& color = HeaderBrown);
/// "Подробнее"; null without an address.
GUIWidget* createLink(const std::string& title, const std::string& url);
/// A line with a link behind it. The text wraps where both don't fit.
GUIFrame* createHeader(const std::string& markup, GUIWidget* link, int maxWidth);
/// By their groups; null when there are none.
GUIListPanel* createItemPacks(const AmfLongMap<long>& itemTplIds, int width, int maxHeight);

}  // namespace Gui::Notices
