#pragma once

#include <string>

#include "base/Geometry.h"
#include "event/Controller.h"
#include "scene/Node.h"

namespace engine {

class Widget;

/// Uses a program as a person would, from a test or a script: time passes only in steps, and input goes the way that a
/// device's goes. Works with a renderer and without one.
class Driver {
 public:
  enum class Renderer { none, offscreen };

  /// A fresh engine with a stopped clock, and resources found from this source tree. Ends the engine with itself.
  explicit Driver(Renderer renderer = Renderer::none);
  ~Driver();

  /// Frames of 1/60 s until this much time has passed; at least one.
  void run(double seconds = 0);
  /// Frames until the condition holds, while threads do their work in real time; false after `seconds` of it.
  bool runUntil(const std::function<bool()>& condition, double seconds = 10);

  void touchDown(Point point, int finger = 0);
  void touchMove(Point point, int finger = 0);
  void touchUp(int finger = 0);
  void tap(Point point);
  void tap(Node* node);  ///< its centre
  void drag(Point from, Point to, double seconds = 0.2);
  void wheel(Point point, float turns);
  void key(int key);
  void keyDown(int key);
  void keyUp(int key);
  void type(const std::string& text);
  /// Of a pad that is connected with the first use.
  void pad(int key);
  void padDown(int key);
  void padUp(int key);
  void padAxis(int key, float value);

  /// In the whole tree, overlays and dialogs included: the top-most that is visible. Null when there is none.
  Node* findByName(const std::string& name) const;
  /// A text, or the button or field that shows it.
  Widget* findByText(const std::string& text) const;
  template <class T>
  T* find() const {
    return dynamic_cast<T*>(findIf([](Node* node) { return dynamic_cast<T*>(node) != nullptr; }));
  }
  Node* findIf(const std::function<bool(Node*)>& condition) const;

  /// What the window shows, as a PNG; false without a renderer.
  bool picture(const std::string& path);

 private:
  Point fingers_[10];
  Point starts_[10];
};

}  // namespace engine
