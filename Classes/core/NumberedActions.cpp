#include "core/NumberedActions.h"

std::string NumberedActions::caller(const char* file, int line) {
  return std::string(file) + ":" + std::to_string(line);
}

void NumberedActions::add(int number, Action action, const std::string& place) {
  if (const auto row = rows_.find(number); row != rows_.end() && row->second.place != place) {
    doubles_.push_back(place + ": action " + std::to_string(number) + " is also in " + row->second.place);
    LOG(ERROR) << doubles_.back();
  }
  rows_[number] = {std::move(action), place};
}

bool NumberedActions::run(int number, const std::string& parameters) const {
  const auto row = rows_.find(number);
  if (row == rows_.end()) return false;
  row->second.action(parameters);
  return true;
}

NumberedActions& clientActions() {
  static auto& actions = *new NumberedActions;
  return actions;
}

NumberedActions& pageActions() {
  static auto& actions = *new NumberedActions;
  return actions;
}
