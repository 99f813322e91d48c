/*
 * Builds a flow of texts and pictures out of child nodes. A change of the elements, spacing or
 * alignment ends in layOut(), which throws the old nodes away, has breakIntoLines() make new ones,
 * and places them from the top down. box_ is the size that was asked for, with 0 for a side that
 * is free, while the content size is what the layout arrives at.
 */
#include "widget/RichText.h"

#include "widget/ImageView.h"
#include "widget/Text.h"

namespace engine {

RichText::Element RichText::text(const std::string& text, float fontSize, Color color, bool shadow) {
  return {.text = text, .fontSize = fontSize, .picture = {}, .pictureSize = {}, .color = color, .shadow = shadow};
}

RichText::Element RichText::picture(const std::string& name, Size size, Color color) {
  return {.text = "", .fontSize = 0, .picture = findPicture(name), .pictureSize = size, .color = color};
}

bool RichText::init() {
  setAnchorPoint(0.5f, 0.5f);
  setCascadeOpacityEnabled(true);
  return Widget::init();
}

void RichText::append(const std::vector<Element>& elements) {
  elements_.insert(elements_.end(), elements.begin(), elements.end());
  layOut();
}

void RichText::insert(int index, Element element) {
  elements_.insert(elements_.begin() + std::clamp(index, 0, getElementCount()), std::move(element));
  layOut();
}

void RichText::replace(int index, Element element) {
  // Throws for an index outside the elements, where insert() clamps it and remove() ignores it.
  elements_.at(index) = std::move(element);
  layOut();
}

void RichText::remove(int index) {
  if (index < 0 || index >= getElementCount()) return;
  elements_.erase(elements_.begin() + index);
  layOut();
}

void RichText::clear() {
  elements_.clear();
  layOut();
}

void RichText::setLineSpacing(float spacing) {
  lineSpacing_ = spacing;
  layOut();
}

void RichText::setHorizontalAlignment(HorizontalAlignment alignment) {
  alignment_ = alignment;
  layOut();
}

void RichText::setContentSize(Size size) {
  Widget::setContentAdaptation(size == Size{});
  box_ = size;
  layOut();
}

std::vector<RichText::Line> RichText::breakIntoLines() {
  std::vector<Line> lines(1);
  const auto place = [&](Node* piece) {
    addChild(piece);
    pieces_.emplace_back(piece);
    Line& line = lines.back();
    line.pieces.push_back(piece);
    line.size.width += piece->getContentSize().width;
    line.size.height = std::max(line.size.height, piece->getContentSize().height);
  };
  for (const Element& element : elements_) {
    const float used = lines.back().size.width;
    if (element.picture) {
      auto* view = ImageView::create();
      view->setSpriteFrame(element.picture.get());
      view->setColor(element.color);
      if (element.pictureSize != Size{}) view->setContentSize(element.pictureSize);
      // With 150 of 200 used, a picture 60 wide goes to a new line. On an empty line it stays
      // however wide it is, as a break would only leave a blank line.
      if (box_.width > 0 && used > 0 && used + view->getContentSize().width > box_.width) lines.emplace_back();
      place(view);
      continue;
    }
    const TextLayout layout =
        layoutText(element.text, {.fontSize = element.fontSize, .width = box_.width, .indent = used});
    for (size_t i = 0; i < layout.lines.size(); ++i) {
      // The first line of a text goes on where the last element ended; only later ones open a
      // line. Each starts with the text's line height, which keeps blank lines from collapsing.
      if (i > 0) lines.push_back({{}, {0, layout.lineHeight}});
      if (layout.lines[i].text.empty()) continue;
      auto* text = Text::create(layout.lines[i].text, element.fontSize);
      text->setTextColor(element.color);
      if (element.shadow) text->enableShadow(Color::black, {2, -2});
      place(text);
    }
  }
  return lines;
}

void RichText::layOut() {
  // Takes away only the nodes made here; other children stay.
  for (const auto& piece : std::exchange(pieces_, {})) piece->removeFromParent();
  const std::vector<Line> lines = breakIntoLines();
  Size size{0, lineSpacing_ * static_cast<float>(lines.size() - 1)};
  for (const Line& line : lines) {
    size.width = std::max(size.width, line.size.width);
    size.height += line.size.height;
  }
  if (box_.width > 0) size.width = box_.width;
  if (box_.height > 0) size.height = box_.height;

  float top = size.height;
  for (const Line& line : lines) {
    const float room = size.width - line.size.width;
    float x = alignment_ == HorizontalAlignment::left ? 0 : alignment_ == HorizontalAlignment::right ? room : room / 2;
    for (Node* piece : line.pieces) {
      piece->setAnchorPoint(0, 0.5f);
      piece->setPosition(x, top - line.size.height / 2);
      x += piece->getContentSize().width;
    }
    top -= line.size.height + lineSpacing_;
  }
  // The node's own setter, as the one here would overwrite box_ and call layOut() without end.
  Node::setContentSize(size);
}

void RichText::copyProperties(const Widget& from) {
  Widget::copyProperties(from);
  const auto& other = static_cast<const RichText&>(from);
  elements_ = other.elements_;
  lineSpacing_ = other.lineSpacing_;
  alignment_ = other.alignment_;
  // Last, since it lays out everything copied above. It takes box_, not the content size, so that
  // a free side stays free.
  setContentSize(other.box_);
}

}  // namespace engine
