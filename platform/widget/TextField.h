#pragma once

#include "widget/Text.h"
#include "widget/Widget.h"

namespace engine {

/// Text that the user types. Attached to the system keyboard, typed keys go to the field alone; return on a single line
/// and escape close it. Programs that set the text raise no event.
class TextField : public Widget {
 public:
  enum class Event { attached = 0, detached = 1, returned = 2, inserted = 3, deleted = 4 };
  enum class InputType { any, email, number, phone, url, decimal, singleLine };
  enum class ReturnType { standard, done, send, search, go };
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
  /// In characters.
  void setMaxLengthEnabled(bool enabled) { maxLengthEnabled_ = enabled; }
  bool isMaxLengthEnabled() const { return maxLengthEnabled_; }
  void setMaxLength(int length) { maxLength_ = length; }
  int getMaxLength() const { return maxLength_; }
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
  void insertText(const std::string& text);
  void deleteBackward();
  void pressReturn();

  void onExit() override;
  void visit(Canvas& canvas, const Transform& parent, uint32_t flags) override;

 protected:
  void onSizeChanged() override;
  void onTouchEnded(const Touch& touch, engine::Event& event) override;
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  void showText();
  void raise(Event event);

  Text* label_ = nullptr;
  std::string text_;
  std::string placeHolder_;
  Color textColor_;
  Color placeHolderColor_{160, 160, 160, 255};
  EventHandler eventHandler_;
  InputType inputType_ = InputType::any;
  ReturnType returnType_ = ReturnType::standard;
  int maxLength_ = 0;
  bool maxLengthEnabled_ = false;
  bool password_ = false;
  bool multiline_ = false;
};

}  // namespace engine
