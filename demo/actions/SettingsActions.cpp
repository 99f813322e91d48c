#include "demo/Actions.h"

namespace demo {

void addSettingsActions(Actions&) {}

}  // namespace demo
