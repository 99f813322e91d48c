/*
 * Runs the frame and keeps the stack of screens. Pushing, replacing and popping change stack_ at
 * once, but the screen inside container_ is exchanged by a posted function that step() runs later,
 * so the stack's top and the screen on show may differ for a while. step() advances time, runs
 * posted functions, polls input, serves the stage, draws and at last empties the release pool.
 * Drawing for the window, for captures and for screenshots goes through drawTo(). end() only sets
 * a flag; shutDown() does the clearing.
 */
#include "scene/Director.h"

#include <glog/logging.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <typeinfo>

#include "base/MainThread.h"
#include "base/Workers.h"
#include "event/EventDispatcher.h"
#include "graphics/Canvas.h"
#include "graphics/PictureLoading.h"
#include "scene/Frames.h"
#include "scene/Node.h"
#include "scene/Stage.h"
#include "scene/VirtualScene.h"
#include "widget/Text.h"

namespace engine {

namespace {
uint64_t frames = 0;
double lastFrameSeconds = 0;
bool isStepping = false;

void giveMemoryBack() {
  TextureCache::getInstance().removeUnused();
#if defined(__GLIBC__) && !defined(NORVA_OTHER_ALLOCATOR)
  runAside([] { malloc_trim(0); });  // by itself the allocator keeps the gaps between its blocks
#endif
}
}  // namespace

uint64_t framesDrawn() {
  return frames;
}
// A frame counts only once it is drawn. During the fourth step `frames` is 3, and the third
// picture came too late for the present input, so the answer is 2.
uint64_t framesSeen() {
  return isStepping && frames > 0 ? frames - 1 : frames;
}
int64_t inputDelayMs() {
  return isStepping ? static_cast<int64_t>(lastFrameSeconds * 1000) : 0;
}

Director& Director::getInstance() {
  static auto* instance = new Director;
  return *instance;
}

Director::Director() : canvas_(std::make_unique<Canvas>(nullptr)) {}

// --- Scene stack

Node* Director::getRunningScene() const {
  return Stage::getInstance().root();
}

NorvaVirtualScene* Director::getRunningVirtualScene() const {
  if (!container_ || container_->getChildren().empty()) return nullptr;
  return static_cast<NorvaVirtualScene*>(container_->getChildren().front().get());
}

// The first screen goes on stage directly, without a posted change, and the tree is complete
// before the stage gets its root. With a root already there, the call is a push.
void Director::runWithScene(NorvaVirtualScene* scene) {
  if (!scene) return;
  if (getRunningScene()) return pushScene(scene);
  stack_.emplace_back(scene);
  container_ = Layout::create();
  container_->setContentSize(designSize);
  container_->setName("NORVA_DIRECTOR_SCENE_CONTAINER");
  container_->addChild(scene);
  const RefPtr<Node> root = Node::create();
  root->setContentSize(designSize);
  root->addChild(container_.get());
  Stage::getInstance().setRoot(root);
}

int Director::GetSameTypeSceneFromStack(const NorvaVirtualScene* scene) const {
  for (size_t i = 0; i < stack_.size(); ++i) {
    const NorvaVirtualScene& stacked = *stack_[i];
    // typeid compares the dynamic types, so a screen of a derived class doesn't count as the same.
    if (typeid(stacked) == typeid(*scene)) return static_cast<int>(i);
  }
  return -1;
}

void Director::pushScene(NorvaVirtualScene* scene) {
  if (!scene) return;
  const int same = GetSameTypeSceneFromStack(scene);
  switch (scene->stackMode) {
    case NorvaVirtualScene::always:
      stack_.emplace_back(scene);
      break;
    case NorvaVirtualScene::reuse:
      if (same < 0)
        stack_.emplace_back(scene);
      else
        std::rotate(stack_.begin() + same, stack_.begin() + same + 1, stack_.end());
      break;
    case NorvaVirtualScene::replace:
      if (same >= 0) takeFromStack(same);
      stack_.emplace_back(scene);
      break;
    default:
      return;
  }
  DelayChangeVirtualScene(stack_.back().get());
}

void Director::replaceScene(NorvaVirtualScene* scene) {
  if (!scene || scene == getRunningVirtualScene()) return;
  if (!getRunningScene()) return runWithScene(scene);
  const RefPtr<NorvaVirtualScene> next = scene;
  const int same = GetSameTypeSceneFromStack(scene);
  const int top = static_cast<int>(stack_.size()) - 1;
  switch (scene->stackMode) {
    case NorvaVirtualScene::always:
      if (top >= 0) takeFromStack(top);
      stack_.push_back(next);
      break;
    case NorvaVirtualScene::reuse:
      // The top is of this type already; it stays, and the call below puts it on stage anew.
      if (same == top && top >= 0) break;
      if (top >= 0) takeFromStack(top);
      // A match lies below the top here, so taking the top first leaves its index valid.
      stack_.push_back(same < 0 ? next : takeFromStack(same));
      break;
    case NorvaVirtualScene::replace:
      if (same >= 0) takeFromStack(same);
      if (!stack_.empty()) takeFromStack(stack_.size() - 1);
      stack_.push_back(next);
      break;
    default:
      return;
  }
  DelayChangeVirtualScene(stack_.back().get());
}

// When the last screen leaves the stack, no change is posted: it stays in the container until
// shutDown().
void Director::popScene() {
  if (!stack_.empty()) takeFromStack(stack_.size() - 1);
  if (stack_.empty())
    end();
  else
    DelayChangeVirtualScene(stack_.back().get());
}

void Director::removeScene(NorvaVirtualScene* scene) {
  if (!stack_.empty() && stack_.back() == scene) return popScene();
  // Runs downwards, so that erasing an entry doesn't shift those still to be looked at. The
  // container needs no change, as a covered screen isn't in it.
  for (size_t i = stack_.size(); i-- > 0;)
    if (stack_[i] == scene) takeFromStack(i);
}

RefPtr<NorvaVirtualScene> Director::takeFromStack(size_t index) {
  const RefPtr<NorvaVirtualScene> scene = stack_[index];
  stack_.erase(stack_.begin() + static_cast<ptrdiff_t>(index));
  // This extra reference belongs to the release pool, so the screen outlives both the stack's hold
  // and the returned one until the pool is emptied.
  scene->retain();
  scene->autorelease();  // the screen may be the caller
  return scene;
}

void Director::DelayChangeVirtualScene(NorvaVirtualScene* scene) {
  const auto endPresses = [this] { EventDispatcher::getInstance().endPresses(container_.get()); };
  if (container_) endPresses();  // another player may let go of the same button in this very frame
  // The captured RefPtr keeps the new screen alive until the function runs, even if it has left
  // the stack by then.
  postToMainThread([this, endPresses, scene = RefPtr(scene)] {
    if (!container_) return;
    endPresses();  // while those who heard them are still on stage
    if (const RefPtr<NorvaVirtualScene> old = getRunningVirtualScene()) {
      // Asked when the function runs and not when it was posted, so pushes and pops made in
      // between count.
      const bool covered = std::find(stack_.begin(), stack_.end(), old) != stack_.end();
      old->stopAllActionsInTree();
      container_->removeChild(old.get(), !covered);
      // Later: the screen ends with this frame.
      if (!covered) postToMainThread(giveMemoryBack);
    }
    container_->addChild(scene.get());
  });
}

// --- Frames

void Director::step(double seconds) {
  if (stopped_) return;
  // Set before anything can ask: input handlers reach framesSeen() and inputDelayMs() during this
  // step, and both answer differently outside one.
  isStepping = true;
  lastFrameSeconds = seconds;
  Stage& stage = Stage::getInstance();
  stage.advance(seconds);
  // Posted screen changes come before the input, so what is pressed in this frame meets the new
  // screen.
  runPosted();
  if (pollInput_) pollInput_();
  stage.serve();
  draw();
  ++frames;
  isStepping = false;
  emptyReleasePool();
}

void Director::shutDown() {
  // Dropped first, so that no waiting screen change can run on a stage that is being cleared.
  discardPosted(true);
  // The root goes last: what leaves or is destroyed may still ask for it.
  if (Node* root = getRunningScene()) root->removeAllChildren();
  container_.reset();
  stack_.clear();
  stats_.reset();
  // Screens taken from the stack may have their last reference in the pool; they go while the root
  // is still set.
  emptyReleasePool();
  Stage::getInstance().setRoot(nullptr);
  // With the flags back and no root left, the next runWithScene() can begin afresh.
  ending_ = false;
  stopped_ = false;
}

// --- Look

void Director::setGraphicsDevice(GraphicsDevice* device) {
  canvas_ = std::make_unique<Canvas>(device);
}

void Director::draw() {
  const auto start = std::chrono::steady_clock::now();
  GraphicsDevice* device = canvas_->device();
  const pictureLoading::WindowFrame frame;
  drawTo(0, clearColor_, getRunningScene(), {}, 0);
  if (device) device->present();
  // Measured after present(), so the time includes it; the new text is seen from the next frame
  // on.
  if (displayStats_) writeStats(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
}

void Director::drawTo(GraphicsDevice::TargetId target, Color background, Node* node, const Transform& place,
                      uint32_t flags) {
  if (GraphicsDevice* device = canvas_->device()) device->beginTarget(target, background);
  canvas_->begin(designSize);
  // The tree is visited without a device too; only beginning a target depends on one.
  if (node) node->visit(*canvas_, place, flags);
  if (target == 0 && displayStats_ && stats_) stats_->visit(*canvas_, {}, 0);
  canvas_->end();
}

void Director::writeStats(double drawingSeconds) {
  const double now = Stage::getInstance().time();
  ++statsFrames_;
  // The text is renewed every half second at most: 30 frames in 0.5 seconds show as 60.0. The
  // first call gets through because there is no overlay yet, and the check in the division below
  // covers a clock still at 0.
  if (stats_ && now < statsTime_ + 0.5) return;
  if (!stats_) {
    stats_ = Text::create("", 24);
    stats_->setAnchorPoint(0, 0);
  }
  const Canvas::Statistics& drawn = canvas_->statistics();
  char text[100];
  std::snprintf(text, sizeof text, "%.1f frames/s  %.2f ms  %d batches  %d quads",
                now > statsTime_ ? statsFrames_ / (now - statsTime_) : 0, drawingSeconds * 1000, drawn.batches,
                drawn.quads);
  stats_->setString(text);
  statsTime_ = now;
  statsFrames_ = 0;
}

void Director::capture(Node* node, std::function<void(RefPtr<Image>)> done) {
  // Drawn at once: what the caller puts on the stage next is no part of the picture.
  RefPtr<Image> image;
  GraphicsDevice* device = canvas_->device();
  const int width = static_cast<int>(designSize.width), height = static_cast<int>(designSize.height);
  if (device && node) {
    const auto target = device->createTarget(width, height);
    const Point corner = node->parentTransform().apply(Point{});
    // Shifts the node's own origin to (0, 0): if it lies at (300, 200) in its parent, everything
    // is drawn moved by (-300, -200). Rotation and scale stay as they are.
    drawTo(target, {0, 0, 0, 0}, node, {1, 0, 0, 1, -corner.x, -corner.y}, Node::captureFlag);
    image = device->readTarget(target);
    device->destroyTarget(target);
  }
  // The vector is filled with zeros, so without a device or a node the picture is fully
  // transparent.
  if (!image) image = Image::fromPixels(std::vector<uint8_t>(size_t{4} * width * height), width, height);
  // Posted even when the picture is ready, so `done` never runs inside this call.
  postToMainThread([image, done = std::move(done)] { done(image); });
}

RefPtr<Image> Director::screenshot() {
  GraphicsDevice* device = canvas_->device();
  if (!device) return nullptr;
  // Target 0 is the window's, so the statistics overlay is in the picture if it is on.
  drawTo(0, clearColor_, getRunningScene(), {}, Node::captureFlag);  // what was presented can't be read any more
  return device->readTarget(0);
}

}  // namespace engine
