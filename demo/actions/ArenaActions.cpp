#include "demo/Actions.h"

namespace demo {

void addArenaActions(Actions&) {}

}  // namespace demo
