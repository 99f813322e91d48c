/*
 * Keeps actions in a table under their numbers, to be run, described or asked about. The public
 * overloads of add() all end in the private one here, which also notes clashes. The table has no
 * lock, so adding must be over before other threads read.
 */
#include "core/NumberedActions.h"

std::string NumberedActions::caller(const char* file, int line) {
  return std::string(file) + ":" + std::to_string(line);
}

void NumberedActions::add(NumberedAction about, Action action, Question question, const std::string& place) {
  // Read before `about` is moved into the row.
  const int number = about.number;
  // Adding again from the same place replaces the row without a report.
  if (const auto row = rows_.find(number); row != rows_.end() && row->second.place != place) {
    doubles_.push_back(place + ": action " + std::to_string(number) + " is also in " + row->second.place);
    LOG(ERROR) << doubles_.back();
  }
  rows_[number] = {std::move(about), std::move(action), std::move(question), place};
}

bool NumberedActions::run(int number, const std::string& parameters) const {
  const auto row = rows_.find(number);
  if (row == rows_.end()) return false;
  row->second.action(parameters);
  return true;
}

const NumberedAction* NumberedActions::find(int number) const {
  const auto row = rows_.find(number);
  return row == rows_.end() ? nullptr : &row->second.about;
}

std::string NumberedActions::question(int number, const std::string& parameters) const {
  const auto row = rows_.find(number);
  if (row == rows_.end()) return "";
  const auto& [about, action, ask, place] = row->second;
  // Relies on the order of Risk: only shares, downloads, installs and redeems get past this.
  if (about.risk < Risk::shares || about.risk == Risk::spends) return "";
  return ask ? ask(parameters) : std::string(about.name);
}

NumberedActions& clientActions() {
  // Created on first use and never deleted, so it doesn't depend on the order in which statics
  // start and end.
  static auto& actions = *new NumberedActions;
  return actions;
}

NumberedActions& pageActions() {
  static auto& actions = *new NumberedActions;
  return actions;
}
