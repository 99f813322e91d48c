#include "demo/Actions.h"

namespace demo {

void addVideoActions(Actions&) {}

}  // namespace demo
