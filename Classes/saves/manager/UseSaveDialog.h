/*
 * The dialogs report a choice as a row number through one callback, and each dialog's enum names
 * its numbers. The callback has to be set before a row is clicked, since the click calls it
 * directly.
 */
#pragma once

#include "ui/controls/Tile.h"
#include "ui/dialog/Dialog.h"

/// What can be done with a save. It stays open after a choice: whoever hears that closes it.
class SaveOptionsDialog : public Dialog {
 public:
  void setCallback(std::function<void(int option)> callback) { callback_ = std::move(callback); }

 protected:
  using Dialog::Dialog;
  struct Option {
    std::string icon, title, explanation;
  };
  void build(const std::string& title, float messageY, const Rect& rows, const std::vector<Option>& options);

 private:
  std::function<void(int)> callback_;
};

class UseSaveDialog : public SaveOptionsDialog {
 public:
  // Row numbers, so they must follow the order of the options in init; copy comes last because it
  // can be left out.
  enum { use, remark, erase, copy };
  UseSaveDialog(Node* parent, bool copyOffered) : SaveOptionsDialog(parent), copyOffered_(copyOffered) {}
  bool init() override;

 private:
  const bool copyOffered_;
};

class UseTempSaveDialog : public SaveOptionsDialog {
 public:
  // Row numbers again, with erase as 1 here but 2 in UseSaveDialog, so the two enums can't be
  // mixed.
  enum { keep, erase };
  UseTempSaveDialog(Node* parent, bool forFailedUpload) : SaveOptionsDialog(parent), failed_(forFailedUpload) {}
  bool init() override;

 private:
  const bool failed_;
};

class UseSaveDialogItemLayout : public Tile {
 public:
  static UseSaveDialogItemLayout* create(const std::string& icon, const std::string& title,
                                         const std::string& explanation);
};
