#pragma once

#include <map>

#include "swf/inventory.h"

namespace swf {

/// The numbers of the file's records that matter here; everything else is read over.
enum class Tag {
    End = 0,
    ShowFrame = 1,
    Shape = 2,
    Place = 4,
    Remove = 5,
    Jpeg = 6,
    Button = 7,
    JpegTables = 8,
    BackgroundColor = 9,
    Lossless = 20,
    JpegWithTables = 21,
    Shape2 = 22,
    Place2 = 26,
    Remove2 = 28,
    Shape3 = 32,
    Button2 = 34,
    JpegWithAlpha = 35,
    LosslessWithAlpha = 36,
    Sprite = 39,
    FrameLabel = 43,
    ExportedNames = 56,
    Place3 = 70,
    ClassNames = 76,
    Shape4 = 83,
    JpegWithAlpha2 = 90,
};

struct TagHeader {
    Tag tag;
    Reader content;
    static TagHeader read(Reader& reader);
};

/// Collects what a timeline does, frame by frame.
class TimelineReader {
public:
    explicit TimelineReader(Inventory& inventory);

    /// Tags that don't belong to a timeline are ignored.
    void readTag(Tag tag, Reader& reader);
    intrusive_ptr<SpriteDefinition> finish();

private:
    void place(Reader& reader);
    void place2(Reader& reader, bool extended);
    void remove(int depth);
    void add(Placement placement);
    void finishFrame();

    Inventory& inventory;
    intrusive_ptr<SpriteDefinition> sprite;
    std::vector<Placement> frame;
    /// How many characters stand at each depth, and altogether.
    std::map<int, int> weights;
    int weight = 1;
};

class ButtonReader {
public:
    static intrusive_ptr<ButtonDefinition> read(Reader& reader, Inventory& inventory, bool extended);
};

}  // namespace swf
