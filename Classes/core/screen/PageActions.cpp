#include "core/screen/PageActions.h"

#include "core/NumberedActions.h"
#include "core/screen/PendingDialogs.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/PressRules.h"

namespace {

const std::string questionName = "page's question";

struct Asked {
  int action = 0;
  std::string parameters;

  bool operator==(const Asked&) const = default;
} newest;

void perform(const Asked& asked) {
  if (!pageActions().run(asked.action, asked.parameters)) screens::GoAnyWhere(asked.action, asked.parameters);
}

/// The user has pressed something on the client's own web page, which a question would close.
bool hasConsent(int action) {
  const NumberedAction* about = clientActions().find(action);
  return about && about->risk != Risk::redeems && isWebPageOnTop();
}

/// A screen, the reply that it needs, or the user's answer.
bool isSomethingOnItsWay() {
  const Director& director = Director::getInstance();
  const auto& stack = director.getSceneStack();
  if (!stack.empty() && stack.back() != director.getRunningVirtualScene()) return true;
  return std::ranges::any_of(director.getRunningScene()->getChildren(), [](const RefPtr<Node>& node) {
    return dynamic_cast<LoadingDialog*>(node.get()) || node->getName() == questionName;
  });
}

/// A double click, or another one because nothing seems to happen: a browser may lie above the client.
bool isRepeated(const Asked& asked) {
  constexpr int64_t momentMs = 500;
  static Asked last;
  static int64_t lastMs = 0;
  const int64_t pauseMs = Clock::milliseconds() - std::exchange(lastMs, Clock::milliseconds());
  return std::exchange(last, asked) == asked && (pauseMs < momentMs || isSomethingOnItsWay());
}

/// False when it has to wait.
bool doNewest() {
  if (MyUser::getAccountID() <= 0) return true;  // signed out; the page may be open in the browser still
  if (isSomethingOnItsWay()) return false;
  const Asked asked = std::exchange(newest, {});
  std::string question = hasConsent(asked.action) ? "" : clientActions().question(asked.action, asked.parameters);
  // Who plays goes on pressing, and would buy what comes.
  if (question.empty() && runningScreenKind() == ScreenKind::game) question = tr("page_asks_cover");
  if (question.empty()) {
    perform(asked);
  } else {
    askUser(aboveAll(), sf(tr("page_asks"), CutStringWithEnd(question, 200)),
            {{tr("common_cancel")}, {tr("common_sure"), [asked] { perform(asked); }}})
        ->setName(questionName);
    noteUnaskedOffer();  // or a page could time it so that a tap says yes
  }
  return true;
}

}  // namespace

void doForPage(int action, const std::string& parameters) {
  const std::string timer = "page's action";
  Node* root = Director::getInstance().getRunningScene();
  if (!root || isRepeated({action, parameters})) return;
  newest = {action, parameters};
  root->unschedule(timer);
  if (doNewest()) return;
  root->schedule(timer, [=](float) {
    if (doNewest()) root->unschedule(timer);
  });
}
