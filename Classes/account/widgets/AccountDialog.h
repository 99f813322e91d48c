#pragma once

#include "core/Events.h"
#include "ui/Build.h"
#include "ui/dialog/Dialog.h"

/// The frame in which the account's fields are edited.
class AccountDialog : public Dialog {
 public:
  bool init() override;

 protected:
  static constexpr Size size{1144, 784};
  static constexpr Point middle{size.width / 2, size.height / 2};

  AccountDialog(Node* parent, std::string title) : Dialog(parent), title_(std::move(title)) {}
  Layout* panel() const { return panel_; }
  /// Also when it comes below another screen: nothing is left to do here then.
  void closeOn(const EventOf<>& done);
  /// "Cancel", and beside it what the dialog is for.
  void addButtons(const std::string& title, OnClick onClick);

 private:
  const std::string title_;
  Layout* panel_ = nullptr;
};
