/*
 * Builds one gallery page with four panels about clipping: layouts that cut off their children, a
 * stencil shape and its inverse, a stencil whose scale is animated, and a clipping node inside
 * another. The three shape panels start from one helper, which returns its clipping node so that
 * the caller can invert it, animate its stencil or put further nodes in it.
 */
#include "Page.h"

namespace {

ImageView* photo(Node* parent, const Place& place) {
  return addPicture(parent, "samples/photo.png", place);
}

/// A clipping node with a photo under a disc.
ClippingNode* hole(Layout* panel, Point at) {
  Sprite* stencil = Sprite::create("sample_disc.png");
  stencil->setScale(2.4f);
  ClippingNode* node = add(panel, ClippingNode::create(stencil), {at.x, at.y});
  photo(node, {0, 0, anchor::center, {480, 270}});
  return node;
}

const Page page("clipping", "裁切", [](Layout* page) {
  Layout* boxes = panel(page, "布局裁切子节点；嵌套时取交集", {40, 520, 900, 460});
  Layout* outer = addLayout(boxes, {40, 40, anchor::bottomLeft, {400, 350}});
  outer->setBackgroundColor({60, 68, 86, 255});
  outer->setClippingEnabled(true);
  // Starts 100 units left of the outer box's edge, so that clipping has something to cut.
  photo(outer, {-100, 60, anchor::bottomLeft});
  // Spans x 250 to 550 in a parent 400 wide, so the right half is cut by the outer box.
  Layout* inner = addLayout(outer, {250, 20, anchor::bottomLeft, {300, 140}});
  inner->setBackgroundColor(colors::green);
  inner->setClippingEnabled(true);
  addText(inner, "内层被外层裁切", 40, {20, 70, anchor::left});
  Layout* open = addLayout(boxes, {560, 140, anchor::bottomLeft, {160, 160}});
  open->setBackgroundColor({60, 68, 86, 255});
  addPicture(open, "sample_star.png", {160, 160})->setScale(1.5f);
  addText(boxes, "不裁切", 24, {640, 80, anchor::center}, colors::grey);

  Layout* shapes = panel(page, "按形状裁切", {980, 520, 900, 460});
  hole(shapes, {230, 220});
  hole(shapes, {650, 220})->setInverted(true);

  Layout* moving = panel(page, "形状随动作缩放", {40, 40, 900, 460});
  using namespace action;
  // The action runs on the stencil, not on the clipping node, so the hole changes while the photo
  // keeps its size.
  hole(moving, {450, 210})->getStencil()->runAction(repeatForever(sequence({scaleTo(1.5f, 4), scaleTo(1.5f, 1)})));

  Layout* nested = panel(page, "形状在形状中", {980, 40, 900, 460});
  ClippingNode* whole = hole(nested, {450, 210});
  Sprite* star = Sprite::create("sample_star.png");
  star->setScale(2);
  ClippingNode* second = add(whole, ClippingNode::create(star), {60, 0});
  // The offset is half of 300, which centres the box on the node's origin.
  add(second, SolidBox::create(colors::green, {300, 300}), {-150, -150});
});

}  // namespace
