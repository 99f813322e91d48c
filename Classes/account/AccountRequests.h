#pragma once

#include "core/Global.h"
#include "core/entries/Account.h"
#include "core/user/SignOut.h"
#include "ui/AnswerOrder.h"
#include "ui/Spending.h"

/// Asks without keeping the user waiting; a failure is a toast. While the very same request is under way nothing is
/// sent, so that a second click does no harm. Of several changes the last counts, also when its answer comes first.
template <class R, class F>
void askInBackground(Lifetime& owner, const R& request, F onReply, OnFailure onFailure = {}) {
  const std::string slot = ptc::filled(request).getURL();
  if (owner.isTaken(slot)) return;
  const auto take = [onReply = std::move(onReply), onFailure = std::move(onFailure),
                     isNewest = newestAnswer(owner, serverRequest::nameOf<R>())](int code, const std::string&,
                                                                                 const typename R::response* reply) {
    if (reply && reply->get_ret() == 0) {
      if (isNewest()) onReply(*reply);
      return;
    }
    const ServerFailure failure = serverRequest::endOf(code, reply);
    toastFailure(failure);
    onFailure(failure);
  };
  ptc::send(owner, request, take, slot);
}

/// For edits of the user's record: the service may have made one whose answer got lost.
void readAnewIfLost(const ServerFailure& failure);

/// The service may refuse by what another device has changed. `then` runs in any case.
void readAnewIfRefused(
    const ServerFailure& failure, std::function<void()> then = [] {});

/// Behind a waiting dialog on the node. A refusal is a toast with the service's words, besides what `behavior` shows;
/// where that is nothing, a lost answer is one, too.
template <class R, class F>
void askOn(Node* node, const R& request, F onReply, HttpFailureBehavior behavior = FAILURE_SILENT,
           OnFailure onFailure = {}) {
  const auto take = [=, onReply = std::move(onReply)](int code, const std::string&, const typename R::response* reply) {
    if (reply && reply->get_ret() == 0) return onReply(*reply);
    const ServerFailure failure = serverRequest::endOf(code, reply);
    onFailure(failure);
    if (reply || behavior == FAILURE_SILENT) toastFailure(failure);
  };
  PerformHttpRequestInDialogWaiting(request, take, behavior, node);
}

/// Changes what secures the account, which happens once: the function hears of it also when the user has left. After a
/// refusal the record is read anew: another device may have changed it. `onLost` finds out what a lost answer has done.
template <class R, class F>
void changeAccount(const R& request, F onChanged, OnFailure onLost) {
  const auto readAnew = [](const ServerFailure& failure) { readAnewIfRefused(failure); };
  spend(nullptr, request, std::move(onChanged), FAILURE_PLAIN_TOAST, readAnew, std::move(onLost));
}

/// For `onLost`: looks in the own record, at once and until it can be read, whether it has been done all the same.
OnFailure foundInRecord(std::function<bool()> isThere, std::function<void()> onThere);

/// One of the user's own titles; 0 takes it off. The picture is the one that they wear then.
void wearTitle(
    Node* owner, int title, const std::string& picture, std::function<void()> onWorn = [] {});

/// The service takes one only once. The function hears of it, with what there is to tell the user, also when they have
/// left.
void setSafetyQuestion(const std::string& question, const std::string& answer,
                       std::function<void(const std::string& message)> onSet);
