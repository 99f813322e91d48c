/*
 * Tells the user how a request stands: a shade while it runs, and words when it fails. wait()
 * returns the function that takes the shade away. report() picks toast, message or retry dialog by
 * the behavior it is given, and reportOnPage() first lets the page's LoadState note the failure,
 * then passes on to report() what is still to be said.
 */
#include "ui/ServerRequest.h"

#include "Android/Toast.h"
#include "core/text/Markup.h"
#include "core/text/NorvaLanguage.h"
#include "ui/SilentReading.h"
#include "ui/WhenShown.h"
#include "ui/controls/LoadState.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"

std::string failureText(const ServerFailure& failure, Wording wording) {
  // A failed transfer goes before anything the service said. After that, ret 12 with "Full" reads
  // "Full(12)" numbered and "Full" plain. An empty text means there is nothing to tell, and
  // report() stops at it.
  const auto& [code, ret, message] = failure;
  if (code != 0) return sf(tr("common_http_error"), code);
  if (ret == 0 || ret == ptc::LOGIN_EXPIRED) return "";
  if (message.empty()) return sf(tr("common_refused"), ret);
  if (ret == ptc::ACCOUNT_BANNED) return withoutMarkup(message, "");
  return wording == Wording::numbered ? sf("%s(%d)", message, ret) : message;
}

void toastFailure(const ServerFailure& failure, Wording wording) {
  PopToast(failureText(failure, wording));
}

namespace serverRequest {

std::function<void()> wait(Node* owner, Node* parent, std::optional<float> limit) {
  const RefPtr<LoadingDialog> dialog = LoadingDialog::create(parent);
  dialog->setBackgroundType(Dialog::BACKGROUND_SHADE);
  dialog->show();
  // Outlives the owner, so it has to be tested before each use of the owner in the functions
  // below.
  const auto alive = owner->aliveFlag();
  // Another screen doesn't wait: a game that has begun would lie behind the shade.
  const RefPtr<Node> watch = Node::create();
  Director::getInstance().getRunningScene()->addChild(watch.get());
  watch->schedule("owner", [=, isAside = false](float) mutable {
    // Goes on only when the two are equal, which is when something changed: the owner stops
    // running while isAside is false, so the dialog goes; it runs again while isAside is true, so
    // the dialog returns.
    if (!*alive || isAside != owner->isRunning()) return;
    isAside = !isAside;
    isAside ? dialog->removeFromParent() : dialog->show();
    FocusManager::ChangeFocus(FocusManager::GetFocusWidget());
  });
  // Later, so that what the reply brings onto the stage is there before the shade goes.
  const auto close = [=] {
    // The limit, the owner's end and the reply all lead here, so it can run more than once.
    postToMainThread([=] {
      watch->removeFromParent();
      dialog->dismiss();
    });
  };
  if (limit) watch->scheduleOnce("limit", *limit, [close](float) { close(); });
  const Lifetime::Id id = owner->lifetime().atEnd(close);
  return [=] {
    // The reply came first, so the owner's end no longer has to close the dialog.
    if (*alive) owner->lifetime().forget(id);
    close();
  };
}

void report(const ServerFailure& failure, HttpFailureBehavior behavior, Node* owner, Node* parent,
            std::function<void()> retry) {
  const bool isPlain = behavior == FAILURE_PLAIN_TOAST;
  const std::string text = failureText(failure, isPlain ? Wording::plain : Wording::numbered);
  // Of a ban the lobby tells, or the screen itself.
  if (text.empty() || (!isPlain && failure.ret == ptc::ACCOUNT_BANNED) || isReadSilently(owner)) return;
  switch (behavior) {
    case FAILURE_SILENT:
    case FAILURE_ON_PAGE:
    case FAILURE_RETRY_ON_PAGE:
      break;
    case FAILURE_TOAST:
    case FAILURE_PLAIN_TOAST:
      PopToast(text);
      break;
    case FAILURE_MESSAGE:
      whenShown(owner, text, [=] { tellUser({parent, owner}, text); });
      break;
    case FAILURE_RETRY:
      whenShown(owner, text, [=] {
        askUser({parent, owner}, text, {{tr("common_retry"), retry, true}, {tr("common_sure")}});
      });
      break;
  }
}

std::function<bool()> newestOnPage(Node* page, const std::string& request) {
  return LoadState::of(page)->newest(request);
}

void pageBegins(Node* page, const std::string& request, bool showsSpinner) {
  LoadState::of(page)->begins(request, showsSpinner);
}

void pageArrived(Node* page, const std::string& request) {
  LoadState::of(page)->arrived(request);
}

void reportOnPage(const std::string& request, const ServerFailure& failure, HttpFailureBehavior behavior, Node* page,
                  Node* parent, std::function<void()> retry) {
  const RefPtr<LoadState> state = LoadState::of(page);
  // The result decides who tries again: if true, a retry goes through the state, and unless the
  // behavior asks for a dialog, no toast is shown.
  const bool isMissing = state->failed(request, failureText(failure, Wording::numbered), retry);
  if (isReadSilently(page)) return isMissing ? endSilence(page) : void();  // the button may hold the reading for long
  if (behavior == FAILURE_RETRY_ON_PAGE)
    report(failure, FAILURE_RETRY, page, parent,
           isMissing ? std::function<void()>([state] { state->retry(); }) : retry);
  else if (!isMissing)
    report(failure, FAILURE_TOAST, page, parent, retry);
}

}  // namespace serverRequest
