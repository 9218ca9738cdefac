#pragma once

#include "game/area/screen/area.h"
#include "game/area/screen/area_preloader.h"
#include "game/assets/resources/file_request.h"
#include "game/assets/swf/swf_loader.h"

class VideoSprite;

/// The area where the player is: its picture with everything on it. It can be dragged and zoomed, plays the
/// area's music, and goes where a new quest leads. Without its picture the ground is bare, and all else
/// works.
///
/// An area has a picture of its own, and perhaps a movie with what lies over it; or it is a part of a movie
/// that several areas share.
class GUIMainArea : public GUIArea {
public:
    static GUIMainArea* mainArea();
    GUIMainArea();
    ~GUIMainArea() override;

    /// Goes there: its picture, its things, its music and who greets. Answers whether another picture has to
    /// come first.
    bool initWithAreaId(long newAreaId);
    /// 0 before the first area.
    long getAreaId() const { return getAreaMapIntrusivePtr()->getAreaId(); }
    const std::string& getAreaXmlName() const { return pictureName; }

    // What stands there.
    void initObjects(const AmfLongMap<long>& links);
    void initFarmProfObjects();
    /// All ways out instead of the player's own, and back.
    void switchAreaObjects();
    /// Marks what the followed quest wants.
    void DoMonitoringRoutine();
    void updateBotLevelColor() { getAreaMapIntrusivePtr()->refreshLevelColor(); }
    void unselectAllObjects() { getAreaMapIntrusivePtr()->unselectAllObjects(); }

    // The view. Points are the map's.
    void followCameraToPosition(const engine::Point& point);
    /// Where the camera should be, in this widget.
    engine::Point getCameraTarget() const { return toView(cameraTarget); }
    /// The player looks around by himself.
    bool isCameraReleased() const { return cameraReleased; }
    bool GetNeedSmoothMoving() const { return smoothMove; }
    void setAreaSize(int width, int height);
    void setAreaScale(float newScale);
    float getAreaScale() const { return scale; }
    void zoomIn() { zoom(1); }
    void zoomOut() { zoom(-1); }

    /// Something else is on the screen: it falls silent and keeps no pictures of its things.
    void suspend();
    void resume();
    /// force: without the tune for those who arrive.
    void loadMusic(bool force);
    void unloadMusic();
    /// The player has switched the sound on or off.
    void refreshMusic();

    void update(float dt) override;
    bool touchesBegan(engine::TouchSet* touches, engine::Event* event) override;
    bool touchesMoved(engine::TouchSet* touches, engine::Event* event) override;
    bool touchesEnded(engine::TouchSet* touches, engine::Event* event) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    /// A tune, and what is left to play of it.
    struct Tune {
        std::string name;
        FileRequest file{};
        engine::intrusive_ptr<engine::Data> data{};

        void load();
        void clear();
    };

    const Area* article() const;
    const AreaPreloader* preloaderArticle() const;

    // Pictures.
    void choosePicture(const Area* area);
    /// False when it is the one that is shown, or on its way.
    bool loadPicture();
    void loadFront();
    void loadPreloader();
    void onLoadBack();
    void onLoadFront();
    void showGround(TSWFDefinition* definition);
    void finishLoading();
    TSWFDefinition* frontMovie() const { return sharesMovie ? back.getDefinition() : front.getDefinition(); }
    /// The shade around the player's part of a larger picture, and his faction's flag in it.
    bool SetFog(TSWFDefinition* definition);
    void showFlag(TSWFDefinition* definition, const engine::Point& part);
    void clearFog();
    void CreatePreloader();
    void endGreeting();

    engine::Point toView(const engine::Point& point) const;
    void zoom(int direction);
    void updateZoom(float dt);
    void updateMusic();

    std::string pictureName;
    TSWFLoader back, front, preloader;
    engine::intrusive_ptr<TAreaPreloaderWnd> greeting;
    bool sharesMovie = false, mapReady = false, firstShow = true, allLinks = false, resumed = false;
    float stay = 0;  // seconds since he has come

    engine::intrusive_ptr<engine::Node> content;  // as large as the picture; its scale is the zoom
    engine::intrusive_ptr<engine::Node> ground;   // at its top left corner
    engine::intrusive_ptr<GUISprite> backSprite, overlay, secondOverlay;
    engine::intrusive_ptr<VideoSprite> flag;
    engine::intrusive_ptr<GUIWidget> border;

    engine::Point cameraTarget;
    bool hasPart = false;  // the camera goes to the player's part, not to the middle
    bool cameraReleased = false, smoothMove = false;
    float scale = 1, minScale = 0.75f;
    int zoomDirection = 0, pinchDistance = 0;

    Tune intro, ambient;
};
