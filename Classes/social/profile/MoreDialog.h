#pragma once

#include "ui/dialog/BigDialogMessage.h"

/// What can be done about a player. The entries are keys of texts; the screen below hears what was chosen.
class MoreDialog : public BigDialogMessage {
 public:
  /// It goes with its owner, and so does what an entry asks first: nobody else would hear the answer.
  static MoreDialog* create(Node* owner, const std::vector<std::string>& entries, int account,
                            const std::string& name) {
    return make<MoreDialog>(owner, entries, account, name);
  }
  MoreDialog(Node* owner, std::vector<std::string> entries, int account, std::string name)
      : BigDialogMessage(nullptr, false),
        owner_(owner),
        entries_(std::move(entries)),
        account_(account),
        name_(std::move(name)) {}
  bool init() override;

 private:
  Node* const owner_;
  const std::vector<std::string> entries_;
  const int account_;
  const std::string name_;
};
