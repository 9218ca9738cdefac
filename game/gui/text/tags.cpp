/*
 * Turns one tag in braces, or one smiley in parentheses, into widgets of the view. processTag()
 * builds a short-lived Tag that splits the mark-up into a name and arguments; show() looks the
 * name up and runs the function for it. That function typically reads a record from the game's
 * tables, adds text or a widget to the view, and then lets leadingTo() register what was added as
 * areas that lead somewhere. Two empty answers differ: nullopt makes processTag() write the tag
 * out as text, while an empty list of widgets counts as shown.
 */
#include <algorithm>
#include <boost/algorithm/string/trim.hpp>
#include <boost/lexical_cast/try_lexical_convert.hpp>
#include <climits>
#include <cstdlib>
#include <optional>
#include <unordered_map>

#include "game/core/format.h"
#include "game/core/html_color.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/core/settings.h"
#include "game/core/utils.h"
#include "game/data/bots.h"
#include "game/data/chat.h"
#include "game/data/interface.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/data/queues.h"
#include "game/data/tables.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/badges.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/time_period.h"

using engine::Rgb;

namespace {

constexpr Rgb Green{0, 255, 0}, Teal{0, 166, 166}, DarkRed{166, 0, 0}, Brown{73, 51, 26}, Black{0, 0, 0},
    BotRed{177, 0, 0}, LinkBlue{22, 51, 132};

// The source text itself is the key, so changing a literal at a call also changes what is looked
// up.
std::string translate(const char* text) { return core::services().translate(text); }

}  // namespace

/// One tag of a text. Each function shows one kind; it answers nothing when the tag makes no sense, which is
/// then shown as it is written.
class GUICustomRichTextView::Tag {
public:
    using Shown = std::optional<Widgets>;

    /// "name argument, argument"
    Tag(GUICustomRichTextView& view, const std::string& markup) : view(view) {
        // The first blank ends the name: "Item 12, 5" gives the name "item" and the arguments "12"
        // and " 5". A blank right after the brace leaves the name empty, which matches no tag.
        const size_t blank = markup.find(' ');
        name = boost::trim_copy(Utils::strlwr(markup.substr(0, blank)));
        // Without a blank the list of arguments stays empty, so the functions below read it
        // through argument(), which answers "" past the end, or check its size first.
        if (blank == std::string::npos) return;
        arguments = Utils::split(markup.substr(blank + 1), ',');
    }

    Shown show() {
        // Built once, at the first tag. The type of the member pointer also picks the right
        // overload: for rankIcon and rank2Icon it takes the functions without parameters. Keys
        // must be in lower case, because the constructor lowers the name.
        static const std::unordered_map<std::string, Shown (Tag::*)()> all = {
            {"img", &Tag::picture},
            {"item", &Tag::item},
            {"aucitem", &Tag::auctionItem},
            {"useritem", &Tag::item},
            {"obj", &Tag::object},
            {"bank", &Tag::bank},
            {"level", &Tag::level},
            {"money", &Tag::money},
            {"real", &Tag::realMoney},
            {"exp", &Tag::experience},
            {"honor", &Tag::honor},
            {"honor2", &Tag::honor},
            {"repicon", &Tag::reputationIcon},
            {"rankicon", &Tag::rankIcon},
            {"rank2icon", &Tag::rank2Icon},
            {"rep", &Tag::reputation},
            {"reprank", &Tag::reputationRank},
            {"rank", &Tag::rank},
            {"rank2", &Tag::rank2},
            {"sys", &Tag::colored},
            {"event", &Tag::event},
            {"botinfo", &Tag::bot},
            {"fight", &Tag::fight},
            {"user", &Tag::player},
            {"info", &Tag::information},
            {"link", &Tag::link},
            {"period", &Tag::period},
            {"party", &Tag::text},
        };
        const auto found = all.find(name);
        return found == all.end() ? std::nullopt : (this->*found->second)();
    }

private:
    // Arguments.

    /// As it is written, with the blanks after the comma.
    std::string argument(size_t index) const { return index < arguments.size() ? arguments[index] : ""; }
    std::string trimmed(size_t index) const { return boost::trim_copy(argument(index)); }

    /// 0 for what doesn't begin with a number.
    long number(size_t index) const {
        // strtoll skips leading blanks and stops at the first character that is no digit, so "
        // 12abc" gives 12. The clamp keeps the result in the range of int, which is why the casts
        // to int further down lose nothing.
        return std::clamp<long long>(std::strtoll(argument(index).c_str(), nullptr, 10), INT_MIN, INT_MAX);
    }
    /// 0 for what is more than a number, be it a blank.
    long exactNumber(size_t index) const {
        int value = 0;
        // Here the whole argument has to be the number: "{rep 5,2}" asks for rank 2, but "{rep 5,
        // 2}" asks for rank 0, since " 2" doesn't convert.
        return boost::conversion::try_lexical_convert(argument(index), value) ? value : 0;
    }

    // What tags are made of.

    Shown write(const TextDecoration& style, const std::string& markup) {
        // An empty text counts as a tag without sense, so a record with an empty title makes the
        // tag appear as written.
        if (markup.empty()) return {};
        return view.processBlocksIn(style, markup);
    }

    // Keeps the current font and replaces only weight and colour. The text is mark-up, not plain
    // words, so tags inside a title or an argument are processed too.
    Shown bold(const Rgb& color, const std::string& markup) {
        return write({true, view.getDecoration()->font, color}, markup);
    }

    // An unknown quality falls back to the colour of the surrounding text.
    Rgb colorOf(long quality) {
        const Quality* const record = tables.qualities.get(quality);
        return record ? Rgb(record->getColor()) : view.getDecoration()->color;
    }

    // The list becomes a filled optional even if it has no widgets, so from here on the tag counts
    // as shown.
    Shown add(GUIWidget* widget) { return view.addVisible(widget); }

    Shown icon(const std::string& path, bool retina) { return add(GUILazySprite::lazySprite(path, retina)); }

    // Registers what has already been added to the view; the text has to be set first, because an
    // area points to its widget. A failed text passes through as nullopt and leaves no area
    // behind.
    Shown leadingTo(Link kind, long value, const std::string& text, const Shown& shown) {
        if (!shown) return {};
        // Each widget gets an area of its own with the same target, so a title set as three
        // widgets can be hit on any of them. The area keeps the text without the escapes of
        // plainText().
        for (GUIWidget* const widget : *shown) view.addActiveArea({widget, kind, value, readable(text)});
        return shown;
    }

    // Items.

    Shown item() {
        if (arguments.empty()) return {};
        const ItemTpl* const tpl = tables.itemTpls.get(number(0));
        // An unknown item is reported in the text, unlike in auctionItem(), where the tag is shown
        // as written.
        if (!tpl) return view.processText("item not found");
        // Only "useritem" passes its second argument on with the area; for "item" it is ignored.
        return leadingTo(Item, tpl->id, name == "useritem" ? trimmed(1) : "",
                         bold(colorOf(tpl->quality), tpl->title));
    }

    /// A template, and in any order another title and "auc" for a link to the auction.
    Shown auctionItem() {
        const ItemTpl* const tpl = tables.itemTpls.get(number(0));
        if (!tpl) return {};
        std::string title = tpl->title;
        bool isAuction = false;
        // Looks at the second and third arguments only. "{aucitem 12,auc,Sword}" and "{aucitem
        // 12,Sword,auc}" both show "Sword" and lead to the auction; without "auc" the area leads
        // to the item. Of two titles the later one wins.
        for (size_t i = 1; i < std::min<size_t>(arguments.size(), 3); ++i) {
            if (trimmed(i) == "auc") {
                isAuction = true;
            } else {
                title = trimmed(i);
            }
        }
        return leadingTo(isAuction ? Auction : Item, tpl->id, "", bold(colorOf(tpl->quality), title));
    }

    // The first argument names the sort of object and the second its number; both are needed for
    // the title and are handed on with the area.
    Shown object() {
        return leadingTo(Object, number(1), trimmed(0),
                         bold(Green, Gui::game().titleOf(trimmed(0), number(1))));
    }

    // Money and other values.

    Shown money() {
        GUIMoney* const widget = GUIMoney::createMoneyWithSize(false);
        widget->setMoney(int(number(0)), true);
        return add(widget);
    }

    Shown realMoney() {
        GUIMoney* const widget = GUIMoney::createMoneyWithSize(false);
        widget->setReal(int(number(0)));
        return add(widget);
    }

    Shown experience() {
        auto* const widget = engine::create<GUIExp>(false);
        widget->setExp(int(number(0)));
        return add(widget);
    }

    Shown honor() {
        GUIHonor* const widget = GUIHonor::createHonor(false, name == "honor2");
        widget->setHonor(int(number(0)));
        return add(widget);
    }

    Shown period() { return add(GUITimePeriod::timePeriod(number(0))); }

    Shown bank() { return leadingTo(Bank, 1, "", bold(Teal, "BANK")); }

    // Levels, ranks and reputations.

    Shown level() {
        const Shown shown = bold(DarkRed, Vesko::format(translate("%d уровень"), number(0)));
        // Goes through the records because the level is compared with a field of theirs, not with
        // the key of the table. The first match supplies the link; without one the text stays, but
        // leads nowhere.
        const auto record = std::find_if(tables.levels.begin(), tables.levels.end(),
                                         [&](const auto& entry) { return entry.second.level == number(0); });
        return record == tables.levels.end() ? shown : leadingTo(Page, 0, record->second.link, shown);
    }

    Shown rank() { return title(tables.ranks.get(exactNumber(0))); }
    Shown rank2() { return title(tables.ranks2.get(exactNumber(0))); }
    // Serves both tables of ranks. A null record, from an unknown number, shows the tag as
    // written.
    template <class Record>
    Shown title(const Record* record) {
        return record ? bold(Black, record->title) : Shown();
    }

    Shown rankIcon() { return rankIcon(tables.ranks.get(number(0))); }
    Shown rank2Icon() { return rankIcon(tables.ranks2.get(number(0))); }
    template <class Record>
    Shown rankIcon(const Record* record) {
        return record ? icon(record->icon, Image::m_retina) : Shown();
    }

    Shown reputation() {
        const Reputation* const record = tables.reputations.get(exactNumber(0));
        if (!record) return {};
        // With one argument only the name appears, in brown. With a second one the rank follows in
        // parentheses, in the colour of the rank's quality.
        if (arguments.size() == 1) return bold(Brown, record->title);
        const ReputationRank* const rank = tables.reputationRanks.get(exactNumber(1));
        // The title is processed as mark-up, so the part in parentheses may pass through
        // processSmile(), which writes it out unless it is a known smiley.
        return rank ? ranked(*rank, record->title + "(" + rank->title + ")") : Shown();
    }

    Shown reputationRank() {
        const ReputationRank* const record = tables.reputationRanks.get(exactNumber(0));
        return record ? ranked(*record, record->title) : Shown();
    }

    Shown ranked(const ReputationRank& rank, const std::string& title) {
        const Quality* const quality = tables.qualities.get(rank.quality);
        return quality ? bold(quality->getColor(), title) : Shown();
    }

    Shown reputationIcon() {
        const Reputation* const record = tables.reputations.get(number(0));
        return record ? icon(record->infoPicture, false) : Shown();
    }

    // Players, monsters and fights.

    /// Nick, a number without meaning, colour. The game itself speaks without a nick.
    Shown player() {
        // An empty list instead of nullopt: the tag vanishes. Without this line bold() would
        // refuse the empty nick and the tag would be written out.
        if (argument(0).empty()) return Widgets();
        return leadingTo(Player, 0, argument(0), bold(HtmlColor(trimmed(2)), argument(0)));
    }

    Shown bot() {
        const BotTpl* const record = tables.botTpls.get(number(0));
        // An unknown monster still shows the name from the tag, without a link.
        if (!record) return bold(BotRed, argument(1));
        const Url* const url = tables.urls.get("botInfo");
        // The address from the table serves only if it has a "%s" to take the id; otherwise the
        // page from the settings is the pattern.
        const bool isFormat = url && url->url.find("%s") != std::string::npos;
        return leadingTo(Page, 0, Vesko::format(isFormat ? url->url : settings().monsterPage, record->id),
                         bold(BotRed, Vesko::format("%s [%ld]", argument(1), record->level)));
    }

    Shown fight() {
        const Shown shown = bold(Brown, argument(1));
        return argument(0).empty() ? shown : leadingTo(Fight, 0, argument(0), shown);
    }

    /// Result, battleground; a clan's battle has a title of its own instead.
    Shown event() {
        if (arguments.size() < 2 || arguments.size() > 3) return {};
        const BgTpl* const ground = tables.bgTpls.get(number(1));
        std::string title = ground ? ground->title : translate("Сражение не найдено");
        // In "{event 55,Red and Blue,ClanWar}" the second argument is the title itself. The lookup
        // above reads it as number 0, and whatever title that gave is replaced here.
        if (Utils::strlwr(trimmed(2)) == "clanwar") title = argument(1);
        return leadingTo(Event, 0, argument(0), bold(Black, title));
    }

    // Texts, pages and pictures.

    Shown text() { return write(*view.getDecoration(), argument(0)); }

    Shown colored() {
        // A copy, so that the style of the text around the tag keeps its colour.
        TextDecoration style = *view.getDecoration();
        if (arguments.size() > 1) style.color = HtmlColor(trimmed(1));
        return write(style, argument(0));
    }

    /// Text, address, colour, "true" for bold. A blank before either of the last two spoils it.
    Shown link() {
        TextDecoration style = *view.getDecoration();
        style.color = arguments.size() > 2 ? Rgb(HtmlColor(arguments[2])) : LinkBlue;
        // Bold is the default with up to three arguments. A fourth one decides alone, and anything
        // but exactly "true" turns bold off.
        style.bold = arguments.size() < 4 || arguments[3] == "true";
        return leadingTo(Page, 0, trimmed(1), write(style, argument(0)));
    }

    Shown information() {
        const Url* const url = tables.urls.get("faq");
        return leadingTo(Page, 0, url ? url->url : "", bold(LinkBlue, translate("Информация")));
    }

    /// Code, a number without meaning, address.
    Shown picture() {
        const ChatPicture* const record = tables.chatPictures.get(argument(0));
        if (!record) return {};
        // The record gives the size of the frame, so the room in the line doesn't depend on the
        // sprite inside.
        GUIFrame* const frame = GUIFrame::frame(int(record->width), int(record->height));
        frame->addWidget(GUILazySprite::lazySprite(record->url));
        const Shown shown = add(frame);
        return trimmed(2).empty() ? shown : leadingTo(Page, 0, trimmed(2), shown);
    }

    GUICustomRichTextView& view;
    const Tables& tables = Gui::game().tables();
    std::string name;
    std::vector<std::string> arguments;
};

GUIRichTextView::Widgets GUICustomRichTextView::processTag(const std::string& markup) {
    // The Tag holds a reference to this view and is gone after the call; only the widgets and
    // areas it added remain.
    const auto shown = Tag(*this, markup).show();
    return shown ? *shown : processEnclosed("{", markup, "}");
}

GUIRichTextView::Widgets GUICustomRichTextView::processSmile(const std::string& inner) {
    // The table's keys include the parentheses. Ordinary remarks in parentheses arrive here as
    // well, so a miss has to give back the text with both delimiters.
    const Smile* const smile = Gui::game().tables().smiles.get("(" + inner + ")");
    if (!smile) return processEnclosed("(", inner, ")");
    GUIFrame* const frame = GUIFrame::row();
    frame->setClientMargin(2, 0, 2, 0);
    frame->addWidget(GUILazySprite::lazySprite(smile->picture, Image::m_retina));
    return addVisible(frame);
}
