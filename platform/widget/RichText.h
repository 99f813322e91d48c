#pragma once

#include <vector>

#include "graphics/SpriteFrame.h"
#include "graphics/TextLayout.h"
#include "widget/Widget.h"

namespace engine {

/// A row of texts and pictures, each with a look of its own. The size follows the content, or the content wraps in a
/// fixed box.
class RichText : public Widget {
 public:
  struct Element {
    std::string text;
    float fontSize = 20;
    RefPtr<SpriteFrame> picture;  ///< in place of text
    Size pictureSize;             ///< 0: as large as it is
    Color color;
    bool shadow = false;
  };
  static Element text(const std::string& text, float fontSize, Color color = {}, bool shadow = false);
  static Element picture(const std::string& name, Size size = {}, Color color = {});

  static RichText* create() { return make<RichText>(); }
  bool init() override;

  void append(Element element) { insert(getElementCount(), std::move(element)); }
  /// Quicker than one by one: each change lays out the whole text.
  void append(const std::vector<Element>& elements);
  void insert(int index, Element element);
  void replace(int index, Element element);
  void remove(int index);
  void clear();
  int getElementCount() const { return static_cast<int>(elements_.size()); }
  void setLineSpacing(float spacing);
  void setHorizontalAlignment(HorizontalAlignment alignment);

  /// A fixed box in which the content wraps. A height of 0 lets it grow downwards.
  void setContentSize(Size size) override;
  using Node::setContentSize;
  void setContentAdaptation(bool adapt) override { setContentSize(adapt ? Size{} : getContentSize()); }

 protected:
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  /// What stands in one line: texts or parts of them, and pictures.
  struct Line {
    std::vector<Node*> pieces;
    Size size;
  };
  void layOut();
  std::vector<Line> breakIntoLines();

  std::vector<Element> elements_;
  std::vector<RefPtr<Node>> pieces_;
  Size box_;  // 0: free
  float lineSpacing_ = 0;
  HorizontalAlignment alignment_ = HorizontalAlignment::left;
};

}  // namespace engine
