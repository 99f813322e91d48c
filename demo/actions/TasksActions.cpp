#include "demo/Actions.h"

namespace demo {

void addTasksActions(Actions&) {}

}  // namespace demo
