/*
 * Walks node trees, measures nodes in world space and turns them into pictures. FindChild() rests
 * on the downward walk of FindAllNodeWithNode(), while ContainChild() climbs the parents instead.
 * Node2Image() hands the captured picture to cut() before the caller gets it.
 */
#include "core/NodeTools.h"

#include <cstring>

void FindAllNodeWithNode(Node* node, const std::function<void(Node*)>& function, bool recursive) {
  if (!node) return;
  // The copy holds a reference to each child, so the loop stays valid when the function removes or
  // adds nodes.
  const std::vector<RefPtr<Node>> children = node->getChildren();
  for (const RefPtr<Node>& child : children) {
    function(child.get());
    if (recursive) FindAllNodeWithNode(child.get(), function, true);
  }
}

Node* FindChild(Node* node, const std::string& name) {
  Node* found = nullptr;
  FindAllNodeWithNode(
      node,
      [&](Node* child) {
        // A later match overwrites an earlier one, so the walk always runs to its end.
        if (child->getName() == name) found = child;
      },
      true);
  return found;
}

bool ContainChild(const Node* node, const Node* target) {
  while (target && node) {
    // Climbs before it compares, which is why a node doesn't contain itself; a null on either side
    // gives false.
    target = target->getParent();
    if (target == node) return true;
  }
  return false;
}

NodeRange GetNodeRange(const Node* node) {
  const auto [left, bottom] = GetLowLeftFromNode(node);
  const Size size = node->getBoundingBox().size();
  return {left, bottom, left + size.width, bottom + size.height, left + size.width / 2, bottom + size.height / 2};
}

Point GetLowLeftFromNode(const Node* node) {
  const Point anchor = node->getAnchorPointInPoints();
  // Steps back from the anchor to the corner: an anchor of (20, 10) that lies at (120, 60) in the
  // world gives (100, 50).
  return node->convertToWorldSpace(anchor) - anchor;
}

void NodeToGray(Node* node) {
  // A null or a node of neither class fails both casts and nothing happens.
  if (auto* view = dynamic_cast<ImageView*>(node)) view->picture().effect = Effect::gray;
  if (auto* sprite = dynamic_cast<Sprite*>(node)) sprite->picture().effect = Effect::gray;
}

/// The lower left part of a picture.
static RefPtr<Image> cut(const Image& image, Size size, bool flip) {
  const int width = std::clamp(static_cast<int>(size.width), 1, image.width());
  const int height = std::clamp(static_cast<int>(size.height), 1, image.height());
  const size_t rowBytes = size_t{4} * width;
  std::vector<uint8_t> pixels(rowBytes * height);
  for (int row = 0; row < height; ++row) {
    // The lower part is in the last rows: for 4 rows out of 10 this reads 6, 7, 8, 9, and with
    // flip 9, 8, 7, 6.
    const int from = flip ? image.height() - 1 - row : image.height() - height + row;
    std::memcpy(&pixels[rowBytes * row], &image.pixels()[size_t{4} * image.width() * from], rowBytes);
  }
  return Image::fromPixels(std::move(pixels), width, height, image.format());
}

void Node2Image(Node* node, bool flip, std::function<void(RefPtr<Image>)> done) {
  const Size size = node->getBoundingBox().size();
  // Captures by value, because the callback can run after this function has returned; the size is
  // the one at the time of the call.
  Director::getInstance().capture(node, [=, done = std::move(done)](const RefPtr<Image>& image) {
    if (done) done(cut(*image, size, flip));
  });
}

std::string GetUserTitleImage(const std::string& still, const std::string& animated) {
  return animated.empty() ? still : animated;
}
