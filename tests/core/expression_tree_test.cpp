/*
 * Checks how conditions and formulas, given as nested Amf values, are turned into a tree and
 * computed to a number. Small helpers build the calls, and stub fighters and a stub player answer
 * the questions that expressions ask about the world. A context carries the person, the activator
 * and the variables, while the player is found without it. Whatever can't be understood or
 * answered comes out as 0.
 */
#include "game/core/expression_tree.h"

#include <gtest/gtest.h>

#include "game/core/amf.h"

using core::Amf;

namespace {

/// call("value.add", {a, b}) with the arguments under "a.0", "a.1" and so on.
Amf call(const std::string& function, const std::vector<Amf>& arguments = {}) {
    Amf value;
    value["func"] = function;
    for (size_t i = 0; i < arguments.size(); ++i) value["a." + std::to_string(i)] = arguments[i];
    return value;
}

// Arguments that are to be computed must be calls themselves, so a plain number needs this
// wrapping.
Amf number(const Amf& value) { return call("value.const", {value}); }
Amf list(std::vector<Amf> elements) { return elements; }

// The results are made up so that each argument leaves its mark in them: group 7 with count 3
// gives 703, and 4, 1, 0 give 410. A swapped or lost argument would show.
struct Fighter : ExpressionObject {
    long getLevel() const override { return 12; }
    long getHp() const override { return 30; }
    long getMaxHp() const override { return 40; }
    long getTeam() const override { return team; }
    long getGender() const override { return 2; }
    long findEffect(long group, long count) const override { return group * 100 + count; }
    long persBotTplIdInTeam(long id, long opposite, long alive) const override {
        return id * 100 + opposite * 10 + alive;
    }
    double getAttr(const std::string& name) const override { return name == "exp" ? 2.5 : 0; }

    long team = 1;
};

// The sign tells the places apart: a positive count means the bag was asked, a negative one any
// other place.
struct Player : ExpressionPlayer {
    long itemCount(long id, const std::string& place) const override { return place == "bag" ? id : -id; }
    long collectionItemCount(long id) const override { return id + 1; }
    bool isAdmin() const override { return true; }
    bool hasMount(long id) const override { return id == 5; }
    bool isTaskFinished(long) const override { return false; }
    bool isTaskGoalInProgress(long) const override { return true; }
    bool isRecipeLearned(long) const override { return true; }
};

// The context is taken by value, so variables set in one evaluation don't reach the next.
double evaluate(const Amf& value, ExpressionContext context = {}) {
    return ExpressionTree(value).apply(context);
}

}  // namespace

TEST(Expressions, Compute) {
    const Amf one = number(1), two = number(2), ten = number(10), half = number(0.5);
    const Amf yes = call("cond.ctrue"), no = call("cond.cfalse");
    // Conditions give 1 or 0 and not the value that decided them: "or" over 0 and 10 is 1. Over an
    // empty list "and" holds and "or" doesn't. Ranges include both ends, as 10 within 1 to 10
    // shows, and floor rounds down, taking -0.5 to -1.
    const std::pair<Amf, double> cases[] = {
        {call("value.add", {two, number(3)}), 5},
        {call("value.add", {two, 3}), 2},  // a bare constant isn't a computed number
        {call("value.sub", {two, ten}), -8},
        {call("value.div", {one, two}), 0.5},
        {call("value.neg", {half}), -0.5},
        {call("value.addArr", {list({one, two, ten})}), 13},
        {call("value.mulArr", {list({half, two, ten})}), 10},
        {call("value.floor", {number(-0.5)}), -1},
        {call("value.vconst.more", {7}), 7},
        {call("cond.cand", {list({yes, no})}), 0},
        {call("cond.cand", {list({})}), 1},
        {call("cond.cor", {list({no, ten})}), 1},
        {call("cond.cor", {list({})}), 0},
        {call("cond.cnot", {no}), 1},
        {call("cond.le", {two, two}), 1},
        {call("cond.gt", {two, two}), 0},
        {call("cond.set", {two, list({one, two})}), 1},
        {call("cond.range", {ten, one, ten}), 1},
        {call("cond.range", {half, one, ten}), 0},
        // What can't be understood never holds.
        {call("cond.unheardOf"), 0},
        {call("value"), 0},
        {call("value.add", {two}), 0},
        {call("cond.cnot"), 0},
        {5, 0},
        {Amf::Type::Object, 0},
    };
    for (const auto& [value, result] : cases) EXPECT_EQ(evaluate(value), result) << value.dump();
}

TEST(Expressions, TakeArgumentsByTheirPositions) {
    Amf value;
    value["func"] = "value.sub";
    // The number behind the dot decides the order, whatever stands before it. Sorted as text,
    // "a.10" would come first and "x.2" would precede "y.1". By number the first two are 5 and 1,
    // and 5 - 1 = 4.
    for (int i = 3; i < 12; ++i) value["a." + std::to_string(i)] = number(0);
    value["x.2"] = number(1);
    value["y.1"] = number(5);
    EXPECT_EQ(evaluate(value), 4);
}

TEST(Expressions, AskThePersonAndTheActivator) {
    Fighter person, activator;
    // Different teams make the comparison with the activator's team fail. The person isn't the
    // activator either, until context.activator computes its argument with the activator in the
    // person's place, which gives 1.
    activator.team = 2;
    ExpressionContext context;
    context.activator = &activator;
    context.person = &person;
    const std::pair<Amf, double> cases[] = {
        {call("value.level"), 12},
        {call("value.persHP"), 0.75},
        {call("value.attr", {"exp"}), 2.5},
        {call("cond.gender", {2}), 1},
        {call("cond.persAlive"), 1},
        {call("cond.persSpellGroup", {7}), 701},
        {call("cond.persSpellGroup", {7, 3}), 703},
        {call("cond.persBotTplIdInTeam", {4, 1, 0}), 410},
        {call("cond.persActivatorTeam"), 0},
        {call("cond.persActivator"), 0},
        {call("context.activator", {call("cond.persActivator")}), 1},
    };
    for (const auto& [value, result] : cases) {
        // The health is a share, 30 / 40 = 0.75, and a spell group without a count is asked for
        // with 1, hence 701.
        EXPECT_EQ(evaluate(value, context), result) << value.dump();
        // The same calls with an empty context must give 0 instead of reaching for a person that
        // isn't there.
        EXPECT_EQ(evaluate(value), 0) << "without a person: " << value.dump();
    }
}

TEST(Expressions, AskThePlayerWhomeverTheyAreAbout) {
    EXPECT_EQ(evaluate(call("cond.userAdmin")), 0);
    // Its mere existence changes the next result from 0 to 1; it is passed to nobody.
    const Player player;
    EXPECT_EQ(evaluate(call("cond.userAdmin")), 1);
    EXPECT_EQ(evaluate(call("value.bagItemCnt", {17})), 17);
    EXPECT_EQ(evaluate(call("value.slotItemCnt", {17})), -17);
    EXPECT_EQ(evaluate(call("cond.userHasMount", {5})), 1);
    EXPECT_EQ(evaluate(call("cond.userHasMount")), 0);
}

TEST(Expressions, KeepVariables) {
    ExpressionContext context;
    // Works on the shared context by reference, so variables last from one call to the next.
    const auto apply = [&](const Amf& value) { return ExpressionTree(value).apply(context); };
    EXPECT_EQ(apply(call("value.getVar", {"x"})), 0);
    // Reading an unknown variable gives 0 and also creates it.
    EXPECT_EQ(context.variables.count("x"), 1u);
    EXPECT_EQ(apply(call("value.setVar", {"x", number(3)})), 3);
    // What is set inside context.activator stays out of the surrounding variables, so "x" is still
    // 3 afterwards.
    apply(call("context.activator", {call("value.setVar", {"x", number(4)})}));
    EXPECT_EQ(apply(call("value.getVar", {"x"})), 3);
}

TEST(Expressions, TellNoConditionFromOneThatNeverHolds) {
    // Both trees would compute to 0, so callers need empty() to tell a missing condition from one
    // that fails.
    EXPECT_TRUE(ExpressionTree(Amf()).empty());
    EXPECT_FALSE(ExpressionTree(call("cond.unheardOf")).empty());
}
