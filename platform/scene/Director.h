#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "base/Geometry.h"
#include "base/Ref.h"
#include "graphics/GraphicsDevice.h"
#include "graphics/Image.h"

class NorvaVirtualScene;

namespace engine {

class Canvas;
class Node;
class Text;

/// The main loop's frame, the one root scene and the stack of screens. Main thread only.
///
/// The root is made by the first runWithScene and never replaced. It holds the screen on show inside a layout named
/// "NORVA_DIRECTOR_SCENE_CONTAINER"; overlays and dialogs without a parent lie above it.
class Director {
 public:
  static Director& getInstance();
  static constexpr Size designSize{1920, 1080};

  // --- Scene stack. Changes show in the next frame, onExit of the old before onEnter of the new.

  void runWithScene(NorvaVirtualScene* scene);
  void pushScene(NorvaVirtualScene* scene);
  void replaceScene(NorvaVirtualScene* scene);
  /// Removing the last one ends the application.
  void popScene();
  /// Also one that is covered.
  void removeScene(NorvaVirtualScene* scene);
  /// The screen on show, or null.
  NorvaVirtualScene* getRunningVirtualScene() const;
  /// The place from the bottom of the first screen of exactly this type, or -1.
  int GetSameTypeSceneFromStack(const NorvaVirtualScene* scene) const;
  const std::vector<RefPtr<NorvaVirtualScene>>& getSceneStack() const { return stack_; }
  /// The root: parent of overlays and of dialogs without one, and where look-ups and the focus search start.
  /// Null before the first runWithScene.
  Node* getRunningScene() const;

  // --- Frames

  /// One frame of this length: posted functions, input, timers and actions, drawing, release pool. None while the loop
  /// is stopped.
  void step(double seconds);
  /// What the host asks for input in its place of the frame.
  void setInputSource(std::function<void()> poll) { pollInput_ = std::move(poll); }
  /// Null: nothing is drawn, and everything else goes on as ever.
  void setGraphicsDevice(GraphicsDevice* device);
  Canvas& canvas() { return *canvas_; }

  void setFrameInterval(double seconds) { frameInterval_ = seconds; }
  double getFrameInterval() const { return frameInterval_; }
  /// Stopped, engine time stands still and posted functions wait.
  void stopLoop() { stopped_ = true; }
  void startLoop() { stopped_ = false; }
  bool isLoopStopped() const { return stopped_; }
  /// Ends the application after this frame: all screens and the root leave the stage, what is posted is dropped.
  void end() { ending_ = true; }
  bool isEnding() const { return ending_; }
  /// What end() asks for; the host calls it after the last frame.
  void shutDown();

  // --- Look

  void setClearColor(Color color) { clearColor_ = color; }
  /// Frame time, batches and quads in the lower left corner.
  void setDisplayStats(bool display) { displayStats_ = display; }
  bool isDisplayStats() const { return displayStats_; }
  /// Kept for who asks; a desktop has no such display.
  void setVRMode(bool on) { vrOn_ = on; }
  bool getVROn() const { return vrOn_; }

  /// Draws the node alone into a picture as large as the design area, with its lower left corner at (0, 0), and gives
  /// it by the next frame; blank without a renderer.
  void capture(Node* node, std::function<void(RefPtr<Image>)> done);
  /// What the window shows now; null without a renderer.
  RefPtr<Image> screenshot();

 private:
  Director();
  ~Director() = delete;  // services ask it for its state until the process ends
  void DelayChangeVirtualScene(NorvaVirtualScene* scene);
  /// It lives at least until the frame ends.
  RefPtr<NorvaVirtualScene> takeFromStack(size_t index);
  void draw();
  void drawTo(GraphicsDevice::TargetId target, Color background, Node* node, const Transform& place, uint32_t flags);
  void writeStats(double drawingSeconds);

  RefPtr<Node> container_;
  std::vector<RefPtr<NorvaVirtualScene>> stack_;
  std::function<void()> pollInput_;
  std::unique_ptr<Canvas> canvas_;
  RefPtr<Text> stats_;
  double statsTime_ = 0;  // when the overlay was written
  int statsFrames_ = 0;
  double frameInterval_ = 1.0 / 60;
  bool stopped_ = false;
  bool ending_ = false;
  bool displayStats_ = false;
  bool vrOn_ = false;
  Color clearColor_ = Color::black;
};

}  // namespace engine
