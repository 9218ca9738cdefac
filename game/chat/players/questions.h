#pragma once

#include <functional>
#include <string>

/// What the player is asked before he leaves a group, or throws somebody out.
namespace ChatQuestions {

/// title: Russian, the window translates it. question: translated, its mark-up works.
void ask(const std::string& title, const std::string& question, const std::function<void()>& onYes);
void leaveRaid();
void dissolveRaid();
void leaveParty();
void dissolveParty();

}  // namespace ChatQuestions
