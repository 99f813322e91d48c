#pragma once

// Requests that spend or give something, in place of askServer:
//
//   spend(this, request, [this](const ptc::NinjaLevelUp::response&) { celebrate(); });
//
// Each is sent once. When its answer is lost the user reads that nobody knows whether it went through. Then the balance
// is read anew, and by the screens on show what they have for sale; until all of that is known a press only reads:
//
//   whenOutdated(this, [this](std::function<void()> known) { load(std::move(known)); });

#include "core/user/Balance.h"
#include "core/user/SignOut.h"
#include "ui/ServerRequest.h"
#include "ui/focus/PressRules.h"

/// Has the screen or dialog read anew what it shows of prices and belongings. It calls `known` when they are there; one
/// that fails drops it.
void whenInDoubt(Node* node, std::function<void(std::function<void()> known)> read);

/// The same for all that shows prices or belongings, and also when something was bought, redeemed or exchanged, here or
/// on another device: one reading for all news of a moment. After half an hour, too, but not in a game nor below a
/// dialog, and silent about a failure. A covered screen reads when it shows again.
void whenOutdated(Node* node, std::function<void(std::function<void()> known)> read);

/// For a question about something that is for sale: it goes, as what it says may be old.
void closeInDoubt(class Dialog* question);
/// The same, also when something was bought elsewhere, which it may be asking about. BuyChargePointUtils closes it,
/// too.
void closeIfOutdated(Dialog* question);

namespace spending {

constexpr char slot[] = "spending";

/// It isn't known yet what the last request did.
bool isInDoubt();
/// Not while another request is under way, nor while in doubt; then what the user has is read. Nor for a stranger's
/// phone.
bool mayStart();
/// For what is bought, used up or deleted one at a time. Whoever goes on pressing hasn't read it, and is told to pause.
bool hasPaused();
/// Keeps the user waiting above all screens until the function is called, or the login ends.
std::function<void()> wait();
/// What was known when a request was sent, in case that its answer gets lost.
struct Sent {
  std::pair<int, int> balance = knownBalance();
  double time = Clock::seconds();
};
void answerLost(const Sent& request);
/// After a success that named no balance.
void readOwnChange();
/// How the user reads of a success: the service may have no words for it.
std::string successText(const std::string& words);
/// To be called when the balance was told unasked. If it is less than it was, another device has bought something.
void noticeOthers(const std::pair<int, int>& balanceBefore);
/// When the screen has gone, the user hears of the end all the same.
void tellElsewhere(const ServerFailure& end);

/// Without waiting, and without telling of a failure. The callback gets every outcome but a lost answer, while the
/// owner lives, which may be null; `always` runs in any case, before it. After a success that named no balance, balance
/// and memberships are read. Returns whether the request was sent.
template <class R>
bool send(
    Node* owner, const R& request, ptc::Callback<std::type_identity_t<R>> callback,
    std::function<void()> always = [] {}, OnFailure onLost = {}) {
  if (!mayStart()) return false;
  const auto alive = owner ? owner->aliveFlag() : std::make_shared<const bool>(true);
  const auto transfer = std::make_shared<const Http*>();
  *transfer = ptc::send(
      loginRequests(), request,
      [=, sent = Sent()](int code, const std::string& body, typename R::response* reply) {
        always();
        // A gateway's words, not the service's.
        if (reply && !reply->has_ret()) code = ptc::REPLY_UNREADABLE, reply = nullptr;
        if (!reply && (*transfer)->wasSent())
          return onLost ? onLost(serverRequest::endOf(code, reply)) : answerLost(sent);
        if (reply && reply->get_ret() == 0) noteDeed();
        *alive ? callback(code, body, reply) : tellElsewhere(serverRequest::endOf(code, reply));
        if (reply && reply->get_ret() == 0 && knownBalance() == sent.balance) readOwnChange();
      },
      slot);
  return true;
}

/// The same while wait() keeps the user waiting.
template <class R>
bool sendAndWait(Node* owner, const R& request, ptc::Callback<std::type_identity_t<R>> callback,
                 OnFailure onLost = {}) {
  const auto finish = std::make_shared<std::function<void()>>([] {});
  const auto always = [finish] { (*finish)(); };
  if (!send(owner, request, std::move(callback), always, std::move(onLost))) return false;
  *finish = wait();
  return true;
}

}  // namespace spending

/// Waits above all screens, for as long as the login lasts. The functions run while the owner lives, which may be null;
/// `onFailure` hears a refusal, or that nothing has left the device. The latter is told at any rate. `onLost` is for
/// what can find out by itself what has become of it, and runs in any case.
template <class R, class F>
void spend(Node* owner, const R& request, F onReply, HttpFailureBehavior behavior = FAILURE_TOAST,
           OnFailure onFailure = {}, OnFailure onLost = {}) {
  const auto alive = owner ? owner->aliveFlag() : std::make_shared<const bool>(true);
  const auto answered = [=](int code, const std::string&, const typename R::response* reply) {
    if (reply && reply->get_ret() == 0) return onReply(*reply);
    const ServerFailure failure = serverRequest::endOf(code, reply);
    onFailure(failure);
    if (!*alive) return;
    Node* root = Director::getInstance().getRunningScene();
    serverRequest::report(failure, code != 0 && behavior == FAILURE_SILENT ? FAILURE_TOAST : behavior,
                          owner ? owner : root, root,
                          [=] { spend(owner, request, onReply, behavior, onFailure, onLost); });
  };
  spending::sendAndWait(owner, request, answered, onLost);
}

template <class R, class F>
void spend(Node* owner, const R& request, F onReply, OnFailure onFailure) {
  spend(owner, request, std::move(onReply), FAILURE_TOAST, std::move(onFailure));
}
