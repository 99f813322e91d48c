/*
 * Carries PayPal payments to the service by way of a JSON list in the key-value store. An order
 * enters it with account and order alone; keepPayPalProof() adds the payment, which makes it ready
 * to send. sendPayPalProofs() sends one proof of the current account, and the reply decides what
 * follows: a settled proof is removed and the next one sent at once, an undecided one moves to the
 * end and waits for the timer.
 */
#include "pay/recharge/PayPalProofs.h"

#include <json/json.h>

#include "core/Base.h"
#include "core/text/Encoding.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "protocol/Json.h"
#include "protocol/Send.h"
#include "protocol/WebProtocol8.h"
#include "storage/KeyValueStore.h"
#include "ui/ServerRequest.h"

namespace {

constexpr char storeKey[] = "PayPal_Proofs", slot[] = "PayPal proof", timer[] = "PayPal proofs";
constexpr float shortestWait = 15, longestWait = 900;
float wait = shortestWait;

/// Each with account and order, and with the payment once PayPal has named it: its page may outlive the client.
Json::Value stored() {
  Json::Value proofs;
  const std::string text = KeyValueStore::getInstance().getString(storeKey);
  // Missing or unreadable text counts as an empty list, and the next store() then overwrites it.
  return !text.empty() && ptc::parseJson(text, proofs) && proofs.isArray() ? proofs : Json::Value(Json::arrayValue);
}

void store(const Json::Value& proofs) {
  KeyValueStore::getInstance().setString(storeKey, proofs.empty() ? "" : ptc::writeJson(proofs));
  KeyValueStore::getInstance().flush();
}

Json::Value storedBeside(const Json::Value& proof) {
  Json::Value others(Json::arrayValue);
  for (const Json::Value& each : stored())
    if (each != proof) others.append(each);
  return others;
}

bool isExpected(const Json::Value& proof) {
  return !proof.isMember("payment");
}

/// The service hasn't looked at the payment, but will: with the login's new token, or when a ban is over.
bool isUndecided(const ptc::VerifyPayPalPayment::response& reply) {
  const int ret = reply.get_ret();
  // NO_RESULT leaves the proof undecided just when it comes without a message. With one it counts
  // as an answer, and the proof is dropped.
  const bool saysNothing = ret == ptc::NO_RESULT && reply.get_msg().empty();
  return saysNothing || ret == ptc::LOGIN_EXPIRED || ret == ptc::ACCOUNT_BANNED;
}

/// After the others: the service may never have an answer to this one.
void tryLater(const Json::Value& proof) {
  Json::Value proofs = storedBeside(proof);
  proofs.append(proof);
  store(proofs);
  Director::getInstance().getRunningScene()->scheduleOnce(timer, wait, [](float) { sendPayPalProofs(); });
  // The waits run 15, 30, 60, 120, 240, 480 and then 900 seconds, as 2 * 480 = 960 is cut to the
  // longest. A settled proof or sendPayPalProofsNow() starts again at 15.
  wait = std::min(2 * wait, longestWait);
}

}  // namespace

void expectPayPalProof(const std::string& order) {
  constexpr Json::ArrayIndex most = 50;  // many are never paid
  Json::Value proof, proofs = stored();
  const auto unpaid = std::ranges::find_if(proofs, isExpected);
  // The oldest unpaid order makes room. If all 50 carry a payment none is dropped, and the list
  // grows beyond the limit.
  if (proofs.size() >= most && unpaid != proofs.end()) proofs.removeIndex(unpaid.index(), nullptr);
  proof["account"] = MyUser::getAccountID();
  proof["order"] = order;
  proofs.append(proof);
  store(proofs);
}

void keepPayPalProof(const std::string& payment, const std::string& order) {
  Json::Value proof, proofs = stored();
  proof["account"] = MyUser::getAccountID();
  proof["order"] = order;
  // The removed entry is copied into `proof`, so the account noted when the order was made wins
  // over the one logged in now. At i = 0 the unsigned i-- wraps round and ++i brings it back to 0,
  // so the entry that moved up is checked too.
  for (Json::ArrayIndex i = 0; i < proofs.size(); ++i)
    if (isExpected(proofs[i]) && proofs[i]["order"] == order) proofs.removeIndex(i--, &proof);
  // Has to follow the loop, which may overwrite the whole of `proof`.
  proof["payment"] = payment;
  proofs.append(proof);
  store(proofs);
  sendPayPalProofsNow();
}

void sendPayPalProofsNow() {
  wait = shortestWait;
  // sendPayPalProofs() does nothing while the timer is scheduled, so the timer has to go first.
  if (Node* root = Director::getInstance().getRunningScene()) root->unschedule(timer);
  sendPayPalProofs();
}

void sendPayPalProofs() {
  const Node* root = Director::getInstance().getRunningScene();
  // A running timer or a taken slot means that a proof is already waiting or under way; its end
  // starts the next one.
  if (!root || root->isScheduled(timer) || loginRequests().isTaken(slot) || MyUser::getAccountID() < 1 ||
      UserProfile::getLoginToken().empty())
    return;
  for (const Json::Value& proof : stored()) {
    if (isExpected(proof) || proof["account"] != MyUser::getAccountID()) continue;
    ptc::VerifyPayPalPayment request;
    request.set_paymentId(UrlEncode(proof["payment"].asString()));
    request.set_norva_order_id(UrlEncode(proof["order"].asString()));
    ptc::send(
        loginRequests(), request,
        [proof](int, const std::string&, const ptc::VerifyPayPalPayment::response* reply) {
          if (!reply || isUndecided(*reply)) return tryLater(proof);
          // The lobby tells of a success, and nobody else of a refusal.
          toastFailure(serverRequest::endOf(0, reply), Wording::numbered);
          // Reads the list anew, because orders may have been added while the request was out.
          store(storedBeside(proof));
          wait = shortestWait;
          sendPayPalProofs();
        },
        slot);
    return;
  }
}
