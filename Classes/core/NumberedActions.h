#pragma once

#include <map>

#include "core/Base.h"

/// Builds the screen and shows it above the others.
template <class Screen, class... Arguments>
void openScreen(Arguments&&... arguments) {
  Director::getInstance().pushScene(make<Screen>(std::forward<Arguments>(arguments)...));
}

/// What can be opened from outside by a number and parameters in JSON. Each subsystem adds what it brings, at start-up.
class NumberedActions {
 public:
  using Action = std::function<void(const std::string& parameters)>;

  /// File and line of the call.
  static std::string caller(const char* file = __builtin_FILE(), int line = __builtin_LINE());

  void add(int number, Action action, const std::string& place = caller());
  /// The same for a function that takes a web record; what the parameters lack or can't give has its start value.
  ///
  ///   actions.add<ActionParams>(19, [](const ActionParams& p) { openScreen<GameListScene>(p.get_category()); });
  template <class Record>
  void add(int number, std::function<void(const Record&)> action, const std::string& place = caller()) {
    const auto parse = [action = std::move(action)](const std::string& parameters) {
      Record record;
      if (!record.from_json(parameters)) record = Record();
      action(record);
    };
    add(number, Action(parse), place);
  }
  /// The same for a screen that takes no parameters.
  template <class Screen>
  void addScreen(int number, const std::string& place = caller()) {
    const auto open = [](const std::string&) { openScreen<Screen>(); };
    add(number, Action(open), place);
  }

  /// False when there is no such action.
  bool run(int number, const std::string& parameters) const;
  /// A line for each number that two places have added; the later one counts.
  const std::vector<std::string>& doubles() const { return doubles_; }

 private:
  struct Row {
    Action action;
    std::string place;
  };
  std::map<int, Row> rows_;
  std::vector<std::string> doubles_;
};

/// The client's own table: GoAnyWhere().
NumberedActions& clientActions();
/// What means something else when a page in the web view asks for it. All other numbers are the client's.
NumberedActions& pageActions();

/// The one that is on show or covered; null when there is none.
template <class Screen>
Screen* findScreen() {
  for (const auto& screen : Director::getInstance().getSceneStack())
    if (auto* found = dynamic_cast<Screen*>(screen.get())) return found;
  return nullptr;
}
