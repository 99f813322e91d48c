#include "demo/Actions.h"

namespace demo {

void addSavesActions(Actions&) {}

}  // namespace demo
