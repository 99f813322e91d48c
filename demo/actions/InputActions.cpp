/*
 * Keeps the user's controller layouts as one piece of text in the State, storing and returning it
 * as the client sent it, while the default layout comes from a file.
 */
#include <fstream>
#include <iterator>

#include "demo/Actions.h"
#include "protocol/WebProtocol6.h"

namespace demo {

namespace {

void showLayouts(const Query&, State& state, ptc::GetHandleSetting::response& reply) {
  // Until a layout has been stored, the reply goes out without a setting.
  if (state.controllerLayouts.empty()) return;
  ptc::GetHandleSetting::response::HandleSetting setting;
  setting.set_account_id(state.accountId);
  setting.set_setting(state.controllerLayouts);
  reply.set_setting(setting);
}

std::string keepLayouts(const Query& query, State& state) {
  state.controllerLayouts = query.text("setting");
  return kDone;
}

void showDefaultLayout(const Query&, State&, ptc::GetDefaultHandleSetting::response& reply) {
  // Opened anew for each request, so an edited file counts at once; one that can't be opened gives
  // a refusal.
  std::ifstream file(DEMO_CONTROLLER_LAYOUT);
  if (!file) return refuse(reply, 1, "没有默认布局");
  reply.set_data({std::istreambuf_iterator<char>(file), {}});
}

}  // namespace

void addInputActions(Actions& actions) {
  actions.add("setting/get_handle_setting", replying(showLayouts));
  actions.add("setting/set_handle_setting", keepLayouts);
  actions.add("setting/get_default_handle_setting", replying(showDefaultLayout));
  actions.acknowledge({"Anony/accept_client_result"});
}

}  // namespace demo
