/*
 * Takes the user from the start button to a place in the battle queue. StartGame() renews the play
 * time and the region list, and start() then chooses between a question, the region dialog and a
 * direct join; a join goes out through send(). The lobby answers by notification, and joined()
 * opens the waiting dialog. The steps share game_, which take() refreshes from the service, and
 * the region choice stored in the user profile.
 */
#include "arena/join/ArenaJoin.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "arena/join/ArenaRegions.h"
#include "arena/join/ArenaServerDialog.h"
#include "arena/join/ArenaWaitDialog.h"
#include "core/Analytics.h"
#include "core/entries/Lobby.h"
#include "core/entries/Pay.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Membership.h"
#include "core/user/MyUser.h"
#include "launch/queue/QueueState.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "lobby/Server.h"
#include "protocol/WebProtocol6.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"
#include "ui/WhileAlive.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

using namespace DiriziDara;

namespace {

Regions allRegions() {
  return Server::getInstance()->GetRegionArray();
}

}  // namespace

void SpeedAllServer(const ptc::gameentity& game) {
  screens::testArenaRegions(regionsHosting(allRegions(), game.get_game_id()), game);
}

bool ArenaJoin::init() {
  on<I_NlsNotify::kJoinQueueResult>(this, [this](const ResultMessage& result) {
    // The notification is not tied to this node's request, so the mode of the last join tells a
    // battle from other queues.
    if (isQueued(result) && NLS::getInstance()->GetLastJoin().gameMode == kModeBattle) joined();
  });
  whenOutdated(this, [this](std::function<void()> known) { readExpiry(std::move(known)); });
  return Node::init();
}

// The assignment replaces the whole entity, so arena id and room type are saved before it and set
// again after it; later requests and send() need them. The charge points come from the record
// itself, not from its game info.
void ArenaJoin::take(const OwnRecord& own) {
  if (!own.has_game_info()) return;  // what is known of the arena stays
  const int arena = game_.get_fight_game_id(), roomType = game_.get_room_type();
  game_ = own.get_game_info();
  game_.get_chargepoints() = own.get_chargepoints();
  game_.set_fight_game_id(arena);
  game_.set_room_type(roomType);
}

void ArenaJoin::readExpiry(std::function<void()> known) {
  ptc::GetArenaInfo request;
  request.set_fight_game_id(game_.get_fight_game_id());
  request.set_game_id(game_.get_game_id());
  askServer(this, request, [this, known](const ptc::GetArenaInfo::response& reply) {
    take(reply.get_fight_game_record().get_myrecord());
    known();
  });
}

// Asks at most one question, play time before regions. A missing expiry and an expiry of 0 both
// pass; another value leads to the offer to buy.
bool ArenaJoin::isReady() {
  // Until its record has come, an arena that was opened by its ids knows of no expiry.
  if (game_.has_expired() && game_.get_expired() != 0) {
    askUser(getParent(), tr("arena_start_game_time_less_tips"),
            {{tr("common_cancel")}, {tr("game_trail_buy_buy_buy"), [this] { BuyGame(); }, true}});
    return false;
  }
  if (!allRegions().empty()) return true;
  askUser(getParent(), tr("arena_noselect_server_tips"),
          {{tr("common_cancel")}, {tr("arena_start_testserver_lab"), [this] { SpeedAllServer(game_); }, true}});
  return false;
}

void ArenaJoin::StartGame(const std::string& team) {
  if (NLS::refusesTeam(team)) return;
  // start() judges both the expiry and the region list, so both are renewed before it runs.
  readExpiry([this, team] { Server::getInstance()->update(whileAlive(this, [this, team] { start(team); })); });
}

void ArenaJoin::start(const std::string& team) {
  constexpr size_t fewRegions = 3;
  if (!isReady()) return;
  const Regions all = allRegions();
  const std::vector<int> chosen = chosenArenaRegions();
  // With no stored choice, or with a chosen region that is gone or unmeasured, the user chooses
  // anew in the dialog. Otherwise the stored choice is renewed and used without it.
  if (chosen.empty() || CheckRegion(chosen, all)) return SelectArenaServer(true, team);
  renewArenaRegions(all, game_.get_game_id());
  // Counts the listed regions, whether or not they host this game. With 4 the join goes on at
  // once; with 1 to 3 the user may test again first. An empty list was already stopped by
  // isReady().
  if (all.size() > fewRegions) return joinChosen(team);
  askUser(getParent(), tr("arena_testserver_less_tips"),
          {{tr("arena_testless_start_lab"), [this, team] { joinChosen(team); }},
           {tr("arena_start_testserver_lab"), [this] { SpeedAllServer(game_); }, true}});
}

void ArenaJoin::changeRegions() {
  const auto finish = serverRequest::wait(this, getParent());
  NLS::getInstance()->WhetherAtQueue([this, finish, alive = aliveFlag()](const NlsRunningGames& games) {
    // The answer can come after this node has gone, so the flag is tested before a member is
    // touched.
    if (!*alive) return;
    finish();
    const std::vector<int> queued = awaitedRegions(games.queueInfo);
    // The region dialog opens only when no queue is awaited; otherwise the user is offered to
    // leave the queues first.
    if (queued.empty())
      return readExpiry([this] {
        if (isReady()) SelectArenaServer(false, "");
      });
    askUser(aboveAll(this), tr("arnea_start_game_inqueue_tips2"),
            {{tr("common_cancel")}, {tr("arean_quit_queue"), [queued] { leaveQueues(queued); }, true}});
    noteUnaskedOffer();
  });
}

void ArenaJoin::SelectArenaServer(bool join, const std::string& team) {
  if (options_.reportsRegionChoice) NorvaAnalytics(116);
  whenShown(this, "regions", [this, join, team] {
    auto* dialog = ArenaServerDialog::create(game_);
    // Without this callback the dialog still stores the choice, but nothing is sent.
    if (join)
      dialog->setOnServerSelectedArrayFunc([this, team](const std::vector<int>& regions) {
        Pending::_arenaGameEntity = game_;
        send(regions, team);
      });
    dialog->ownedBy(this)->show();
  });
}

void ArenaJoin::joinChosen(const std::string& team) {
  // Reads the store again, since renewArenaRegions() may just have emptied it, for example when no
  // region reaches goodSpeed.
  const std::vector<int> chosen = chosenArenaRegions();
  if (chosen.empty())
    SelectArenaServer(true, team);
  else
    send(chosen, team);
}

void ArenaJoin::send(const std::vector<int>& regions, const std::string& team) {
  NLS::Join join;
  join.regionIds = regions;
  join.gameId = game_.get_game_id();
  join.packId = 0;
  join.gameMode = kModeBattle;
  join.payment = kPaymentPaid;
  join.fightGameId = game_.get_fight_game_id();
  join.text3 = team;
  join.roomType = game_.get_room_type();
  // A 0 counts as sent and runs onSent. Whether the lobby gave a place is learned later, through
  // kJoinQueueResult.
  if (NLS::getInstance()->JoinQueue(join) == 0 && options_.onSent) options_.onSent();
}

void ArenaJoin::joined() {
  Pending::_arenaGameEntity = game_;
  AnalyticsEvent("ArenaGameReadleSuccess");
  const std::vector<int> chosen = chosenArenaRegions();
  if (chosen.empty()) return;
  // The dialog gets the first stored region and the count: for the choice 4, 7, 9 that is region 4
  // and 3.
  ArenaWaitDialog::create(chosen.front(), static_cast<int>(chosen.size()), game_.get_short_game_name())->show();
  noteUnaskedOffer();  // one press there gives the place up
}

// --- Play time

void ArenaJoin::BuyGame() {
  constexpr int forSale = 3;
  // An action of 2 ends here with the toast, one of 3 goes on to the purchase.
  if (game_.get_action() < forSale) return PopToast(sf(tr("can_not_buy_game_tips"), game_.get_game_name()));
  NorvaAnalytics(75);
  screens::showBuyGame(
      getParent(), game_.get_chargepoints(), [this](const Sale& sale, Currency currency) { buy(sale, currency); },
      game_.get_forbid_gift() != 1, false);
}

void ArenaJoin::buy(Sale sale, Currency currency) {
  NorvaAnalytics(74, sf("%s-%s", currency == Currency::gold ? "Gold" : "Coin", periodOf(sale)));
  // Only a purchase with coins can be stopped by a missing membership; one with gold goes straight
  // on.
  if (currency == Currency::coin && offersMembership()) return;
  sale.at = SoldAt::screen;
  screens::BuyChargePointUtils(sale, getParent(), currency, [this](const Purchase& purchase) {
    // 0 is a value that isReady() lets through, so the entity counts as paid until the next record
    // replaces it.
    if (purchase.succeeded()) game_.set_expired(0);
  });
}

bool ArenaJoin::offersMembership() {
  const bool lacksSvip = game_.get_svip_level() > 0 && !MyUser::getSVIPValid();
  const bool lacksVip = game_.get_vip_level() > 0 && !isMember(Membership::vip);
  if (!lacksSvip && !lacksVip) return false;
  const auto buyMembership = [event = lacksVip ? options_.vipEvent : options_.svipEvent] {
    AnalyticsEvent(event);
    screens::openBuyVip();
  };
  // Where SVIP is lacking, a user with VIP is offered the update and one without it the purchase.
  // Where only VIP is lacking, the answer is the plain VIP one.
  const char* answer = !lacksSvip ? "buy_vip_lab" : MyUser::getVIPValid() ? "update_svip_lab" : "buy_svip_lab";
  offerMembership(getParent(), tr(lacksSvip ? "normal_user_buy_svipgame_tips" : "normal_user_buy_vipgame_tips"),
                  {tr(answer), buyMembership, true});
  return true;
}
