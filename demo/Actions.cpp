#include "demo/Actions.h"

#include <stdexcept>

namespace demo {

void Actions::add(const Name& name, Action action) {
  const auto [row, isNew] = rows_.try_emplace(name.text, Row{std::move(action), name.place});
  if (!isNew)
    throw std::logic_error(name.place + ": the action " + name.text + " is at " + row->second.place + " already");
}

void Actions::acknowledge(std::initializer_list<Name> names) {
  for (const Name& name : names) add(name, [](const Query&, State&) { return std::string(kDone); });
}

const Action* Actions::find(const std::string& name) const {
  const auto row = rows_.find(name);
  return row == rows_.end() ? nullptr : &row->second.action;
}

void addAccountActions(Actions& actions);
void addArenaActions(Actions& actions);
void addCatalogActions(Actions& actions);
void addClientActions(Actions& actions);
void addHomeActions(Actions& actions);
void addInputActions(Actions& actions);
void addLaunchActions(Actions& actions);
void addNinjaActions(Actions& actions);
void addNinjaStoreActions(Actions& actions);
void addPayActions(Actions& actions);
void addSavesActions(Actions& actions);
void addSettingsActions(Actions& actions);
void addSocialActions(Actions& actions);
void addStreamActions(Actions& actions);
void addTasksActions(Actions& actions);
void addVideoActions(Actions& actions);

Actions allActions() {
  Actions actions;
  addAccountActions(actions);
  addArenaActions(actions);
  addCatalogActions(actions);
  addClientActions(actions);
  addHomeActions(actions);
  addInputActions(actions);
  addLaunchActions(actions);
  addNinjaActions(actions);
  addNinjaStoreActions(actions);
  addPayActions(actions);
  addSavesActions(actions);
  addSettingsActions(actions);
  addSocialActions(actions);
  addStreamActions(actions);
  addTasksActions(actions);
  addVideoActions(actions);
  return actions;
}

}  // namespace demo
