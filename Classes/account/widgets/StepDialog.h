#pragma once

#include "account/widgets/AccountDialog.h"

class StepMarks;

/// A dialog that asks for one thing after another, each on a page of its own, below three numbered marks.
class StepDialog : public AccountDialog {
 protected:
  using AccountDialog::AccountDialog;

  void addMarks(const std::string& first, const std::string& second, const std::string& third, float y);
  /// Pages are numbered in the order of adding; several may belong to one mark.
  Layout* addPage(size_t mark, float y);
  void showPage(size_t index, Widget* focus);
  size_t shownPage() const { return shown_; }

 private:
  struct Page {
    Layout* layout;
    size_t mark;
  };
  StepMarks* marks_ = nullptr;
  std::vector<Page> pages_;
  size_t shown_ = 0;
};
