#include "arena/battle/ExitOrRematch.h"

#include "core/entries/Pay.h"
#include "core/events/Stream.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "ui/WhileAlive.h"

void askExitOrRematch(DialogPlace place, const GameSceneParam& session, const std::string& message) {
  DialogMessage* dialog = DialogMessage::create(place.parent);
  dialog->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  dialog->setMessage(message);
  const auto dismiss = whileAlive(dialog, [dialog] { dialog->dismiss(); });
  dialog->setButton(tr("game_battle_exit"), [dismiss] {
    Pending::_NeedShowArenaWaitDialog = true;
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
    dismiss();
  });
  dialog->setButton(
      tr("game_battle_rematch"), [&session, dismiss] { screens::RematchBattle(session, dismiss); }, true);
  dialog->ownedBy(place.owner)->show();
}
