#include "game/core/expression_tree.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <functional>
#include <string_view>
#include <utility>

#include "game/core/amf.h"

using Arguments = std::vector<ExpressionTree>;

struct ExpressionTree::Method {
    size_t arguments;  // with fewer the result is 0
    std::function<double(const Arguments&, ExpressionContext&)> call;
};

namespace {

using Method = ExpressionTree::Method;
using Context = ExpressionContext;
using Person = ExpressionObject;
using Player = ExpressionPlayer;

const ExpressionPlayer* player = nullptr;

template <class Parameter>
auto constant(const ExpressionTree& argument) {
    if constexpr (std::is_same_v<Parameter, long>)
        return argument.longValue();
    else
        return argument.stringValue();
}

/// Asks someone, with constant arguments; 0 when there is no one to ask.
template <class Object, class Result, class... Parameters>
double ask(const Object* object, Result (Object::*query)(Parameters...) const, const Arguments& arguments) {
    if (!object) return 0;
    return [&]<size_t... I>(std::index_sequence<I...>) {
        return (object->*query)(constant<std::decay_t<Parameters>>(arguments[I])...);
    }
    (std::index_sequence_for<Parameters...>());
}

/// The answer of the person whom the question is about.
template <class Result, class... Parameters>
Method person(Result (Person::*query)(Parameters...) const) {
    return {sizeof...(Parameters), [=](const Arguments& arguments, Context& context) {
                return ask(context.person, query, arguments);
            }};
}

/// Whether the person's answer is the first argument.
Method personHas(long (Person::*query)() const) {
    return {1, [=](const Arguments& arguments, Context& context) {
                return context.person && (context.person->*query)() == arguments[0].longValue();
            }};
}

Method personIs(bool (*test)(const Person&)) {
    return {0, [=](const Arguments&, Context& context) { return context.person && test(*context.person); }};
}

Method personToActivator(bool (*test)(const Person& person, const Person& activator)) {
    return {0, [=](const Arguments&, Context& context) {
                return context.person && context.activator && test(*context.person, *context.activator);
            }};
}

template <class Result, class... Parameters>
Method ofPlayer(Result (Player::*query)(Parameters...) const) {
    return {sizeof...(Parameters),
            [=](const Arguments& arguments, Context&) { return ask(player, query, arguments); }};
}

Method playerItems(const char* place) {
    return {1, [=](const Arguments& arguments, Context&) {
                return player ? player->itemCount(arguments[0].longValue(), place) : 0;
            }};
}

Method number(double value) {
    return {0, [=](const Arguments&, Context&) { return value; }};
}

/// Combines two computed numbers.
template <class Operation>
Method binary(Operation operation) {
    return {2, [=](const Arguments& arguments, Context& context) {
                const double left = arguments[0].apply(context);
                return operation(left, arguments[1].apply(context));
            }};
}

template <class Operation>
Method unary(Operation operation) {
    return {1, [=](const Arguments& arguments, Context& context) {
                return operation(arguments[0].apply(context));
            }};
}

/// Combines the computed elements of a list.
template <class Operation>
Method fold(double start, Operation operation) {
    return {1, [=](const Arguments& arguments, Context& context) {
                double result = start;
                for (const auto& element : arguments[0].arguments()) {
                    result = operation(result, element.apply(context));
                }
                return result;
            }};
}

double inPlaceOfActivator(const Arguments& arguments, const Context& context) {
    Context own = context;
    own.person = context.activator;
    return arguments[0].apply(own);
}

double setVariable(const Arguments& arguments, Context& context) {
    const double value = arguments[1].apply(context);
    context.setVariable(arguments[0].stringValue(), value);
    return value;
}

bool all(const Arguments& arguments, Context& context) {
    const auto& list = arguments[0].arguments();
    return std::all_of(list.begin(), list.end(), [&](const auto& each) { return each.apply(context) != 0; });
}

bool any(const Arguments& arguments, Context& context) {
    const auto& list = arguments[0].arguments();
    return std::any_of(list.begin(), list.end(), [&](const auto& each) { return each.apply(context) != 0; });
}

bool isInList(const Arguments& arguments, Context& context) {
    const double value = arguments[0].apply(context);
    const auto& list = arguments[1].arguments();
    return std::any_of(list.begin(), list.end(),
                       [&](const auto& each) { return each.apply(context) == value; });
}

bool isInRange(const Arguments& arguments, Context& context) {
    const double value = arguments[0].apply(context);
    return arguments[1].apply(context) <= value && value <= arguments[2].apply(context);
}

/// Whether the person is under so many effects of a group; one when the number is left out.
double hasEffects(const Arguments& arguments, const Context& context) {
    const long count = arguments.size() > 1 ? arguments[1].longValue() : 1;
    return context.person ? context.person->findEffect(arguments[0].longValue(), std::max(count, 1L)) : 0;
}

const std::map<std::string, Method, std::less<>>& methods() {
    static const auto same = [](double value) { return value; };
    static const Method random = {0, [](const Arguments&, Context&) { return lrand48(); }};
    static const Method constant = {
        1, [](const Arguments& arguments, Context&) { return arguments[0].doubleValue(); }};

    static const std::map<std::string, Method, std::less<>> table = {
        {"context.activator", {1, inPlaceOfActivator}},
        {"context.clan", number(0)},
        {"context.instance", number(0)},
        {"context.event", number(0)},

        {"value.vconst", constant},
        {"value.const", constant},
        {"value.add", binary(std::plus())},
        {"value.sub", binary(std::minus())},
        {"value.mul", binary(std::multiplies())},
        {"value.div", binary(std::divides())},
        {"value.neg", unary(std::negate())},
        {"value.addArr", fold(0, std::plus())},
        {"value.mulArr", fold(1, std::multiplies())},
        {"value.floor", unary([](double value) { return std::floor(value); })},
        {"value.random", random},
        {"value.getVar",
         {1, [](const Arguments& arguments,
                Context& context) { return context.getVariable(arguments[0].stringValue()); }}},
        {"value.setVar", {2, setVariable}},
        {"value.level", person(&Person::getLevel)},
        {"value.persHP",
         {0,
          [](const Arguments&, Context& context) {
              return context.person ? double(context.person->getHp()) / context.person->getMaxHp() : 0;
          }}},
        {"value.persSpellCnt", person(&Person::spellCountByItemTplId)},
        {"value.persGetVar", number(0)},
        {"value.bagItemCnt", playerItems("bag")},
        {"value.slotItemCnt", playerItems("slots")},
        {"value.kind", person(&Person::getKind)},
        {"value.gender", person(&Person::getGender)},
        {"value.persGetFightVar", person(&Person::checkVar)},
        {"value.persSpellUsedCnt", person(&Person::spellUsedCountByTplId)},
        {"value.persAbsMP", person(&Person::getMp)},
        {"value.attr", person(&Person::getAttr)},
        {"value.collectionsItemCnt", ofPlayer(&Player::collectionItemCount)},
        {"value.rank", person(&Person::getRank)},
        {"value.rank2", person(&Person::getRank2)},

        {"cond.cfalse", number(0)},
        {"cond.ctrue", number(1)},
        {"cond.random", random},
        {"cond.cand", {1, all}},
        {"cond.cor", {1, any}},
        {"cond.cnot", unary([](double value) { return value == 0; })},
        {"cond.eq", binary(std::equal_to())},
        {"cond.ne", binary(std::not_equal_to())},
        {"cond.lt", binary(std::less())},
        {"cond.le", binary(std::less_equal())},
        {"cond.gt", binary(std::greater())},
        {"cond.ge", binary(std::greater_equal())},
        {"cond.set", {2, isInList}},
        {"cond.range", {3, isInRange}},
        {"cond.err", unary(same)},

        {"cond.persActive", personIs([](const Person& who) { return who.getActive() && !who.getStun(); })},
        {"cond.persAlive", personIs([](const Person& who) { return !who.getDead(); })},
        {"cond.persNoOpp", personIs([](const Person& who) { return !who.getOpponentId(); })},
        {"cond.persActivatorTeam",
         personToActivator([](const Person& a, const Person& b) { return a.getTeam() == b.getTeam(); })},
        {"cond.persActivator", personToActivator([](const Person& a, const Person& b) { return &a == &b; })},
        {"cond.persActivatorOpp",
         personToActivator([](const Person& a, const Person& b) { return a.getId() == b.getId(); })},
        {"cond.persSpellGroup", {1, hasEffects}},
        {"cond.persPvPFight", person(&Person::getPvP)},
        {"cond.persTournamentFight", person(&Person::getTournament)},
        {"cond.persAreaId", personHas(&Person::getAreaId)},
        {"cond.persBotTplIdInTeam", person(&Person::persBotTplIdInTeam)},
        {"cond.persBot", person(&Person::getBot)},
        {"cond.persBotTplId", personHas(&Person::getBotTplId)},
        {"cond.allyArea", person(&Person::getAllyArea)},
        {"cond.enemyArea", person(&Person::getEnemyArea)},
        {"cond.persNotClosableFight", person(&Person::getNotClosableFight)},
        {"cond.persBotGroupId", person(&Person::checkBotGroupId)},
        {"cond.persActiveMountWeapon",
         personIs([](const Person& who) { return who.checkActiveMountWeapon() != 0; })},
        {"cond.persAssaultFight", person(&Person::getAssaultId)},
        {"cond.persVurodu", person(&Person::getVurodu)},
        {"cond.clanInWar", person(&Person::getClanInWar)},
        {"cond.gender", personHas(&Person::getGender)},

        {"cond.taskFinished", ofPlayer(&Player::isTaskFinished)},
        {"cond.userAdmin", ofPlayer(&Player::isAdmin)},
        {"cond.userHasMount", ofPlayer(&Player::hasMount)},
        {"cond.recipeLearned", ofPlayer(&Player::isRecipeLearned)},
        {"cond.taskGoalInProgress", ofPlayer(&Player::isTaskGoalInProgress)},
        {"cond.eventIsActive", number(0)},
    };
    return table;
}

}  // namespace

ExpressionPlayer::ExpressionPlayer() { player = this; }

ExpressionPlayer::~ExpressionPlayer() {
    if (player == this) player = nullptr;
}

ExpressionTree::ExpressionTree(const core::Amf& value) {
    using enum core::Amf::Type;
    switch (value.type()) {
        case False:
        case True: setBooleanValue(value); break;
        case Integer: setLongValue(value); break;
        case Double: setDoubleValue(value); break;
        case String: setStringValue(value); break;
        case Array: value.isset("func") ? readCall(value) : readList(value); break;
        default: break;
    }
}

void ExpressionTree::readList(const core::Amf& value) {
    m_kind = Kind::List;
    m_arguments.reserve(value.size());
    for (auto element = value.beginDense(); element != value.endDense(); ++element) {
        m_arguments.emplace_back(*element);
    }
}

void ExpressionTree::readCall(const core::Amf& value) {
    std::vector<std::string> keys;
    for (const auto& [key, argument] : value) {
        if (key != "func") keys.push_back(key);
    }
    std::stable_sort(keys.begin(), keys.end(), sortByIndex);
    m_arguments.reserve(keys.size());
    for (const auto& key : keys) m_arguments.emplace_back(*value.find(key));

    // What follows a second dot doesn't count. An unknown function is a condition that never holds.
    const std::string name = *value.find("func");
    setMethodValue(methodByName(name.substr(0, name.find('.', name.find('.') + 1))));
}

double ExpressionTree::apply(ExpressionContext& context) const {
    if (m_kind != Kind::Call || !m_method || m_arguments.size() < m_method->arguments) return 0;
    return m_method->call(m_arguments, context);
}

void ExpressionTree::setLongValue(long value) {
    m_kind = Kind::Long;
    m_long = value;
}

void ExpressionTree::setDoubleValue(double value) {
    m_kind = Kind::Double;
    m_double = value;
}

void ExpressionTree::setStringValue(const std::string& value) {
    m_kind = Kind::String;
    m_string = value;
}

void ExpressionTree::setBooleanValue(bool value) {
    m_kind = Kind::Boolean;
    m_long = value;
}

void ExpressionTree::setMethodValue(const Method* method) {
    m_kind = Kind::Call;
    m_method = method;
}

const ExpressionTree::Method* ExpressionTree::methodByName(const std::string& name) {
    const auto found = methods().find(name);
    return found == methods().end() ? nullptr : &found->second;
}

int getSortIndex(const std::string& key) {
    const size_t dot = key.rfind('.');
    return dot == std::string::npos ? 0 : static_cast<int>(std::strtol(key.c_str() + dot + 1, nullptr, 10));
}

bool sortByIndex(const std::string& a, const std::string& b) { return getSortIndex(a) < getSortIndex(b); }
