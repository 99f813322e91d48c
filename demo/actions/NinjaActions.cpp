#include "demo/Actions.h"

namespace demo {

void addNinjaActions(Actions&) {}

}  // namespace demo
