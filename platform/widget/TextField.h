#pragma once

#include "widget/Text.h"
#include "widget/Widget.h"

namespace engine {

/// Text that the user types. Attached to the system keyboard, typed keys go to the field alone; return on a single
/// line, escape and a touch elsewhere close it. Programs that set the text raise no event. The end of the text stays in
/// view. A click attaches the field, unless it gets a click handler of the caller's.
class TextField : public Widget {
 public:
  enum class Event { attached = 0, detached = 1, returned = 2, inserted = 3, deleted = 4 };
  /// What the system's keyboard offers.
  enum class InputType { any = 0, number = 1, email = 2 };
  enum class ReturnType { standard = 0, done = 1, send = 2 };
  /// The text has changed already.
  using EventHandler = std::function<void(TextField*, Event)>;

  static TextField* create(const std::string& placeHolder = "", float fontSize = 20);
  bool init() override;
  ~TextField() override;

  void setString(const std::string& text);
  const std::string& getString() const { return text_; }
  void setFontSize(float size);
  float getFontSize() const { return label_->getFontSize(); }
  void setTextColor(Color color);
  Color getTextColor() const { return textColor_; }
  void setPlaceHolder(const std::string& text);
  const std::string& getPlaceHolder() const { return placeHolder_; }
  void setPlaceHolderColor(Color color);
  Color getPlaceHolderColor() const { return placeHolderColor_; }
  void setPasswordEnabled(bool enabled);
  bool isPasswordEnabled() const { return password_; }
  /// Limits what is typed, in characters.
  void setMaxLengthEnabled(bool enabled) { maxLengthEnabled_ = enabled; }
  bool isMaxLengthEnabled() const { return maxLengthEnabled_; }
  void setMaxLength(int length) { maxLength_ = length; }
  int getMaxLength() const { return maxLength_; }
  /// Several lines wrap in the field's width, and return begins a new one.
  void setMultiline(bool multiline);
  bool isMultiline() const { return multiline_; }
  void setTextHorizontalAlignment(HorizontalAlignment alignment);
  HorizontalAlignment getTextHorizontalAlignment() const { return label_->getStyle().horizontal; }
  void setTextVerticalAlignment(VerticalAlignment alignment);
  VerticalAlignment getTextVerticalAlignment() const { return label_->getStyle().vertical; }
  void setReturnType(ReturnType type) { returnType_ = type; }
  ReturnType getReturnType() const { return returnType_; }
  void setInputType(InputType type) { inputType_ = type; }
  InputType getInputType() const { return inputType_; }

  void addEventListener(EventHandler handler) { eventHandler_ = std::move(handler); }

  void attachKeyboard();
  void detachKeyboard();
  /// The field that the keyboard belongs to, or null.
  static TextField* getAttached();

  // --- From the host, for the attached field.

  /// What the user typed.
  void insertText(const std::string& text);
  /// Backspace, return and escape; other keys do nothing.
  void pressKey(int key);

  void onExit() override;
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 protected:
  std::optional<Size> naturalSize() const override;
  void onSizeChanged() override { placeText(); }
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  void showText();
  void placeText();
  Rect caretBox() const;
  void deleteBackward();
  void pressReturn();
  void raise(Event event);
  void letKeyboardGo();

  RefPtr<Text> label_;
  std::string text_;
  std::string placeHolder_;
  Color textColor_;
  Color placeHolderColor_{160, 160, 160, 255};
  Handler<TextField*, Event> eventHandler_;
  RefPtr<TouchListener> touchElsewhere_;  // while attached
  InputType inputType_ = InputType::any;
  ReturnType returnType_ = ReturnType::standard;
  int maxLength_ = 0;
  bool maxLengthEnabled_ = false;
  bool password_ = false;
  bool multiline_ = false;
  bool caretShown_ = false;
};

}  // namespace engine
