/*
 * Sends edits of the user's account and brings the client's copy of the record back in line after
 * failures. An answer with ret 0 changes the copy directly. After a refusal or a lost answer the
 * record is read from the service instead, because only that shows what holds there.
 */
#include "account/AccountRequests.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol4.h"

// Code 0 means that the service answered, so nothing is in doubt. Any other code leaves open
// whether the edit was made.
void readAnewIfLost(const ServerFailure& failure) {
  if (failure.code != 0)
    tryUntilDone("own record", [](std::function<void(bool)> done) { screens::readOwnRecord(done); });
}

void readAnewIfRefused(const ServerFailure& failure, std::function<void()> then) {
  // With an expired login or a ban nothing is read, and `then` runs at once. Otherwise it follows
  // the reading, whether that worked or not.
  const bool isRefusal = failure.code == 0 && failure.ret != ptc::LOGIN_EXPIRED && failure.ret != ptc::ACCOUNT_BANNED;
  isRefusal ? screens::readOwnRecord([then = std::move(then)](bool) { then(); }) : then();
}

OnFailure foundInRecord(std::function<bool()> isThere, std::function<void()> onThere) {
  return [=](const ServerFailure& lost) {
    // The wait covers the first reading only. If that succeeds without finding the change, the
    // failure is final. If it fails, the user gets the toast and reading goes on in the
    // background, so `onThere` may still follow later.
    screens::readOwnRecord([=, finish = spending::wait()](bool read) {
      finish();
      if (isThere()) return onThere();
      toastFailure(lost);
      if (read) return;
      tryUntilDone("own record", [=](std::function<void(bool)> done) {
        if (isThere()) return done(true);  // another press has been answered
        screens::readOwnRecord([=](bool isRead) {
          done(isRead);
          if (isThere()) onThere();
        });
      });
    });
  };
}

void wearTitle(Node* owner, int title, const std::string& picture, std::function<void()> onWorn) {
  constexpr int titleChanged = 89;
  ptc::set_account_info request;
  request.set_account_title_id(title);
  const auto worn = [=](const ptc::set_account_info::response&) {
    NorvaAnalytics(titleChanged);
    PopToast(tr("userinfo_change_title_success_tips"));
    MyUser::BeginSet();
    MyUser::setTitleImg(picture);
    MyUser::EndSet();
    onWorn();
  };
  askServer(owner, request, worn, readAnewIfLost);
}

void setSafetyQuestion(const std::string& question, const std::string& answer,
                       std::function<void(const std::string& message)> onSet) {
  ptc::changequestion request;
  // Encoded for the request only. The record keeps the plain question, and the search after a lost
  // answer compares plain text, too.
  request.set_safe_question(UrlEncode(question));
  request.set_answer(UrlEncode(answer));
  const auto set = [question, onSet](const ptc::changequestion::response& reply) {
    MyUser::BeginSet();
    MyUser::setSafetyQuestion(question);
    MyUser::EndSet();
    onSet(reply.get_msg());
  };
  changeAccount(request, set,
                foundInRecord([question] { return MyUser::getSafetyQuestion() == question; },
                              [onSet] { onSet(tr("spending_done")); }));
}
