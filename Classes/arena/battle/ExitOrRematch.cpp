/*
 * Asks whether to leave or to play again when a battle is over. Neither the back key nor a touch
 * outside closes the dialog; it goes when the user leaves, when the rematch calls back, or when
 * the battle's result becomes known.
 */
#include "arena/battle/ExitOrRematch.h"

#include "core/entries/Pay.h"
#include "core/events/Arena.h"
#include "core/events/Stream.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "ui/WhileAlive.h"
#include "ui/focus/PressRules.h"

DialogMessage* askExitOrRematch(Node* owner, const GameSceneParam& session, const std::string& message) {
  DialogMessage* dialog = DialogMessage::create();
  dialog->ownedBy(owner)->setUrgent()->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  dialog->setMessage(message);
  const auto dismiss = whileAlive(dialog, [dialog] { dialog->dismiss(); });
  dialog->setButton(tr("game_battle_exit"), [dismiss] {
    // Set before the event is sent, so that its listeners already find it.
    Pending::_NeedShowArenaWaitDialog = true;
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
    dismiss();
  });
  dialog->setButton(
      tr("game_battle_rematch"),
      [&session, dismiss, dialog] {
        dialog->setUrgent(false);  // its questions lie above this one
        screens::RematchBattle(session, dismiss);
      },
      true);
  on(dialog->lifetime(), events::battleResultKnown, [dialog] { dialog->dismiss(); });
  dialog->show();
  noteUnaskedOffer();
  return dialog;
}
