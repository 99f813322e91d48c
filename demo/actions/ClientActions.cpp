/*
 * Answers the client's requests for settings, a partner's logo and adverts with small, mostly
 * fixed replies, and acknowledges the reports it sends. A handler with nothing to offer returns
 * early and leaves its reply as it was made, which is still an answer and not a refusal.
 */
#include "demo/Actions.h"
#include "demo/world/Account.h"
#include "protocol/WebProtocol4.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol7.h"
#include "protocol/WebProtocol9.h"

// What the client needs for itself: settings, adverts, its reports.

namespace demo {

namespace {

void showSettings(const Query&, State&, ptc::RequestRemoteConfig::response& reply) {
  // The field carries JSON as text, so having no settings is written as an empty object.
  reply.set_data("{}");
}

void showPartnerLogo(const Query& query, State& state, ptc::getChannelPic::response& reply) {
  // This one id gets a reply without a logo; any other gets the same picture.
  if (query.text("pid") == "official") return;
  ptc::getChannelPic::response::pidlogo logo;
  logo.set_logo_url(state.picture("account/partner"));
  reply.set_pid_logo(logo);
}

void showNoAdvert(const Query&, State&, ptc::CheckAdShow::response& reply) {
  reply.set_show_ad(0);
}

void listHomeAdverts(const Query&, State& state, ptc::GetHomePageSceneAd::response& reply) {
  constexpr int kGamePage = 1;
  // Other accounts get an empty list of adverts.
  if (state.accountId != kReturningAccount) return;
  ptc::HomePageAd& advert = reply.get_content().emplace_back();
  advert.set_id(1);
  advert.set_advert_img(state.picture("tasks/welcome-back"));
  advert.set_action(kGamePage);
  // Also JSON inside a string. Action 1 with a game_id is the pair that the home page's game tiles
  // use too; here it leads to game 2.
  advert.set_action_params(R"({"game_id":2})");
  advert.set_is_compulsion(0);
  advert.set_time(std::time(nullptr));
  advert.set_time_space(0);
}

}  // namespace

void addClientActions(Actions& actions) {
  actions.add("setting/get_client_setting", replying(showSettings));
  actions.add("Client/pid_logo", replying(showPartnerLogo));
  actions.add("Ad/ad_show", replying(showNoAdvert));
  actions.add("advert/get_advert_entrance", replying(listHomeAdverts));
  actions.acknowledge({"Ad/ad_click", "Ad/ad_flow_stat", "record/action_record", "share/share_callback"});
  // Success and nothing else means that the demo has none of these: promotions after a game, statistics, stores.
  actions.acknowledge({"Advert/get_advert", "record/is_return_action", "GooglePay/return_google_pem"});
}

}  // namespace demo
