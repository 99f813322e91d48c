#pragma once

#include "ui/controls/NorvaButton.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

/// A row of buttons as dialogs have it, for screens and panels. Spread over its width.
class LayoutButtons : public Layout {
 public:
  static LayoutButtons* create() { return make<LayoutButtons>(); }

  /// The first that wants the focus gets it.
  Button* setButton(const std::string& text, OnClick onClick, bool takeFocus) {
    return add(makeDialogButton(text, std::move(onClick)), takeFocus);
  }
  NorvaButton* setNorvaButton(const std::string& text, OnClick onClick, bool takeFocus) {
    return add(makeDialogButton<NorvaButton>(text, std::move(onClick)), takeFocus);
  }
  /// Null outside the row.
  Button* getButton(size_t index) const { return index < buttons_.size() ? buttons_[index] : nullptr; }
  void DoLayout() { placeInRow(buttons_, getContentSize().width, 0); }

  /// 128 high unless it is given a height.
  void setContentSize(Size size) override;
  using Layout::setContentSize;
  void onEnter() override;

 private:
  template <class B>
  B* add(B* button, bool takeFocus) {
    addToRow(this, buttons_, button, takeFocus);
    DoLayout();
    return button;
  }
  std::vector<Button*> buttons_;
};
