/*
 * Takes a draw from the press to the prize dialog. An event starts it with a count of 1 or 10; a
 * price of zero is read again first. update() then throws the darts while the service is asked.
 * The reply goes through drawn() to EvenStopAction(), which waits until the last dart has left,
 * sends each to its prize and shows the result after the last explosion. storeInfo_ holds prices
 * and pictures and is renewed by events, blocker_ marks a running draw, and endDraw() clears up. A
 * refresh has a path of its own, which swaps the board.
 */
#include "ninja/store/NinjaStoreDailyLuckyDartLayout.h"

#include "Android/Toast.h"
#include "base/Clock.h"
#include "core/Analytics.h"
#include "core/events/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "ninja/cards/BuyPlaygroudOrSubstituteDialog.h"
#include "ninja/store/DartTrack.h"
#include "ninja/store/NinjaStoreDailyLuckyDart.h"
#include "ninja/store/NinjaStoreTurnDialog.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

namespace {

// Seconds between two darts, so ten need about 10 * 0.5 = 5 seconds to leave. EvenStopAction()
// uses the same interval to look again whether the last one has gone.
constexpr float throwInterval = 0.5f;
// A reply is acted on no sooner than this many seconds after the request was sent.
constexpr float leastFlight = 2;
constexpr float longestPreload = 3;
enum Report { DREW_ONE = 126, DREW_TEN = 127, REFRESHED = 128 };

// Timers rest while the screen is covered, so what they do is heard by the page.
constexpr const char* oneDrawTimer = "NINJASTORECHOUONETIME";
constexpr const char* tenDrawsTimer = "NINJASTORECHOUTENTIME";
constexpr const char* lastDartTimer = "NINJASTORECHOU_RETRY_TIMES";
constexpr const char* endTimer = "NINJASTOREDAILYLUCKYDARTLAYOUT_DELAY";
constexpr const char* newBoardTimer = "new board";

void reportPrice(Report report, const ptc::NinjaStoreButton& button) {
  NorvaAnalytics(report, sf("price:gold=%d", button.get_chargepoint_info().get_gold()));
}

bool canPayOrAsk(const ptc::NinjaStoreButton& button) {
  const ChargePoint& price = button.get_chargepoint_info();
  if (MyUser::getGold() >= price.get_gold()) return true;
  offerRechargeFor(price);
  return false;
}

bool isFree(const ptc::NinjaStoreButton& button) {
  return button.get_chargepoint_info().get_gold() <= 0;
}

/// It is no longer free. For a second nothing can be pressed, and who goes on pressing needs to stop: an impatient
/// press would pay.
void tellNewPrice(Node* owner) {
  PopToast(tr("spending_read_anew"));
  serverRequest::wait(owner, nullptr, 1);
  noteQuestion();
}

/// With the way to recharge where the gold didn't suffice.
void tellRefusal(Node* owner, const ServerFailure& failure, const ptc::NinjaStoreButton& button,
                 Wording wording = Wording::plain) {
  const std::string text = failureText(failure, wording);
  if (text.empty()) return;  // the user reads of it elsewhere
  // Comes before the branch below, so that a balance that is too low announces outdated data as
  // well as any other refusal with code 0.
  if (failure.code == 0) emit(events::ninjaStoreOutdated);
  if (refusalOf(failure.ret) != Refusal::balanceTooLow) return void(tellUser(aboveAll(owner), text));
  PopToast(text);
  offerRechargeFor(button.get_chargepoint_info());
}

// A name or a picture is enough. With neither, askForDraw() treats the answer as lost, although
// the service reported success.
bool hasPrize(const ptc::NinjaStoreChouOneTime::response& reply) {
  return !reply.get_data().get_name().empty() || !reply.get_data().get_pic().empty();
}
bool hasPrize(const ptc::NinjaStoreChouTenTime::response& reply) {
  return !reply.get_data().get_info().empty();
}

}  // namespace

// The store's first load and a refresh both fill their batch here. Each button adds its focused
// and its normal picture, as either may show.
void addBoardPictures(MultiNetImageCache& batch, const ptc::NinjaStoreInfo1& board) {
  for (const std::string& url : {board.get_middle(), board.get_background(), board.get_foreground(),
                                 board.get_flash_bg_one(), board.get_flash_bg_two(), board.get_dart()})
    batch.AddURL(url);
  for (const auto* button : {&board.get_one_times(), &board.get_ten_times(), &board.get_freshen()}) {
    batch.AddURL(button->get_focus());
    batch.AddURL(button->get_normal());
  }
  for (const BoardPrize& prize : board.get_prize()) {
    batch.AddURL(prize.get_pic());
    batch.AddURL(prize.get_frame());
  }
}

bool NinjaStoreDailyLuckyDartLayout::init() {
  if (!Layout::init()) return false;
  on(this, events::NINJASTORETRUN_CHOU, [this](int count) { startDraw(count); });
  on(this, events::NINJASTORE_DAILYLUCK_REFRESH, [this] { refresh(); });
  on(this, events::NINJASTORE_DAILYLUCK_CHOU_ONE_REFRESH,
     [this](const ptc::NinjaStoreButton& button) { storeInfo_.set_one_times(button); });
  on(this, events::NINJASTORE_DAILYLUCK_CHOU_TEN_REFRESH,
     [this](const ptc::NinjaStoreButton& button) { storeInfo_.set_ten_times(button); });
  on(this, events::NINJASTORE_DAILYLUCK_REFRESH_END,
     [this](const ptc::NinjaStoreRefresh::response& reply) { storeInfo_ = reply.get_data(); });
  whenInDoubt(this, [this](std::function<void()> known) {
    known();
    endDraw();
  });
  on(this, events::DIALOG_CONNECTGS_START_GAME, [this] {
    endDraw();
    PopToast(tr("ninja_store_start_game_tips"));
  });
  return true;
}

void NinjaStoreDailyLuckyDartLayout::onEnter() {
  Layout::onEnter();
  scheduleUpdate(throwInterval);
}

void NinjaStoreDailyLuckyDartLayout::update(float) {
  // endDraw() sets the count to zero too, so this timer can go on between draws without throwing
  // anything.
  if (pendingDarts_ == 0) return;
  --pendingDarts_;
  AppendDart(dartTrack::launchSlot);
}

void NinjaStoreDailyLuckyDartLayout::AppendDart(int slot) {
  darts_.push_back(NinjaStoreDailyLuckyDart::create(slot, storeInfo_));
  addChild(darts_.back());
}

void NinjaStoreDailyLuckyDartLayout::startDraw(int count) {
  // A blocker means that a draw is running. A count other than 1 or 10 has no button of its own to
  // take the price from.
  if (blocker_ || (count != 1 && count != 10) || !spending::hasPaused()) return;
  if (!canPayOrAsk(buttonOf(count))) return;
  if (!isFree(buttonOf(count))) return throwDarts(count);
  // Another device may have had it.
  emit(events::readNinjaStore, [this, count, alive = aliveFlag()] {
    // The layout may be gone by the time the store has been read, so the flag is looked at before
    // any member.
    if (!*alive) return;
    isFree(buttonOf(count)) ? throwDarts(count) : tellNewPrice(this);
  });
}

const ptc::NinjaStoreButton& NinjaStoreDailyLuckyDartLayout::buttonOf(int count) const {
  return count == 1 ? storeInfo_.get_one_times() : storeInfo_.get_ten_times();
}

void NinjaStoreDailyLuckyDartLayout::throwDarts(int count) {
  if (isScheduled(endTimer)) endDraw();  // or the last draw's end would clear this one's darts away
  emit(events::NINJASTORE_DAILYLUCK_TRUE_CHOU_START);
  StartAction(count);
}

void NinjaStoreDailyLuckyDartLayout::StartAction(int count) {
  // From here update() throws one dart per interval, whether or not the service has answered yet.
  pendingDarts_ = count;
  // On the screen itself: it must neither block one that covers it nor outlive it.
  blocker_ = Dialog::create(topScreen());
  blocker_->setName("NINJASTOREDAILYLUCKY_TRUNCATE_DIALOG");
  blocker_->setDismissOnBackKey(false)->setDismissOnTouchOutside(false)->show();

  unschedule(oneDrawTimer);  // of a draw that was given up
  unschedule(tenDrawsTimer);
  if (count == 1)
    askForDraw<ptc::NinjaStoreChouOneTime>("turn_one_times", oneDrawTimer);
  else
    askForDraw<ptc::NinjaStoreChouTenTime>("turn_ten_times", tenDrawsTimer);
}

template <class Request>
void NinjaStoreDailyLuckyDartLayout::askForDraw(const char* action, const char* timer) {
  using Reply = typename Request::response;
  constexpr int count = std::is_same_v<Request, ptc::NinjaStoreChouOneTime> ? 1 : 10;
  const auto onReply = [this, timer, sent = spending::Sent()](int code, const std::string&, const Reply* answer) {
    const auto elapsed = static_cast<float>(Clock::seconds() - sent.time);
    // Copied, because the timer's function runs after this callback has returned.
    const std::optional<Reply> reply = answer ? std::optional(*answer) : std::nullopt;
    // Waits for what is left of the shortest flight: an answer after 0.5 seconds waits another
    // 1.5, one after 3 seconds waits 0 but still goes through the timer.
    scheduleOnce(timer, std::max(0.f, leastFlight - elapsed), [=, this](float) {
      // Success without a prize is neither drawn nor refused: answerLost() takes it over, and the
      // draw isn't ended here.
      if (reply && reply->get_ret() == 0) return hasPrize(*reply) ? drawn(*reply) : spending::answerLost(sent);
      // Takes the blocker away before a message or an offer comes up.
      endDraw();
      tellRefusal(this, serverRequest::endOf(code, reply ? &*reply : nullptr), buttonOf(count));
    });
  };
  // When nothing was sent, no reply will come to end the draw, and neither the back key nor a
  // touch removes the blocker.
  if (!spending::send(this, ptc::filled(ninjaAction(gameId_, action), storeRequest<Request>()), onReply)) endDraw();
}

void NinjaStoreDailyLuckyDartLayout::drawn(const ptc::NinjaStoreChouOneTime::response& reply) {
  const auto& data = reply.get_data();
  // Reported first, because the event below replaces the button and with it the price of this
  // draw.
  reportPrice(DREW_ONE, storeInfo_.get_one_times());
  if (data.has_one_times()) emit(events::NINJASTORE_DAILYLUCK_CHOU_ONE_REFRESH, data.get_one_times());
  // Puts the one prize into the record that a tenfold draw returns, so that landing and dialog
  // deal with a single form.
  DrawResult result;
  result.get_info().push_back(prizeOf(data));
  result.set_desc(data.get_desc());
  result.set_normal_confirm(data.get_normal_confirm());
  result.set_focus_confirm(data.get_focus_confirm());
  result.set_normal_again(data.get_normal_again());
  result.set_focus_again(data.get_focus_again());
  EvenStopAction(result, 1);
}

void NinjaStoreDailyLuckyDartLayout::drawn(const ptc::NinjaStoreChouTenTime::response& reply) {
  reportPrice(DREW_TEN, storeInfo_.get_ten_times());
  const DrawResult& data = reply.get_data();
  if (data.has_ten_times()) emit(events::NINJASTORE_DAILYLUCK_CHOU_TEN_REFRESH, data.get_ten_times());
  EvenStopAction(data, 10);
}

void NinjaStoreDailyLuckyDartLayout::EvenStopAction(const DrawResult& result, int count) {
  // The reply can be here before all darts have left: after 2 seconds only about four of ten have.
  // This repeats until none is pending, and endDraw() stops it.
  if (pendingDarts_ > 0)
    return scheduleOnce(lastDartTimer, throwInterval, [this, result, count](float) { EvenStopAction(result, count); });

  const std::vector<Prize>& prizes = result.get_info();
  // Every dart needs a prize to land on: with ten darts and eight prizes the last two go. It also
  // keeps prizes[i] below within range.
  for (; darts_.size() > prizes.size(); darts_.pop_back()) darts_.back()->removeFromParent();
  // Without darts no explosion would come to finish the draw.
  if (darts_.empty()) return endDraw();
  // Each dart gets a copy of this function, and the shared counter lets the copies count together:
  // with ten darts, the tenth explosion brings it to 0 and shows the result.
  const auto onExploded = [this, result, count, left = std::make_shared<size_t>(darts_.size())] {
    if (--*left == 0) showResult(result, count);
  };
  for (size_t i = 0; i < darts_.size(); ++i) darts_[i]->stopAt(prizes[i].get_position(), onExploded);
}

void NinjaStoreDailyLuckyDartLayout::showResult(const DrawResult& result, int count) {
  unblock();
  // What the next draw costs. It can differ from the price of this one, since drawn() passes on
  // the button that came with the reply.
  const ptc::NinjaStoreButton& again = buttonOf(count);
  const PriceOfAgain price{again.get_chargepoint_info().get_gold()};
  DrawResult shown = result;
  // An empty picture makes the dialog leave out its "again" button.
  if (price.gold <= 0 && again.get_desc_top().empty()) shown.set_normal_again("");  // nobody could say what it costs
  make<NinjaStoreTurnDialog>(shown, count, price)->ownedBy(this)->show();
  // "Again" can start a draw before this timer has run; throwDarts() then ends the old draw
  // itself.
  scheduleOnce(endTimer, 0.4f, [this](float) { endDraw(); });
}

void NinjaStoreDailyLuckyDartLayout::unblock() {
  // blocker_ is already null when dismiss() runs, so whatever that sets off finds no draw running.
  // The local reference keeps the dialog alive until the call is over.
  if (const RefPtr<Dialog> blocker = std::exchange(blocker_, nullptr)) blocker->dismiss();
}

// Serves every way out of a draw, finished or given up. The timers that hold a reply back are not
// touched here; StartAction() removes them before the next request.
void NinjaStoreDailyLuckyDartLayout::endDraw() {
  pendingDarts_ = 0;
  unschedule(lastDartTimer);
  unschedule(endTimer);
  unblock();
  emit(events::NINJASTORE_DAILYLUCK_TRUE_CHOU_END);
  // These are plain pointers to the children removed next, so none may stay behind.
  darts_.clear();
  removeAllChildren();
}

void NinjaStoreDailyLuckyDartLayout::refresh() {
  if (!canPayOrAsk(storeInfo_.get_freshen())) return;
  if (!isFree(storeInfo_.get_freshen())) return sendRefresh();
  // As with a draw, a refresh that seems free is checked against a new reading of the store before
  // it is sent.
  emit(events::readNinjaStore, [this, alive = aliveFlag()] {
    if (!*alive) return;
    isFree(storeInfo_.get_freshen()) ? sendRefresh() : tellNewPrice(this);
  });
}

void NinjaStoreDailyLuckyDartLayout::sendRefresh() {
  if (!spending::hasPaused()) return;
  const auto onReply = [this](const ptc::NinjaStoreRefresh::response& reply) {
    // Must come before showNewBoard(), which leads to storeInfo_ being replaced: the report is
    // about the price of this refresh, not of the next.
    reportPrice(REFRESHED, storeInfo_.get_freshen());
    showNewBoard(reply);
  };
  const auto refused = [this](const ServerFailure& failure) {
    if (failure.code == 0) tellRefusal(this, failure, storeInfo_.get_freshen(), Wording::numbered);
  };
  spend(this, ptc::filled(ninjaAction(gameId_, "turntable_refresh"), storeRequest<ptc::NinjaStoreRefresh>()), onReply,
        FAILURE_SILENT, refused);
}

void NinjaStoreDailyLuckyDartLayout::showNewBoard(const ptc::NinjaStoreRefresh::response& reply) {
  // Nobody draws or pays for another board while the old one shows.
  const auto show = [this, reply, done = serverRequest::wait(this, nullptr)](float) {
    // init() replaces storeInfo_ on this event, so prices are those of the new board from here on.
    emit(events::NINJASTORE_DAILYLUCK_REFRESH_END, reply);
    // An impatient press would pay for the next. Who goes on pressing needs to stop first.
    scheduleOnce("new board shows", 1, [done](float) { done(), noteQuestion(); });
  };
  // The limit is set before loading starts, because the callback below acts only while this timer
  // is pending. Pictures that need more than 3 seconds no longer hold the board back.
  scheduleOnce(newBoardTimer, longestPreload, show);
  pictures_.Reset();
  addBoardPictures(pictures_, reply.get_data());
  pictures_.perform([this, show](int, int) {
    // Brings the pending timer forward instead of calling show directly, so the board changes once
    // and on the page's own timer. After the limit the timer is gone, and late pictures change
    // nothing.
    if (isScheduled(newBoardTimer)) scheduleOnce(newBoardTimer, 0, show);
  });
}
