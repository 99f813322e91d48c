#pragma once

#include "ui/dialog/Dialog.h"

/// Asks for the name and the password of a new room. Both are for SVIP members to set.
class MultGameDialog : public Dialog {
 public:
  /// An empty password is none.
  using OnCreate = std::function<void(const std::string& name, const std::string& password)>;

  static MultGameDialog* create(Node* parent, OnCreate onCreate) {
    return make<MultGameDialog>(parent, std::move(onCreate));
  }
  MultGameDialog(Node* parent, OnCreate onCreate) : Dialog(parent), onCreate_(std::move(onCreate)) {}
  bool init() override;

 private:
  void askForPassword();
  void setPassword(const std::string& password);

  const OnCreate onCreate_;
  std::string password_;
  Node *withoutPassword_ = nullptr, *withPassword_ = nullptr, *symbols_ = nullptr;
  Button* create_ = nullptr;
};
