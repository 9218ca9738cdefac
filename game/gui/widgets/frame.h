#pragma once

#include <vector>

#include "game/gui/widgets/widget.h"

/// A widget with widgets in it: it keeps their order, lays them out, clips them and hands them their touches.
///
/// The list runs from the highest order to the lowest, and equal orders in the order of addition. Columns are
/// built from the bottom up, so the widget added last stands on top: give rising orders to read downwards.
class GUIFrame : public GUIWidget {
public:
    enum Layout {
        NoLayout = 0,
        Column = 1,      // from the bottom up
        Row = 2,         // from left to right
        Block = 3,       // rows that wrap, from the top
        StretchRow = 4,  // two widgets, one at each end
    };

    static GUIFrame* frame();
    static GUIFrame* frame(int width, int height);
    static GUIFrame* frame(const engine::Size& size);
    /// As large as what it holds.
    static GUIFrame* frameAuto();
    static GUIFrame* column(int space = 0, int placeFlags = Place::Centre);
    static GUIFrame* row(int space = 0, int placeFlags = Place::Centre);
    GUIFrame();
    GUIFrame(int width, int height);
    ~GUIFrame() override;

    void update(float dt) override;

    // Children. They come and go at once, except when one of them does it in its own update, as a button in
    // the frame does by its callback: then the change waits for the end of the frame's update, still before
    // it is drawn. A removed widget lives until everything of this frame is drawn.
    /// z: what is drawn above and touched first. order: the place in the list.
    /// now: also then at once. Only for who opens the widget or reads the list right after.
    virtual GUIFrame* addWidget(GUIWidget* widget, int z = 0, int order = 0, bool now = false);
    virtual void removeWidget(GUIWidget* widget, bool cleanup = true, bool now = false);
    /// Always at once.
    virtual void removeAllWidgets(bool cleanup = true);
    void removeChild(engine::Node* child, bool cleanup = true) override;
    const std::vector<engine::intrusive_ptr<GUIWidget>>& getWidgets() const { return widgets; }
    virtual int getWidgetCount() const { return int(widgets.size()); }
    /// Null outside the list.
    virtual GUIWidget* getWidget(int index) const;
    template <class T>
    T* getWidget(int index) const {
        return dynamic_cast<T*>(getWidget(index));
    }
    virtual GUIWidget* getWidgetById(int id) const;
    int getTotalWidgets() const override;
    virtual GUIWidget* getTopWidget() const;
    virtual void moveWidgetOnTop(GUIWidget* widget);
    /// These come first in the list, in this order. A touch on one of them goes on.
    void arrangeWidgets(const std::vector<GUIWidget*>& first);
    /// Selects this one and no other; answers its index or -1.
    virtual int selectWidget(GUIWidget* widget);
    virtual void setChildsTransparent(bool transparent);

    // Opening and closing.
    void onOpen() override;
    void onClose() override;
    /// Closes the other open widgets that give way to any other. To a modal one, and to null, only modal ones
    /// give way.
    void closeAutoWidgetsExcept(GUIWidget* widget);
    /// Closes the other open widgets that want to be alone.
    void closeStayAloneWidgetsExcept(GUIWidget* widget);

    // Layout. It runs again, at once, whenever something that it depends on changes. Setters return the
    // frame.
    virtual GUIFrame* setLayout(int layout, int space = 0);
    /// Place flags for the content as a whole and for each widget across the layout's direction.
    virtual GUIFrame* setLayoutAnchor(int placeFlags);
    virtual GUIFrame* setClientMargin(int left, int bottom, int right, int top);
    virtual GUIFrame* setIsAutoWidth(bool on);
    virtual GUIFrame* setIsAutoHeight(bool on);
    /// Off: changes wait for the next update. For frames that are filled with many widgets.
    GUIFrame* setInstanceLayout(bool on);
    int getLayout() const { return layout; }
    virtual int getLayoutSpace() const { return layoutSpace; }
    virtual bool getIsAutoWidth() const { return autoWidth; }
    virtual bool getIsAutoHeight() const { return autoHeight; }
    /// Something changed: lay out now, or with the next update.
    virtual void updateLayout();
    /// Lays out if something changed.
    virtual void applyLayout();
    virtual void layoutColumn(int space);
    virtual void layoutRow(int space);
    virtual void layoutBlock(int space);
    virtual void layoutStretchRow();
    /// For frames that place their own parts; not called in columns, rows and blocks.
    virtual void updateClient() {}
    void setWidthAndHeight(int width, int height) override;

    /// The room within the margins; may be negative.
    virtual int getClientLeft() const { return marginLeft; }
    virtual int getClientBottom() const { return marginBottom; }
    virtual int getClientRight() const { return marginRight; }
    virtual int getClientTop() const { return marginTop; }
    virtual int getClientWidth() const { return getWidth() - marginLeft - marginRight; }
    virtual int getClientHeight() const { return getHeight() - marginBottom - marginTop; }

    // Touches and drawing.
    /// Children are seen only inside the client area, and touched only inside the frame.
    virtual GUIFrame* setIsClipChildren(bool clipX, bool clipY);
    /// The child that hears of the current touch until it ends.
    virtual void captureWidget(GUIWidget* widget);
    GUIWidget* getCapturedWidget() const { return captured; }
    bool isTouchContent(const engine::Point& world) const override;
    void listTouchable(const engine::Point& parent, const engine::Rect& room,
                       std::vector<Gui::Touchable>& list) override;
    void setIsTouched(bool touched) override;
    bool touchesBegan(engine::TouchSet* touches, engine::Event* event) override;
    bool touchesMoved(engine::TouchSet* touches, engine::Event* event) override;
    bool touchesEnded(engine::TouchSet* touches, engine::Event* event) override;
    void resetTouches() override;
    void visit() override;

protected:
    /// Touches above and below the frame don't reach the children: the frame takes them itself.
    void setIsClipTouchesY(bool on) { clipTouchesY = on; }

private:
    friend class GUIWidget;

    struct Addition {
        engine::intrusive_ptr<GUIWidget> widget;
        int z, order;
    };

    void updateWidgets(float dt);
    void applyPendingChanges();
    void keepForThisFrame(GUIWidget* widget);
    bool holds(const GUIWidget* widget) const;
    template <class Condition>
    void closeWidgets(const Condition& gives);
    bool isWithin(const engine::Point& world, bool x, bool y) const;
    void offerTouch(engine::TouchSet* touches, engine::Event* event);
    void layoutLine(int along, int space);

    bool inUpdate = false, layoutDirty = false;
    bool allRest = false;  // all widgets in it, until one is woken
    bool isPlain = false;  // no class that may have an update() of its own: it rests when they do
    bool clipX = false, clipY = false, clipTouchesY = false;
    std::vector<engine::intrusive_ptr<GUIWidget>> widgets;
    std::vector<Addition> additions;
    std::vector<engine::intrusive_ptr<GUIWidget>> removals;
    GUIWidget* captured = nullptr;

    int layout = NoLayout, layoutSpace = 0, layoutAnchor = Place::Centre;
    int marginLeft = 0, marginBottom = 0, marginRight = 0, marginTop = 0;
    bool autoWidth = false, autoHeight = false;
    bool instantLayout = true, inLayout = false;
};
