#pragma once

#include "ui/Build.h"

/// The text box of all forms. A click or Enter opens it: the user types in the box itself, or, without direct input, in
/// a large copy of it.
class TextInput : public Layout {
 public:
  using Event = TextField::Event;
  using EventListener = std::function<void(TextInput*, Event)>;

  /// With the client's own pictures, or without any.
  static TextInput* create(bool defaultSkin = true) { return make<TextInput>(defaultSkin); }
  /// An empty name: no picture.
  static TextInput* create(const std::string& normal, const std::string& focused, PictureSource source) {
    return make<TextInput>(normal, focused, source);
  }
  explicit TextInput(bool defaultSkin = true);
  TextInput(std::string normal, std::string focused, PictureSource source);
  bool init() override;

  void setText(const std::string& text) { field_->setString(accepted_ = text); }
  const std::string& getText() const { return field_->getString(); }
  void setPlaceHolder(const std::string& text) { field_->setPlaceHolder(text); }
  const std::string& getPlaceHolder() const { return field_->getPlaceHolder(); }
  void setMutiline(bool multiline) { field_->setMultiline(multiline); }
  bool getMutiline() const { return field_->isMultiline(); }
  void setPasswordEnabled(bool enabled) { field_->setPasswordEnabled(enabled); }
  bool getPasswordEnabled() const { return field_->isPasswordEnabled(); }
  void setMaxLengthEnabled(bool enabled) { field_->setMaxLengthEnabled(enabled); }
  bool isMaxLengthEnabled() const { return field_->isMaxLengthEnabled(); }
  void setMaxLength(int length) { field_->setMaxLength(length); }
  int getMaxLength() const { return field_->getMaxLength(); }
  void setReturnType(TextField::ReturnType type) { field_->setReturnType(type); }
  TextField::ReturnType getReturnType() const { return field_->getReturnType(); }
  void setInputType(TextField::InputType type) { field_->setInputType(type); }
  TextField::InputType getInputType() const { return field_->getInputType(); }

  void setFontSize(float size);
  float getFontSize() const { return field_->getFontSize(); }
  void setTextColor(Color color) { field_->setTextColor(color); }
  Color getTextColor() const { return field_->getTextColor(); }
  void setPlaceHolderColor(Color color) { field_->setPlaceHolderColor(color); }
  Color getPlaceHolderColor() const { return field_->getPlaceHolderColor(); }
  void setTextHorizontalAlignment(HorizontalAlignment alignment) { field_->setTextHorizontalAlignment(alignment); }
  void setTextVerticalAlignment(VerticalAlignment alignment) { field_->setTextVerticalAlignment(alignment); }

  void setNormalBackgroundCapInsets(const Rect& insets) { setCapInsets(normal_, insets); }
  void setFocusBackgroundCapInsets(const Rect& insets) { setCapInsets(focused_, insets); }
  /// Where the text lies in the box; between the background's edges unless set.
  void setTextArea(const Rect& area);
  Rect getTextArea() const { return {field_->getPosition(), field_->getContentSize()}; }
  /// Lays the box out anew, which every change does by itself.
  void updateContent();

  void setDirectInput(bool direct) { directInput_ = direct; }
  bool getDirectInput() const { return directInput_; }
  /// Whether all else darkens while the user types in the box. On from the start.
  void setDarkensRest(bool darkens) { darkensRest_ = darkens; }
  void setEventListener(EventListener listener) { listener_ = std::move(listener); }
  const EventListener& getEventListener() const { return listener_; }

  /// What Clone gives has the default skin.
  TextInput* Clone() const;
  void closeKeyboard() { field_->detachKeyboard(); }
  /// Characters beyond the basic plane, as most emoji are, are not for the service.
  static bool checkInputStr(const std::string& text);

 protected:
  void onSizeChanged() override { updateContent(); }
  void onFocusStateChanged(bool focused) override;

 private:
  ImageView* addBackground(const std::string& name);
  void setCapInsets(ImageView* background, const Rect& insets);
  void open();
  void showShade();
  void fieldChanged(Event event);

  const std::string normalImage_, focusedImage_;
  const PictureSource source_;
  ImageView* normal_ = nullptr;
  ImageView* focused_ = nullptr;
  TextField* field_ = nullptr;
  EventListener listener_;
  std::string accepted_;  // what was typed so far
  Rect textArea_;
  bool directInput_ = true;
  bool darkensRest_ = true;
};

/// What a box of a form takes.
struct InputKind {
  TextField::InputType type = TextField::InputType::any;
  int maxLength = 0;  ///< in characters; 0: any
  bool password = false;
  bool multiline = false;  ///< begins at the top
  float fontSize = 36;
  Rect textArea = {};
};

/// With the client's own pictures; the hint shows while the box is empty.
///
///   addInput(this, tr("login_pwd_hint"), {960, 640, anchor::center, {650, 75}}, {.maxLength = 18, .password = true});
TextInput* addInput(Node* parent, const std::string& hint, const Place& place, const InputKind& kind = {});
