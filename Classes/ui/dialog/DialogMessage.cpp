#include "ui/dialog/DialogMessage.h"

#include <algorithm>

#include "core/text/NorvaLanguage.h"

DialogMessage::DialogMessage(Node* parent)
    : PanelDialog(
          parent,
          {.size = {856, 500}, .titleY = 474, .heightWithTitle = 577, .message = {50, 185, 756, 275}, .buttonsY = 70}) {
}

DialogMessage* askUser(Node* parent, const std::string& question, const std::vector<Choice>& choices) {
  DialogMessage* dialog = DialogMessage::create(parent);
  dialog->setMessage(question);
  const bool focusFirst = std::none_of(choices.begin(), choices.end(), [](const Choice& c) { return c.focused; });
  for (const Choice& choice : choices) {
    const auto choose = [dialog, action = choice.action] {
      dialog->dismiss();
      if (action) action();
    };
    dialog->setButton(choice.caption, choose, choice.focused || (focusFirst && &choice == &choices.front()));
  }
  dialog->show();
  return dialog;
}

DialogMessage* tellUser(Node* parent, const std::string& message) {
  return askUser(parent, message, {});
}

void askWhetherToExit(Node* parent) {
  askUser(parent, tr("homepage_sure_exit"),
          {{tr("common_cancel"), nullptr, true}, {tr("common_sure"), [] { Director::getInstance().end(); }}});
}
