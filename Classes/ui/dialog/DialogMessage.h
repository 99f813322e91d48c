#pragma once

#include "ui/dialog/PanelDialog.h"

/// The ordinary message box. Shown without a button it gets one that closes it.
class DialogMessage : public PanelDialog {
 public:
  static DialogMessage* create(Node* parent = nullptr) { return make<DialogMessage>(parent); }
  explicit DialogMessage(Node* parent = nullptr);

  using PanelDialog::setMessage;
};

/// An answer to a question. Closes the dialog, then does what it stands for.
struct Choice {
  std::string caption;
  std::function<void()> action = nullptr;
  bool focused = false;
};

/// Asks the user. Without a focused answer the first one, which mostly changes nothing, has the focus.
///
///   askUser(this, tr("save_delete_tips"), {{tr("common_cancel")}, {tr("common_sure"), [this] { erase(); }, true}});
DialogMessage* askUser(Node* parent, const std::string& question, const std::vector<Choice>& choices);
/// Tells the user something, with a button that closes it.
DialogMessage* tellUser(Node* parent, const std::string& message);
/// Ends the client if the user agrees.
void askWhetherToExit(Node* parent);
