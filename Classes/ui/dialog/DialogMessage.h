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

/// Where a question lies, and whose it is: it goes when its owner ends. A node alone is both.
struct DialogPlace {
  DialogPlace(Node* node) : parent(node), owner(node) {}
  DialogPlace(std::nullptr_t) = delete;  ///< say aboveAll()
  DialogPlace(Node* parent, Node* owner, bool urgent = false) : parent(parent), owner(owner), urgent(urgent) {}
  Node* parent;
  Node* owner;
  bool urgent = false;
};
/// Above all screens. Without an owner the question goes with the user's login, and its answers use no screen or
/// widget.
inline DialogPlace aboveAll(Node* owner = nullptr) {
  return {nullptr, owner};
}

/// Above everything, also what comes later; see Dialog::setUrgent.
inline DialogPlace urgently(Node* owner = nullptr) {
  return {nullptr, owner, true};
}

/// Asks the user. Without a focused answer the first one, which mostly changes nothing, has the focus.
///
///   askUser(this, tr("save_del_tips"), {{tr("common_cancel")}, {tr("common_sure"), [this] { erase(); }, true}});
DialogMessage* askUser(DialogPlace place, const std::string& question, const std::vector<Choice>& choices);
/// Tells the user something, with a button that closes it.
DialogMessage* tellUser(DialogPlace place, const std::string& message);
/// Says what a membership is needed for. `buy` leads to the screen that sells it, and is left out where there is none.
DialogMessage* offerMembership(DialogPlace place, const std::string& reason, const Choice& buy);
/// Ends the client if the user agrees.
void askWhetherToExit(Node* parent);
