/*
 * Puts questions to the lobby and keeps a loading dialog up until a message passes the question's
 * own test, then closes the dialog and hands the message on.
 */
#include "lobby/Questions.h"

#include "core/events/Launch.h"
#include "lobby/AwaitLobby.h"
#include "lobby/NLS.h"
#include "ui/dialog/LoadingDialog.h"

using namespace DiriziDara;

/// `sent` is the request's result.
template <auto type, class IsAnswer, class F>
static void ask(Node* owner, int sent, IsAnswer isAnswer, F onAnswer) {
  if (!sentToLobby(sent)) return;
  LoadingDialog* waiting = LoadingDialog::create();
  waiting->ownedBy(owner)->setBackgroundType(Dialog::BACKGROUND_SHADE)->show();
  on(waiting, events::DIALOG_CONNECTGS_START_GAME, [waiting] { waiting->dismiss(); });
  const auto take = [=](const auto& message) {
    // Messages of this type can come for other reasons. One that fails the test leaves the dialog
    // waiting.
    if (!isAnswer(message)) return false;
    waiting->dismiss();
    onAnswer(message);
    return true;
  };
  awaitLobby<type>(waiting, take, [waiting] { waiting->dismiss(); });
}

void askForQueues(Node* owner, std::function<void(const NlsUserQueueInfo&)> onAnswer) {
  ask<I_NlsNotify::kRunningGames>(
      owner, NLS::getInstance()->RequestRunningGame(), [](const NlsRunningGames&) { return true; },
      [onAnswer = std::move(onAnswer)](const NlsRunningGames& games) {
        // An error still runs the function, with the queues last heard of in place of the
        // answer's.
        onAnswer(games.code == 0 ? games.queueInfo : NLS::getInstance()->GetLastUserQueueInfo());
      });
}

void askAboutRoom(Node* owner, int room, std::function<void(const NlsRoomInfo&)> onAnswer) {
  // A refusal passes whatever room it names. Otherwise a question about room 12 passes over an
  // answer for room 15.
  ask<I_NlsNotify::kRoomInfo>(
      owner, NLS::getInstance()->QueryRoomInfo(room),
      [room](const NlsRoomInfo& answer) { return answer.code != 0 || answer.roomId == room; }, std::move(onAnswer));
}
