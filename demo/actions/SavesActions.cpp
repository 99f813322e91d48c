#include "demo/Actions.h"

namespace demo {

void addSavesActions(Actions& actions) {
  actions.acknowledge({"GameSave/my_serial_list", "GameSave/last_save"});  // the user has no saves
}

}  // namespace demo
