/*
 * Nodes that paint pictures onto a canvas: a whole one, its left part, children cut out by a
 * stencil, or text put together from a row of glyphs. init() sets anchor and content size, and
 * draw() stretches the picture to the size the node has by then. ProgressSprite and ClippingNode
 * hold another node that is not among their children, so they must pass drawing, and for the
 * stencil entering and leaving, on to it by hand.
 */
#include "scene/Sprite.h"

namespace engine {

// --- Sprite

Sprite* Sprite::create(const std::string& name, PictureSource source) {
  return create(findPicture(name, source));
}

Sprite* Sprite::create(SpriteFrame* frame) {
  return make<Sprite>(frame);
}

bool Sprite::init() {
  setAnchorPoint(0.5f, 0.5f);
  setContentSize(picture_.naturalSize());
  return true;
}

void Sprite::setSpriteFrame(SpriteFrame* frame) {
  // Compared before the frame changes, as naturalSize() answers for the new one afterwards. A 40
  // by 40 sprite of a 40 by 40 picture grows to 64 by 64 with such a frame; one set to 50 by 50
  // stays so.
  const bool natural = getContentSize() == picture_.naturalSize();
  picture_.frame = frame;
  if (natural) setContentSize(picture_.naturalSize());
}

void Sprite::draw(Canvas& canvas, const Transform& world, uint32_t) {
  picture_.draw(canvas, world, getContentSize(), getDisplayedColor());
}

// --- ProgressSprite

ProgressSprite* ProgressSprite::create(Sprite* sprite) {
  return make<ProgressSprite>(sprite);
}

bool ProgressSprite::init() {
  setAnchorPoint(0.5f, 0.5f);
  if (sprite_) setContentSize(sprite_->getContentSize());
  // Without a sprite init() fails, because draw() uses sprite_ unchecked.
  return sprite_ != nullptr;
}

void ProgressSprite::setPercentage(float percent) {
  percent_ = std::clamp(percent, 0.f, 100.f);
}

void ProgressSprite::draw(Canvas& canvas, const Transform& world, uint32_t) {
  const Size size = getContentSize();
  // The picture is drawn at full size and cut, not squeezed: at 25 percent of a width of 200 the
  // clip is 50 wide.
  canvas.pushClip(world.apply(Rect(0, 0, size.width * percent_ / 100, size.height)));
  sprite_->picture().draw(canvas, world, size, sprite_->getDisplayedColor() * getDisplayedColor());
  canvas.popClip();
}

// --- ClippingNode

ClippingNode* ClippingNode::create(Node* stencil) {
  return make<ClippingNode>(stencil);
}

ClippingNode::ClippingNode(Node* stencil) : stencil_(stencil) {
  if (stencil_) setOwner(stencil, this);
}

ClippingNode::~ClippingNode() {
  // Others may hold the stencil longer than this node lives, so it must not keep pointing here as
  // its owner.
  if (stencil_) setOwner(stencil_.get(), nullptr);
}

void ClippingNode::onEnter() {
  Node::onEnter();
  if (stencil_) stencil_->onEnter();  // its actions run, too
}

void ClippingNode::onExit() {
  Node::onExit();
  if (stencil_) stencil_->onExit();
}

void ClippingNode::visitChildren(Canvas& canvas, const Transform& world, uint32_t flags) {
  if (!stencil_) return Node::visitChildren(canvas, world, flags);
  // A clipping node that fades keeps its shape.
  const float inherited = stencil_->getDisplayedColor().a / std::max<float>(stencil_->getOpacity(), 1);
  // Dividing by the stencil's own opacity leaves the fading that comes from above, and the
  // threshold sinks by the same factor. The lower bound of 1 avoids dividing by zero.
  canvas.beginStencil(threshold_ * inherited);
  stencil_->visit(canvas, world, flags);
  // What is drawn before this call forms the mask, what follows until endStencil() is masked by
  // it.
  canvas.useStencil(inverted_);
  Node::visitChildren(canvas, world, flags);
  canvas.endStencil();
}

// --- GlyphLabel

GlyphLabel* GlyphLabel::create(const std::string& text, const std::string& picture, int glyphWidth, int glyphHeight,
                               char first) {
  const Size glyphSize{static_cast<float>(glyphWidth), static_cast<float>(glyphHeight)};
  auto* label = make<GlyphLabel>(findPicture(picture), glyphSize, first);
  if (label) label->setString(text);
  return label;
}

bool GlyphLabel::init() {
  setAnchorPoint(0.5f, 0.5f);
  return glyphSize_.width > 0 && glyphSize_.height > 0;
}

void GlyphLabel::setString(const std::string& text) {
  text_ = text;
  // Counts bytes, one cell for each: "12:34" with glyphs 10 wide becomes 50 wide.
  setContentSize(glyphSize_.width * static_cast<float>(text.size()), glyphSize_.height);
}

void GlyphLabel::draw(Canvas& canvas, const Transform& world, uint32_t) {
  if (!glyphs_) return;
  const Rect& row = glyphs_->getBox();
  const Size texture = glyphs_->getTexture()->size();
  const Color color = getDisplayedColor();
  for (size_t i = 0; i < text_.size(); ++i) {
    // With first '0' and glyphs 10 wide, '3' begins at 30. In a row of 100, '9' just fits (90 +
    // 10), while ':' would end at 110 and is skipped; its cell stays, since places on the label
    // come from i.
    const float left = static_cast<float>(text_[i] - first_) * glyphSize_.width;
    if (left < 0 || left + glyphSize_.width > row.width) continue;  // a character without a glyph stays blank
    const Rect uv((row.x + left) / texture.width, row.y / texture.height, glyphSize_.width / texture.width,
                  std::min(glyphSize_.height, row.height) / texture.height);
    canvas.quad(world, Rect({glyphSize_.width * static_cast<float>(i), 0}, glyphSize_), glyphs_->getTexture(), uv,
                color);
  }
}

}  // namespace engine
