#include "demo/Actions.h"

namespace demo {

void addStreamActions(Actions&) {}

}  // namespace demo
