#pragma once

#include <optional>
#include <string>
#include <vector>

#include "swf/definition.h"

namespace swf {

class ButtonInstance;
class SpriteInstance;

/// How a character is seen from the stage.
struct View {
    RenderHandler& handler;
    Matrix matrix;
    ColorTransform colour;
    int blendMode = 0;
    bool insideMask = false;
};

/// Something placed in a movie: a shape, a sprite or a button.
class Character : public engine::Object {
public:
    explicit Character(intrusive_ptr<Definition> definition) : source(std::move(definition)) {}

    /// Empty when the file gives none.
    std::string name;
    int depth = 0;
    /// To the space of the character that holds this one.
    Matrix matrix;
    ColorTransform colour;
    /// Above 0: not drawn, but masks its neighbours up to this depth.
    int clipDepth = 0;
    /// 0 to 14, as in the file.
    int blendMode = 0;

    Definition* definition() const { return source.get(); }
    /// In twips, in the root's space. Without any drawing: where the character stands, without extent.
    Box bounds() const;
    /// In the character's own space; none without any drawing.
    virtual std::optional<Box> localBounds() const = 0;

    /// Null when it is something else.
    virtual SpriteInstance* asSprite() { return nullptr; }
    virtual ButtonInstance* asButton() { return nullptr; }

    /// One frame further.
    virtual void advance(bool /*loop*/) {}
    void display(const View& outer) const;

protected:
    /// The view is already the character's own.
    virtual void draw(const View& view) const = 0;

private:
    friend class ButtonInstance;
    friend class SpriteInstance;

    /// The box around the given one and this character, in the holder's space.
    std::optional<Box> addTo(const std::optional<Box>& box) const;
    void change(const Placement& placement);
    void standLike(const Character& other);

    intrusive_ptr<Definition> source;
    /// The sprite or button that shows this; cleared when it lets go.
    const Character* holder = nullptr;
    /// The step of the timeline that made this; null when it was added by hand.
    const Placement* origin = nullptr;
};

class ShapeInstance : public Character {
public:
    using Character::Character;
    std::optional<Box> localBounds() const override;

protected:
    void draw(const View& view) const override;
};

/// A movie clip that runs: its timeline places characters, and so can its user.
class SpriteInstance : public Character {
public:
    explicit SpriteInstance(SpriteDefinition* definition);
    ~SpriteInstance() override;

    SpriteDefinition* definition() const;
    /// By depth.
    const std::vector<intrusive_ptr<Character>>& displayList() const { return characters; }
    /// The first child of exactly this name; "" finds the first nameless one.
    Character* find(const std::string& name) const;
    void remove(Character* child);
    void removeAll();
    /// A new instance in place of what is at that depth. Null when there is nothing to place.
    Character* add(Definition* definition, int depth, const std::string& name = {},
                   const ColorTransform& colour = {}, const Matrix& matrix = {}, int clipDepth = 0,
                   int blendMode = 0);

    int frameCount() const;
    int frame() const { return current; }
    /// Frames past the end lead to the last one.
    void gotoFrame(int frame);
    /// False when there is no such label.
    bool gotoLabel(const std::string& label);
    void setPlaying(bool on) { playing = on; }
    /// With loop, the end then leads to the second frame instead of the first.
    void setSkipOdd(bool on) { skipOdd = on; }

    std::optional<Box> localBounds() const override;
    SpriteInstance* asSprite() override { return this; }
    void advance(bool loop) override;

protected:
    void draw(const View& view) const override;

private:
    using Characters = std::vector<intrusive_ptr<Character>>;
    void run(int frame, Characters& former);
    void apply(const Placement& placement, Characters& former);
    /// Where a character of that depth stands or would stand.
    Characters::iterator at(int depth);
    Character* put(intrusive_ptr<Character> character, int depth);
    Characters::iterator release(Characters::iterator position);

    Characters characters;
    int current = 0;
    bool playing = true, skipOdd = false;
};

/// Shows the records of its mouse state. Nothing but the owner changes the state.
class ButtonInstance : public Character {
public:
    enum MouseState { Up, Down, Over };
    struct Record {
        const ButtonDefinition::Record* source;
        intrusive_ptr<Character> character;
    };

    explicit ButtonInstance(ButtonDefinition* definition);
    ~ButtonInstance() override;

    void setMouseState(int state) { shown = state; }
    const std::vector<Record>& records() const { return parts; }

    std::optional<Box> localBounds() const override;
    ButtonInstance* asButton() override { return this; }
    void advance(bool loop) override;

protected:
    void draw(const View& view) const override;

private:
    bool isShown(const Record& record) const;
    std::vector<Record> parts;
    int shown = Up;
};

}  // namespace swf
