#pragma once

#include <list>
#include <map>
#include <string>

#include "game/assets/resources/file_request.h"
#include "game/data/looks.h"
#include "game/gui/widgets/frame.h"

class GUILabel;
class GUILazySprite;
class GUISprite;
struct UserLooks;

namespace engine {
class Data;
}

/// The round portrait of a bot, or of a player with the hair and beard that he wears. It is shown when all of
/// it has come.
class GUIAvatarCircle : public GUIFrame {
public:
    enum Style {
        StylePlain = 0,
        StyleBadgesRight = 1,  // with level and rank
        StyleMirrored = 2,     // the same at the left, and he looks the other way
    };

    /// frame: the picture around him, and the size of it all.
    static GUIAvatarCircle* avatarCircle(GUISprite* frame, Style style);
    GUIAvatarCircle(GUISprite* frame, Style style);

    void setBotAvatar(const std::string& picture, long level, long rank);
    /// gender: 1 for men. kind: his faction.
    void setUserAvatar(const UserLooks& looks, long level, long rank, long gender, long kind);
    /// Level 0 has no badge, and neither has an unknown rank.
    void refreshLevelAndRank(long newLevel, long newRank);

    /// All of it in one picture, which is upside down.
    engine::Texture* getContentTexture();

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    bool isMirrored() const { return style == StyleMirrored; }
    void addBadges();
    void loadPicture(const std::string& name, const std::string& path);
    void onPicture(bool isLoaded);
    void requestParts();
    void onPart(long lookId, const std::string& file, engine::Data* data);
    GUISprite* cutHead(const std::string& file, engine::Data* data) const;
    void paint(long lookId, GUISprite* part) const;
    void clear();
    void checkDone();

    const Style style;
    long level = -1, rank = -1;
    GUIFrame* levelBadge = nullptr;
    GUILabel* levelLabel = nullptr;
    GUIFrame* rankBadge = nullptr;
    GUILazySprite* rankIcon = nullptr;

    std::string pictureName;
    GUILazySprite* picture = nullptr;
    bool isPictureLoaded = false;

    bool isMale = false;
    std::list<Look> looks;  // in the order in which they are drawn
    engine::Rgb hairColor;
    /// What a look adds to his head.
    struct Part {
        FileRequest file;
        bool isAwaited = true;
        engine::intrusive_ptr<GUISprite> head;  // null for a look without one
    };
    std::map<long, Part> parts;  // by looks
    GUIFrame* partsFrame;

    engine::intrusive_ptr<engine::Texture> content;
};
