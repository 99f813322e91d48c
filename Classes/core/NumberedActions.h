#pragma once

#include <map>
#include <string_view>

#include "core/Screens.h"

/// Builds the screen and shows it above the others.
template <class Screen, class... Arguments>
void openScreen(Arguments&&... arguments) {
  Director::getInstance().pushScene(make<Screen>(std::forward<Arguments>(arguments)...));
}

/// What an action does beyond showing a screen. A stranger's chat message may call only those without a risk. Web pages
/// may be anybody's, too: before one of them shares, downloads, installs, redeems or spends, the user is asked.
enum class Risk {
  none,
  misleads,  ///< leads to a place, an order or a tool that the caller chooses
  shares,
  downloads,
  installs,
  redeems,
  spends,  ///< asks by itself, whoever calls it: it alone knows the price
};

/// A member of an action's JSON parameters. A web page has to give it, unless it says otherwise.
struct Parameter {
  enum Type {
    number,
    text,
    digits,  ///< a number that the action takes as text
    numbers  ///< separated by ", " on a page
  };
  enum Need { required, unneeded, replaced, hidden };

  std::string_view name;
  Type type;
  Need need = required;
  int replacement = 0;
  std::string_view pageName = name;

  constexpr Parameter optional() const { return {name, type, unneeded, 0, pageName}; }
  constexpr Parameter orElse(int value) const { return {name, type, replaced, value, pageName}; }
  constexpr Parameter notFromPages() const { return {name, type, hidden}; }
  /// Pages call it otherwise.
  constexpr Parameter onPages(std::string_view other) const { return {name, type, need, replacement, other}; }
};

namespace takes {
constexpr Parameter number(std::string_view name) {
  return {name, Parameter::number};
}
constexpr Parameter text(std::string_view name) {
  return {name, Parameter::text};
}
constexpr Parameter digits(std::string_view name) {
  return {name, Parameter::digits};
}
constexpr Parameter numbers(std::string_view name) {
  return {name, Parameter::numbers};
}
}  // namespace takes

/// What an action says of itself where it is added.
struct NumberedAction {
  int number;
  std::string_view name = "";
  std::vector<Parameter> parameters = {};
  Risk risk = Risk::none;
};

/// What can be opened from outside by a number and parameters in JSON. Each subsystem adds what it brings, at start-up;
/// from then on any thread may read the table.
class NumberedActions {
 public:
  using Action = std::function<void(const std::string& parameters)>;
  /// Says what the action is going to do with these parameters; empty when that needs no consent.
  using Question = std::function<std::string(const std::string& parameters)>;

  /// File and line of the call.
  static std::string caller(const char* file = __builtin_FILE(), int line = __builtin_LINE());

  void add(NumberedAction about, Action action, const std::string& place = caller()) {
    add(std::move(about), std::move(action), nullptr, place);
  }
  /// The same for a function that takes a web record; what the parameters lack or can't give has its start value.
  ///
  ///   actions.add<ActionParams>({19, "games of a category", {takes::number("category").optional()}},
  ///                             [](const ActionParams& p) { openScreen<GameListScene>(p.get_category()); });
  template <class Record>
  void add(NumberedAction about, std::function<void(const Record&)> action, const std::string& place = caller()) {
    add(std::move(about), Action(fromJson(std::move(action))), nullptr, place);
  }
  /// With what a web page's user is asked first.
  template <class Record>
  void add(NumberedAction about, std::function<void(const Record&)> action,
           std::function<std::string(const Record&)> question, const std::string& place = caller()) {
    add(std::move(about), Action(fromJson(std::move(action))), Question(fromJson(std::move(question))), place);
  }
  /// The same for a screen that takes no parameters.
  template <class Screen>
  void addScreen(NumberedAction about, const std::string& place = caller()) {
    const auto open = [](const std::string&) { openScreen<Screen>(); };
    add(std::move(about), Action(open), nullptr, place);
  }

  /// False when there is no such action.
  bool run(int number, const std::string& parameters) const;
  /// Null when there is no such action.
  const NumberedAction* find(int number) const;
  /// What the user must agree to before a web page gets the action; empty when there is nothing to ask.
  std::string question(int number, const std::string& parameters) const;
  /// A line for each number that two places have added; the later one counts.
  const std::vector<std::string>& doubles() const { return doubles_; }

 private:
  struct Row {
    NumberedAction about;
    Action action;
    Question question;
    std::string place;
  };

  template <class Result, class Record>
  static auto fromJson(std::function<Result(const Record&)> function) {
    return [function = std::move(function)](const std::string& parameters) {
      Record record;
      if (!record.from_json(parameters)) record = Record();
      return function(record);
    };
  }
  void add(NumberedAction about, Action action, Question question, const std::string& place);

  std::map<int, Row> rows_;
  std::vector<std::string> doubles_;
};

/// The client's own table: GoAnyWhere().
NumberedActions& clientActions();
/// What means something else when a page in the web view asks for it. All other numbers are the client's.
NumberedActions& pageActions();

namespace screens {
/// Does what a web page asks for, which can be anybody's: some actions need the user's consent.
inline Entry<void(int action, const std::string& parameters)> doForPage("doForPage");
}  // namespace screens

/// The one that is on show or covered; null when there is none.
template <class Screen>
Screen* findScreen() {
  for (const auto& screen : Director::getInstance().getSceneStack())
    if (auto* found = dynamic_cast<Screen*>(screen.get())) return found;
  return nullptr;
}
