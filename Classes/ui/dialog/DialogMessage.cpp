/*
 * Shows message boxes whose buttons carry the caller's answers. askUser fills the dialog, gives it
 * one button for each choice and shows it before returning it; the other functions only pick texts
 * and choices and leave the rest to it.
 */
#include "ui/dialog/DialogMessage.h"

#include <algorithm>

#include "core/Utils.h"
#include "core/text/NorvaLanguage.h"

DialogMessage::DialogMessage(Node* parent)
    : PanelDialog(
          parent,
          {.size = {856, 500}, .titleY = 474, .heightWithTitle = 577, .message = {50, 185, 756, 275}, .buttonsY = 70}) {
}

DialogMessage* askUser(DialogPlace place, const std::string& question, const std::vector<Choice>& choices) {
  DialogMessage* dialog = DialogMessage::create(place.parent);
  dialog->ownedBy(place.owner)->setUrgent(place.urgent);
  dialog->setMessage(question);
  const bool focusFirst = std::none_of(choices.begin(), choices.end(), [](const Choice& c) { return c.focused; });
  // The answers share this flag, which can still be read when the owner itself has gone. Without
  // an owner it is null and the action runs unchecked.
  const auto ownerAlive = place.owner ? place.owner->aliveFlag() : nullptr;
  for (const Choice& choice : choices) {
    const auto choose = [dialog, action = choice.action, ownerAlive] {
      dialog->dismiss();
      if (action && (!ownerAlive || *ownerAlive)) action();  // a dismiss listener may have ended the owner
    };
    // Compared by address, so that two choices with the same caption are still told apart.
    dialog->setButton(choice.caption, choose, choice.focused || (focusFirst && &choice == &choices.front()));
  }
  dialog->show();
  return dialog;
}

DialogMessage* tellUser(DialogPlace place, const std::string& message) {
  // No choices means no buttons, and then PanelDialog adds the one that closes the box when it is
  // shown.
  return askUser(place, message, {});
}

DialogMessage* offerMembership(DialogPlace place, const std::string& reason, const Choice& buy) {
  return hasMembershipScreens() ? askUser(place, reason, {{tr("common_cancel")}, buy}) : tellUser(place, reason);
}

void askWhetherToExit(Node* parent) {
  askUser(parent, tr("homepage_sure_exit"),
          {{tr("common_cancel"), nullptr, true}, {tr("common_sure"), [] { Director::getInstance().end(); }}});
}
