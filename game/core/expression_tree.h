#pragma once

#include <map>
#include <string>
#include <vector>

namespace core {
class Amf;
}

/// What conditions ask about a character: the player or a fighter. Who doesn't know an answer gives 0.
class ExpressionObject {
public:
    virtual ~ExpressionObject() = default;

    virtual long getLevel() const { return 0; }
    virtual long getHp() const { return 0; }
    virtual long getMaxHp() const { return 0; }
    virtual long getMp() const { return 0; }
    virtual long getActive() const { return 0; }
    virtual long getStun() const { return 0; }
    virtual long getDead() const { return 0; }
    virtual long getTeam() const { return 0; }
    virtual long getId() const { return 0; }
    virtual long findEffect(long /*group*/, long /*count*/) const { return 0; }
    virtual long getBot() const { return 0; }
    virtual long getBotTplId() const { return 0; }
    virtual long getAllyArea() const { return 0; }
    virtual long getEnemyArea() const { return 0; }
    virtual long spellCountByItemTplId(long /*id*/) const { return 0; }
    virtual long spellUsedCountByTplId(long /*id*/) const { return 0; }
    virtual long checkBotGroupId(long /*id*/) const { return 0; }
    virtual long checkActiveMountWeapon() const { return 0; }
    virtual long getVurodu() const { return 0; }
    virtual long getKind() const { return 0; }
    virtual long getOpponentId() const { return 0; }
    virtual long getPvP() const { return 0; }
    virtual long getTournament() const { return 0; }
    virtual long getAreaId() const { return 0; }
    virtual long persBotTplIdInTeam(long /*id*/, long /*opposite*/, long /*aliveOnly*/) const { return 0; }
    virtual long getGender() const { return 0; }
    virtual long checkVar(const std::string& /*name*/) const { return 0; }
    virtual long getAssaultId() const { return 0; }
    virtual long getClanInWar() const { return 0; }
    virtual double getAttr(const std::string& /*name*/) const { return 0; }
    virtual long getRank() const { return 0; }
    virtual long getRank2() const { return 0; }
    virtual long getNotClosableFight() const { return 0; }
};

/// What conditions ask about the player who is logged in, whomever else they are about. The one made last
/// answers as long as it lives; without it every answer is 0.
class ExpressionPlayer {
public:
    ExpressionPlayer();
    ExpressionPlayer(const ExpressionPlayer&) = delete;
    virtual ~ExpressionPlayer();

    /// Pieces of the first item of that template that lie in the place, "bag" or "slots".
    virtual long itemCount(long itemTplId, const std::string& place) const = 0;
    /// Progress of the first collection with that "targetItem".
    virtual long collectionItemCount(long targetItemTplId) const = 0;
    virtual bool isAdmin() const = 0;
    virtual bool hasMount(long mountTplId) const = 0;
    virtual bool isTaskFinished(long taskId) const = 0;
    virtual bool isTaskGoalInProgress(long goalId) const = 0;
    virtual bool isRecipeLearned(long recipeId) const = 0;
};

/// The question that a tree answers: about whom, and with which variables.
struct ExpressionContext {
    std::map<std::string, double> variables;
    const ExpressionObject* activator = nullptr;  // who acts
    const ExpressionObject* person = nullptr;     // whom the question is about
    const ExpressionObject* third = nullptr;

    /// Reading a variable creates it.
    double getVariable(const std::string& name) { return variables[name]; }
    void setVariable(const std::string& name, double value) { variables[name] = value; }
};

/// A condition or formula of the static data. Every result is a number; anything but 0 is true.
class ExpressionTree {
public:
    struct Method;

    ExpressionTree() = default;
    explicit ExpressionTree(const core::Amf& value);

    /// 0 for anything but a call: within formulas, numbers are calls of "value.const".
    double apply(ExpressionContext& context) const;
    /// Whether there is no condition at all.
    bool empty() const { return m_kind == Kind::Nothing; }

    double doubleValue() const { return m_kind == Kind::Long ? m_long : m_double; }
    long longValue() const { return m_long; }
    const std::string& stringValue() const { return m_string; }
    bool booleanValue() const { return m_long != 0; }
    const Method* methodValue() const { return m_method; }
    /// Of a call in their order, or the elements of a list.
    const std::vector<ExpressionTree>& arguments() const { return m_arguments; }

    void setLongValue(long value);
    void setDoubleValue(double value);
    void setStringValue(const std::string& value);
    void setBooleanValue(bool value);
    void setMethodValue(const Method* method);

    /// By its full name, such as "cond.persAlive"; null when there is none.
    static const Method* methodByName(const std::string& name);

private:
    enum class Kind { Nothing, Call, Long, Double, List, String, Boolean };

    void readList(const core::Amf& value);
    void readCall(const core::Amf& value);

    Kind m_kind = Kind::Nothing;
    const Method* m_method = nullptr;
    long m_long = 0;
    double m_double = 0;
    std::string m_string;
    std::vector<ExpressionTree> m_arguments;
};

/// Arguments are named freely but end in a dot and their position: "a.0", "a.1".
int getSortIndex(const std::string& key);
bool sortByIndex(const std::string& a, const std::string& b);
