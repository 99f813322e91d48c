#pragma once

#include <functional>
#include <string>

#include "scene/Node.h"

namespace engine {

/// Plays the keyframes of a scene file on its nodes.
class Timeline : public Ref {
 public:
  struct Data;
  explicit Timeline(std::shared_ptr<const Data> data) : data_(std::move(data)) {}
  ~Timeline() override;
  bool init() { return true; }

  /// From one frame to another (both included), once or for ever.
  void play(int startFrame, int endFrame, bool loop);
  void playAll(bool loop);
  void stop();
  bool isPlaying() const { return playing_; }
  int getCurrentFrame() const;
  void setLastFrameCallback(std::function<void()> callback) { onLastFrame_ = std::move(callback); }

 private:
  friend struct SceneFile;
  void attach(Node* root);
  void advance(float seconds);
  void apply();

  std::shared_ptr<const Data> data_;
  Node* root_ = nullptr;
  std::vector<Node*> nodes_;  // in the order of the data's tracks
  float time_ = 0;
  int start_ = 0;
  int end_ = 0;
  bool loop_ = false;
  bool playing_ = false;
  std::function<void()> onLastFrame_;
};

/// A node tree with its timeline, as scene files describe it: JSON of the client's own form. The node holds the
/// timeline, which runs while the node is on stage.
struct SceneFile {
  Node* node = nullptr;
  Timeline* timeline = nullptr;

  /// Both null, and one log line, for a file that can't be read.
  static SceneFile load(const std::string& path);
};

}  // namespace engine
