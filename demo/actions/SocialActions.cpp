#include "demo/Actions.h"

namespace demo {

void addSocialActions(Actions& actions) {
  actions.acknowledge({"Tim/query_secy_message", "Friend/online_status"});
}

}  // namespace demo
