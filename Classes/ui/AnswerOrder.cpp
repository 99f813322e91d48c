/*
 * Numbers the requests an owner makes under one name, so that an answer overtaken by a newer one
 * can be told and dropped.
 */
#include "ui/AnswerOrder.h"

#include <map>

std::function<bool()> newestAnswer(const Lifetime& owner, const std::string& request) {
  struct Turns {
    int asked = 0, answered = 0;
  };
  // They matter only while somebody waits for an answer.
  static std::map<std::pair<const Lifetime*, std::string>, std::weak_ptr<Turns>> waiting;
  std::erase_if(waiting, [](const auto& entry) { return entry.second.expired(); });
  std::weak_ptr<Turns>& known = waiting[{&owner, request}];
  std::shared_ptr<Turns> turns = known.lock();
  if (!turns) known = turns = std::make_shared<Turns>();
  return [turns, turn = ++turns->asked] {
    // Once answer 2 has come, answer 1 gets false.
    if (turn < turns->answered) return false;
    turns->answered = turn;
    return true;
  };
}
