#include "demo/Actions.h"

namespace demo {

void addNinjaActions(Actions& actions) {
  actions.acknowledge({"G16/special_ninja"});  // none of the demo's queues asks for a token
}

}  // namespace demo
