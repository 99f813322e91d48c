#pragma once

#include <optional>

#include "graphics/TextLayout.h"
#include "widget/Widget.h"

namespace engine {

/// A text. As large as its letters until it gets a width or a box of its own.
class Text : public Widget {
 public:
  static Text* create(const std::string& text = "", float fontSize = 20);
  bool init() override;

  void setString(const std::string& text);
  const std::string& getString() const { return text_; }
  void setFontSize(float size);
  float getFontSize() const { return style_.fontSize; }
  /// With an alpha of its own, apart from the node's opacity.
  void setTextColor(Color color) { textColor_ = color; }
  Color getTextColor() const { return textColor_; }

  /// A fixed box. A height of 0 lets the text grow downwards, a size of 0 frees it again. Setting the content size
  /// does the same.
  void setTextAreaSize(Size size);
  void setTextHorizontalAlignment(HorizontalAlignment alignment);
  void setTextVerticalAlignment(VerticalAlignment alignment);
  void setMaxLineWidth(float width);
  void setLineSpacing(float spacing);
  /// Whether lines break inside a fixed box, or end with "…".
  void setWrap(bool wrap);
  /// As wide as its letters up to this width; what is longer ends with "…". For a text beside something else.
  ///
  ///   name_ = addText(row, name, 36, {140, 50, anchor::left})->setOneLine(400);
  Text* setOneLine(float maxWidth);
  /// Has a line that ends with "…" run through its place, so that all of it can be read. What is highlighted does so to
  /// the texts in it.
  void setRunning(bool running);
  void enableShadow(Color color, Point offset) { shadow_ = Shadow{color, offset}; }

  const TextStyle& getStyle() const { return style_; }
  /// What the letters alone need.
  Size getTextSize() const { return layout_.textSize; }
  const TextLayout& getLayout() const { return layout_; }

  void setContentSize(Size size) override { setTextAreaSize(size); }
  using Node::setContentSize;
  void setContentAdaptation(bool adapt) override { setTextAreaSize(adapt ? Size{} : getContentSize()); }
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 protected:
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  /// Changes a part of the style; measures again only when it differs.
  template <class T>
  void change(T& part, const T& value) {
    if (part == value) return;
    part = value;
    layOut();
  }
  void layOut();
  void drawRunning(Canvas& canvas, const Transform& world, Color color) const;

  struct Shadow {
    Color color;
    Point offset;
  };
  std::string text_;
  TextStyle style_;
  TextLayout layout_;
  Color textColor_;
  std::optional<Shadow> shadow_;
  bool running_ = false;
  std::optional<TextLayout> whole_;  // of the line that runs
  double runningSince_ = 0;
};

}  // namespace engine
