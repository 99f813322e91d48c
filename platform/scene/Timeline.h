#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "scene/Node.h"

namespace engine {

/// Plays the keyframes of a scene file on its nodes.
class Timeline : public Ref {
 public:
  /// From one frame to another (both included), once or for ever.
  void play(int startFrame, int endFrame, bool loop);
  void playAll(bool loop) { play(0, lastFrame_, loop); }
  /// The nodes stay as they are.
  void stop() { playing_ = false; }
  bool isPlaying() const { return playing_; }
  /// Each time the end frame is reached, in a loop, too.
  void setLastFrameCallback(std::function<void()> callback) { onLastFrame_ = std::move(callback); }

 private:
  friend struct SceneFile;
  friend class SceneReader;
  friend class SceneRoot;

  enum class Property { position, scale, rotation, opacity, visible };
  struct Key {
    float frame;
    Point value;
  };
  /// How one property of a node changes.
  struct Track {
    RefPtr<Node> node;
    Property property;
    std::vector<Key> keys;
  };

  void advance(float seconds);
  void apply() const;

  std::vector<Track> tracks_;
  float framesPerSecond_ = 60;
  int lastFrame_ = 0;
  float frame_ = 0;
  int start_ = 0;
  int end_ = 0;
  bool loop_ = false;
  bool playing_ = false;
  std::function<void()> onLastFrame_;
};

/// A node tree with its timeline. The node holds the timeline, which runs while the node is on stage.
///
/// A scene file is JSON:
///
///     {"size": [64, 24], "framesPerSecond": 60, "frames": 43,
///      "nodes": [{"box": [12, 12], "color": "#ffffff", "position": [6, 12], "children": [...],
///                 "keys": {"opacity": [[0, 60], [20, 255], [43, 60]]}}]}
///
/// A node shows a "picture" (its name; with "size" in place of the picture's own), a "text" (with "fontSize") or a
/// "box" (its size), or only holds "children". It may have "position", "anchor", "scale", "rotation" (degrees
/// clockwise), "opacity", "visible" and "color" (#rrggbb). "keys" gives values of position, scale, rotation, opacity
/// and visible at frames; between two keys they change evenly, visible at once. "frames" is the last frame.
struct SceneFile {
  Node* node = nullptr;
  Timeline* timeline = nullptr;

  /// Both null, and one log line, for a file that can't be read.
  static SceneFile load(const std::string& path);
};

}  // namespace engine
