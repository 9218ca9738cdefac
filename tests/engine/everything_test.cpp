#include <gtest/gtest.h>

#include "engine/canvas.h"
#include "engine/text_field.h"
#include "tests/stage/stage.h"

using namespace engine;

namespace {

constexpr char Large[] = "static/data/font/large.fnt";

/// Letters are colours, rows from the top.
Texture* draw(const std::vector<std::string>& rows) {
    std::vector<Rgba> pixels;
    for (const auto& row : rows) {
        for (char c : row) {
            pixels.push_back(c == 'r'   ? Rgba{200, 60, 40}
                             : c == 'g' ? Rgba{190, 160, 80}
                             : c == 'b' ? Rgba{40, 50, 80}
                             : c == 'w' ? Rgba{}
                                        : Rgba{0, 0, 0, 0});
        }
    }
    auto* texture = create<Texture>();
    texture->initWithRgba(pixels.data(), int(rows[0].size()), int(rows.size()));
    texture->setSmooth(false);
    return texture;
}

Texture* letterF() {
    return draw(
        {"wwwwwwww", "wrrrrrrw", "wrwwwwww", "wrrrrw..", "wrwwww..", "wrw.....", "wrw.....", "www....."});
}

/// Corners keep their size, edges and body are stretched.
Node* frame(float width, float height) {
    Texture* skin = draw(
        {"..gggg..", ".gwwwwg.", "gwbbbbwg", "gwbbbbwg", "gwbbbbwg", "gwbbbbwg", ".gwwwwg.", "..gggg.."});
    auto* batch = create<Batch>(skin);
    const float tile = 3, columns[] = {0, tile, width - tile, width},
                rows[] = {height, height - tile, tile, 0};
    const float cuts[] = {0, 3, 5, 8};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const Size size{cuts[column + 1] - cuts[column], cuts[row + 1] - cuts[row]};
            auto* part = create<Sprite>(
                create<AtlasFrame>(skin, Rect(cuts[column], cuts[row], size.width, size.height)));
            part->setAnchorPoint({0, 0});
            part->setPosition({columns[column], rows[row + 1]});
            part->setScaleX((columns[column + 1] - columns[column]) / size.width);
            part->setScaleY((rows[row] - rows[row + 1]) / size.height);
            batch->add(part);
        }
    }
    batch->setContentSize({width, height});
    return batch;
}

/// Shows only what lies in a rectangle of the screen.
struct Clip : Node {
    Rect area;
    explicit Clip(const Rect& area) : area(area) {}
    void visit() override {
        Screen& screen = Screen::shared();
        screen.setScissorTest(true);
        screen.setScissor(int(area.left()), int(area.bottom()), int(area.size.width), int(area.size.height));
        Node::visit();
        screen.setScissorTest(false);
    }
};

}  // namespace

TEST(Everything, IsInOnePictureAlsoAfterALostSurface) {
    Stage stage(640, 360);
    stage.add(frame(600, 320), 20, 20);

    const intrusive_ptr<Texture> letter = letterF();
    stage.add(create<Sprite>(letter.get()), 80, 280)->setScale(8);
    auto* turned = stage.add(create<Sprite>(letter.get()), 180, 280);
    turned->setScaleX(-8);
    turned->setScaleY(8);
    turned->setRotation(30);

    stage.add(
        Label::create("Съешь ещё этих мягких французских булок, да выпей же чаю. №1 «Ёлка»", Large, 220), 40,
        120);
    auto* english = stage.add(
        Label::create("The quick brown fox\njumps over the lazy dog and on", Large, 200, Label::Right), 300,
        120);
    english->setColor({240, 210, 120});

    auto* clip = stage.add(create<Clip>(Rect(250, 250, 60, 60)));
    auto* clipped = create<Sprite>(letter.get());
    clipped->setScale(14);
    clipped->setPosition({280, 270});
    clip->addChild(clipped);

    auto* field = stage.add(create<TextField>("Имя", Label::Left, 0, Large), 40, 50);
    field->attach();
    stage.type("Вася Pupkin");

    const intrusive_ptr<Canvas> canvas = Canvas::create(100, 100);
    canvas->begin(0.2f, 0.4f, 0.3f, 1);
    auto* inside = create<Sprite>(letter.get());
    inside->setScale(8);
    inside->setPosition({40, 60});
    inside->visit();
    Label::create("canvas", Large)->visit();
    canvas->end();
    stage.add(canvas.get(), 400, 220);

    stage.frame();
    const intrusive_ptr<const Picture> before(&stage.picture());
    stage.save("engine");

    stage.loseSurface();
    stage.frame();
    const auto bytes = [](const Picture& p) {
        return std::vector<uint8_t>(p.pixels(), p.pixels() + size_t(p.width()) * p.height() * 3);
    };
    EXPECT_TRUE(bytes(*before) == bytes(stage.picture()));
}
