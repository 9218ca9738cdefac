#pragma once

#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/node.h"

class GUIFrame;
class GUIWidget;
class Tileset;

namespace Gui {
struct Touchable;
}

namespace engine {
class Texture;
class TouchSet;
struct Event;
struct Touch;
}  // namespace engine

/// How x and y of a widget relate to its rectangle, and where a frame's layout puts what it holds:
/// setPosition(x, y, Place::Right | Place::Top).
namespace Place {
enum Flags : int {
    CentreX = 1,
    CentreY = 2,
    Left = 4,
    Right = 8,
    Top = 16,
    Bottom = 32,
    Centre = CentreX | CentreY,
    BottomLeft = Bottom | Left,
};
}

/// Something that a widget reports to its delegate, which hears of it with its next update.
struct WidgetAction {
    GUIWidget* widget;
    int event;
    int action;
    int param;
    engine::intrusive_ptr<GUIWidget> kept;  // the sender lives until it was heard; empty for one's own
};

/// The base of all that is seen and touched: whole points, skins behind the content, flags, and touches that
/// become actions. It draws at its position; scale and rotation don't count.
class GUIWidget : public engine::Node {
public:
    /// What onWidgetAction hears. Touch actions carry the point: see touchPoint().
    enum Action {
        Note = 0,  // of a widget to itself
        Click = 1,
        Drag = 2,  // the widget moved with the finger
        TouchEnded = 3,
        Hold = 4,
        Closed = 5,
        Opened = 6,
        TimerEnded = 7,
        TouchBegan = 8,
        TouchMoved = 9,      // without moving the widget
        ScrollChosen = 10,   // param: the position
        ScrollDragged = 11,  // param: the bar's value
        AlertAnswered = 12,  // id: the button's tag
        Resized = 13,
        Selected = 14,        // param: 1 or 0
        NumberAccepted = 15,  // param: the number
        DoubleClick = 16,
        Pinch = 17,             // param: distance of the fingers
        ImageSet = 18,          // param: 1, or 0 without a picture
        SelectionChanged = 19,  // param: a tab's id
        TabChosenAgain = 20,    // param: the tab's id
        ShadowsChanged = 23,    // param: more behind x 2 + more in front
        KeyboardAttached = 24,
        KeyboardDetached = 25,
        ReturnPressed = 26,
    };
    /// Of text, in labels and titles.
    enum Alignment { Left, Centre, Right };

    static GUIWidget* widget();
    GUIWidget();
    ~GUIWidget() override;

    /// Delivers what was reported to this widget. Reaches invisible widgets too, but closed and still ones
    /// rest: they are updated only when something was reported to them or below, and once after they have
    /// closed.
    void update(float dt) override;
    /// In all other frames: what a closed widget does all the same.
    virtual void updateClosed(float dt);

    // Place and size.
    using engine::Node::setPosition;
    void setPosition(const engine::Point& position) override;
    virtual void setPosition(int x, int y, int placeFlags);
    virtual void setWidth(int width);
    virtual void setHeight(int height);
    virtual void setWidthAndHeight(int width, int height);
    /// As given to setPosition.
    int getX() const { return x; }
    int getY() const { return y; }
    int getPlaceFlags() const { return placeFlags; }
    int getWidth() const { return width; }
    int getHeight() const { return height; }
    virtual const engine::Size& getWidthAndHeight() const { return getContentSize(); }
    int getLeft() const;
    int getBottom() const;
    /// The last column and row that belong to the widget.
    int getRight() const;
    int getTop() const;
    engine::Point getWorldCenter() const;
    /// Keeps a widget that is larger than its frame's client area over all of it, and puts a smaller one
    /// where the flags say. True when it moved.
    bool clampPositionX(int placeFlags);
    bool clampPositionY(int placeFlags);
    /// Puts the bottom edge on that of the frame's client area when the widget is taller.
    virtual void scrollDown();
    /// A layout is about to place this widget in a client area of that size.
    virtual void onParentClientSize(int /*width*/, int /*height*/) {}

    bool isIntersectLocal(const engine::Point& inParent) const;
    bool isIntersect(const engine::Point& world) const;
    /// Whether a touch there would be this widget's.
    virtual bool isTouchContent(const engine::Point& world) const;
    bool isOutOfClipPlanes() const;

    // Flags.
    int getId() const { return id; }
    void setId(int value) { id = value; }
    void setIsVisible(bool visible) override;
    /// Hidden widgets keep their room in a layout, invisible ones don't.
    virtual void setIsHidden(bool value) { hidden = value; }
    bool getIsHidden() const { return hidden; }
    virtual void setIsEnabled(bool enabled);
    bool getIsEnabled() const { return enabled; }
    virtual void setIsSelected(bool selected);
    bool getIsSelected() const { return selected; }
    virtual void setIsTouched(bool touched);
    bool getIsTouched() const { return touched; }
    /// Touches pass through; a widget with a delegate takes them.
    virtual void setIsTransparent(bool value) { transparent = value; }
    /// Dragging moves the widget.
    virtual void setIsMovable(bool value) { movableX = movableY = value; }
    virtual void setIsMovableX(bool value) { movableX = value; }
    virtual void setIsMovableY(bool value) { movableY = value; }
    /// Dragging moves the widget only while it is larger than its frame's client area.
    virtual void setIsScrollable(bool scrollable);
    /// Layouts leave it where it is.
    virtual void setIsPined(bool value) { pinned = value; }
    bool getIsPined() const { return pinned; }
    /// Takes what nothing else in the frame takes.
    virtual void setIsModal(bool value) { modal = value; }
    bool getIsModal() const { return modal; }
    /// Stays above siblings that are moved on top.
    virtual void setIsForeground(bool value) { foreground = value; }
    bool getIsForeground() const { return foreground; }
    virtual void setIsMoveTopSelected(bool value) { moveOnTop = value; }
    bool getIsMoveTopSelected() const { return moveOnTop; }
    void setIsHoldEnabled(bool value) { holdEnabled = value; }
    /// Nothing in it changes by itself, but for what a finger holds and sprites that pulse.
    void setIsStill(bool value) { still = value; }
    /// For factories of classes without an update() of their own. What derives from them may have one.
    template <class T, class... Arguments>
    static T* createStill(Arguments&&... arguments) {
        T* const widget = engine::create<T>(std::forward<Arguments>(arguments)...);
        widget->setIsStill(true);
        return widget;
    }

    // A tap means what the player saw: GUIRootFrame sees to it.
    /// What a tap acts on, as the id of a quest. With another one it is another button. Below 0: whoever taps
    /// one of all that have it may mean the next one, too.
    void setMeaning(long value) { meaning = value; }
    long getMeaning() const { return meaning; }
    /// Adds what must be seen before it is tapped, the topmost last. parent: its origin on the screen.
    /// room: where touches get here.
    virtual void listTouchable(const engine::Point& parent, const engine::Rect& room,
                               std::vector<Gui::Touchable>& list);

    // Opening and closing.
    virtual void open();
    virtual void close();
    bool getIsOpen() const { return isOpen; }
    virtual void onOpen() {}
    virtual void onClose() {}
    /// Opening another such widget of the same frame closes this one.
    void setIsStayAlone(bool value) { stayAlone = value; }
    bool getIsStayAlone() const { return stayAlone; }
    /// Opening any other widget of the same frame closes this one.
    void setIsAutoClose(bool value) { autoClose = value; }
    /// open() waits for the end of a fight.
    void setDelaydOpenAfterFight(bool value) { delayedOpen = value; }
    bool getDelaydOpenAfterFight() const { return delayedOpen; }
    /// The chat panel makes room while the widget is open.
    void setIsHideChat(bool value) { hidesChat = value; }

    // Skins, drawn in the order of their ids. Each fills the widget, an outer one surrounds it.
    virtual Tileset* addTileset(Tileset* tileset);
    virtual void removeTileset(int tilesetId);
    virtual void clearTilesets();
    virtual void showTileset(int tilesetId);
    virtual void hideTileset(int tilesetId);
    Tileset* getTileset(int tilesetId) const;
    void setCastShadow(bool on);
    Tileset* getShadow() const { return shadow.get(); }

    // Drawing.
    void visit() override;
    virtual void drawTilesets();
    virtual void drawNodeContent();
    /// The widget with so much room around it; null when it is empty. Upside down, as a canvas gives it.
    engine::Texture* contentToTexture(int left, int bottom, int right, int top);
    engine::Texture* renderRectToTexture(int x, int y, int width, int height);

    // Actions.
    /// Who hears of this widget, and under which id. Without an owner touches pass through.
    virtual void setDelegate(GUIWidget* owner, int id);
    GUIWidget* getDelegate() const;
    /// Expires with this widget, and never keeps it.
    std::weak_ptr<GUIWidget> getWeak();
    int getDelegateId() const { return delegateId; }
    virtual void onWidgetAction(GUIWidget* /*sender*/, int /*id*/, int /*action*/, int /*param*/) {}
    /// Tells the delegate, with the action's sound.
    virtual void dispatchAction(int id, int action, int param);
    /// Puts an action into this widget's own queue, silently.
    void addWidgetAction(GUIWidget* sender, int id, int action, int param);
    /// A file in "static/data/sounds/"; an empty name silences the action.
    void setSoundForAction(int action, const std::string& name);
    virtual void sndAction(int action);
    static bool isTouchAction(int action);
    /// The point of the screen that a touch action carries.
    static engine::Point touchPoint(int param);

    // Touches. Each answers whether the widget took it.
    virtual bool touchesBegan(engine::TouchSet* touches, engine::Event* event);
    virtual bool touchesMoved(engine::TouchSet* touches, engine::Event* event);
    virtual bool touchesEnded(engine::TouchSet* touches, engine::Event* event);
    virtual void resetTouches();
    /// Null when that finger isn't among them.
    static const engine::Touch* getTouchWithId(const engine::TouchSet& touches, int id);

    // The frame that holds this widget.
    virtual void setParentFrame(GUIFrame* frame);
    GUIFrame* getParentFrame() const { return parentFrame; }
    /// This widget and all below it.
    virtual int getTotalWidgets() const { return 1; }

protected:
    /// A finger that has gone further doesn't tap, and a second tap further away means something else.
    static bool isOnePlace(const engine::Point& a, const engine::Point& b);

    /// The next update reaches it, even if it rests.
    void wake();
    /// The next update has nothing to do here.
    bool rests() const { return still && !awake && !openPending; }
    /// Neither invisible nor hidden.
    bool isShown() const { return getIsVisible() && !hidden; }
    bool takesTouches() const { return isShown() && enabled && !transparent; }
    static int touchParam(const engine::Point& point);
    /// For windows, which wait for their first open().
    void beginClosed();

private:
    friend class GUIFrame;

    void updatePosition();
    void updateActions();
    void updateHold(float dt);
    void resizeShadow();
    void placeTileset(Tileset& tileset) const;
    void dragTo(const engine::Point& point, bool wasDragged);
    void noteWay(const engine::Point& point);
    void reportClick(const engine::Point& point);

    // What every frame reads comes first: it lies close together, and is waited for once.
    bool hidden = false, isOpen = true, openPending = false, holdEnabled = false;
    bool still = false;
    bool awake = true;  // the next update reaches it even if it rests
    engine::intrusive_ptr<Tileset> shadow;
    std::vector<engine::intrusive_ptr<Tileset>> tilesets;
    std::vector<WidgetAction> pendingActions;

    GUIFrame* parentFrame = nullptr;
    std::weak_ptr<GUIWidget> delegate;
    std::shared_ptr<GUIWidget> handle;  // for those that report here: expires with this widget, owns nothing
    int delegateId = 0;
    int order = 0;
    int id = 0;
    long meaning = 0;

    int x = 0, y = 0, placeFlags = Place::BottomLeft;
    int width = 0, height = 0;

    bool delayedOpen = false, stayAlone = false, autoClose = false, hidesChat = false;
    bool modal = false, foreground = false, moveOnTop = false;
    bool enabled = true, selected = false, transparent = true, pinned = false;
    bool movableX = false, movableY = false, scrollable = false;

    bool touched = false, moved = false, pinched = false, strayed = false;
    float holdTimer = 0;
    double lastClick;
    engine::Point lastTouch, lastClickPlace;

    std::map<int, std::string> sounds;
};

/// Puts a widget's place on the middle of the window.
void setPositionToWinCenter(GUIWidget* widget, int placeFlags);
/// Makes a widget as large as that fraction of the window.
void setContentSizeUsingWinSize(GUIWidget* widget, float width, float height);
