#pragma once

#include "saves/SaveRules.h"
#include "ui/dialog/Dialog.h"

/// Asks before all saves of a serial are deleted, and takes a yes only after five seconds.
class FormatSerialDialog : public Dialog {
 public:
  /// The button is disabled when the function gets it, and is the caller's to enable again.
  using OnConfirm = std::function<void(FormatSerialDialog*, Button*)>;

  static FormatSerialDialog* create(const Serial& serial, OnConfirm onConfirm) {
    return make<FormatSerialDialog>(serial, std::move(onConfirm));
  }
  FormatSerialDialog(const Serial& serial, OnConfirm onConfirm) : serial_(serial), onConfirm_(std::move(onConfirm)) {}
  bool init() override;
  void update(float seconds) override;

 private:
  void showCountdown();

  const Serial serial_;
  const OnConfirm onConfirm_;
  Button* confirm_ = nullptr;
  int countdown_ = 5;
};

/// Shows that question, and after a yes has the service delete them.
void askToFormat(Node* screen, int game, const Serial& serial, std::function<void()> onFormatted = nullptr);
