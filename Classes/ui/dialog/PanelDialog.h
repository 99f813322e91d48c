#pragma once

#include "ui/controls/NorvaButton.h"
#include "ui/controls/ScrollingText.h"
#include "ui/dialog/Dialog.h"
#include "ui/dialog/DialogFrame.h"

/// A panel that whoever opens it fills: a title, a text, and buttons, which show() lays out in a row. The stock dialogs
/// are this with measures of their own.
class PanelDialog : public Dialog {
 public:
  bool init() override;

  void setTitle(const std::string& title);

  /// The dialog stays open unless the function dismisses it. Taking the focus is for the first that asks.
  Button* setButton(const std::string& text, OnClick onClick, bool takeFocus = false);
  /// Dismisses the dialog.
  Button* setButton(const std::string& text, bool takeFocus = false) {
    return setButton(
        text, [this] { dismiss(); }, takeFocus);
  }
  // The same with a green title.
  NorvaButton* setNorvaButton(const std::string& text, OnClick onClick, bool takeFocus = false);
  NorvaButton* setNorvaButton(const std::string& text, bool takeFocus = false) {
    return setNorvaButton(
        text, [this] { dismiss(); }, takeFocus);
  }

  Button* getButton(int index) const { return buttons_.at(index); }
  int getButtonCount() const { return static_cast<int>(buttons_.size()); }
  Layout* getContainer() const { return container_; }
  virtual void DoLayout();
  /// Takes the texts and the buttons away, to show the dialog anew.
  void reset();

 protected:
  /// One that is longer than its box scrolls there, with a finger or the keys.
  void setMessage(const std::string& message);

  struct Measures {
    Size size;
    float titleY = 0;  ///< lower edge of the title bar
    float heightWithTitle = 0;
    Rect message = {};
    float buttonsY = 0;
    float messageFontSize = 36;
    HorizontalAlignment messageAlignment = HorizontalAlignment::center;
  };
  PanelDialog(Node* parent, const Measures& measures) : Dialog(parent), measures_(measures) {}
  /// What a dialog gets that is shown without buttons. On from the start.
  void setAddDefaultButton(bool add) { addDefaultButton_ = add; }

 private:
  const Measures measures_;
  Layout* container_ = nullptr;
  ScrollingText* longMessage_ = nullptr;
  std::vector<Button*> buttons_;
  bool addDefaultButton_ = true;
};
