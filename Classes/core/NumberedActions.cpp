#include "core/NumberedActions.h"

#include "core/Screens.h"

bool NumberedActions::run(int number, const std::string& parameters) const {
  const auto row = rows_.find(number);
  if (row == rows_.end() || (row->second.needed && row->second.needed->isEmpty())) return false;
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
