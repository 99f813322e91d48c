#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "base/Geometry.h"
#include "event/Event.h"
#include "scene/Node.h"

namespace engine {

class Widget;

/// Uses a program as a person would, from a test or a script: time passes only in frames, and input goes the way that a
/// device's goes. Works with a renderer and without one.
///
/// What a person does as a whole (a tap, a key, a drag) is followed by the frame that shows its effect; its parts
/// (touchDown, keyUp) are not.
class Driver {
 public:
  enum class Renderer {
    none,
    offscreen,     ///< draws every frame
    picturesOnly,  ///< draws for picture() alone: in software a frame takes many times as long as all else
  };

  /// A fresh engine with a stopped clock, no settings, an empty writable path and the client's resources.
  /// Ends the engine with itself. One at a time.
  explicit Driver(Renderer renderer = Renderer::none);
  ~Driver();
  Driver(const Driver&) = delete;
  Driver& operator=(const Driver&) = delete;

  /// Frames of 1/60 s until this much time has passed; at least one. None once the application ends.
  void run(double seconds = 0);
  /// One frame of this length.
  void frame(double seconds);
  /// Frames until the condition holds, in real time, for what threads do; false after `seconds`. Where frames are slow,
  /// time is, too: threads are as slow, and the program's own limits mustn't run out.
  bool runUntil(const std::function<bool()>& condition, double seconds = 10);

  void touchDown(Point point, int finger = 0);
  void touchMove(Point point, int finger = 0);
  void touchUp(int finger = 0);
  void tap(Point point);
  void tap(Node* node);  ///< its centre
  void drag(Point from, Point to, double seconds = 0.2);
  /// As the window sends them: the left button, 0, is also a finger. 1 is the right one, 2 the middle one.
  void mouseMove(Point point);
  void mouseDown(Point point, int button = 0);
  void mouseUp(Point point, int button = 0);
  void click(Point point, int button = 0);
  void wheel(Point point, float turns);
  void key(int key);
  void keyDown(int key);
  void keyUp(int key);
  /// Into the text field that has the keyboard.
  void type(const std::string& text);
  /// Of a pad that is connected with the first use.
  void pad(int key);
  void padDown(int key);
  void padUp(int key);
  void padAxis(int key, float value);

  /// In the whole tree, overlays and dialogs included: the top-most that is visible. Null when there is none.
  Node* findByName(const std::string& name) const;
  /// The button or field that shows this text, or else the text itself.
  Widget* findByText(const std::string& text) const;
  template <class T>
  T* find() const {
    return dynamic_cast<T*>(findIf([](Node* node) { return dynamic_cast<T*>(node) != nullptr; }));
  }
  Node* findIf(const std::function<bool(Node*)>& condition) const;

  /// What the window shows, as a PNG; false without a renderer.
  bool picture(const std::string& path);

 private:
  const Renderer renderer_;
  std::map<int, Touch> fingers_;
  bool mouseIsFinger_ = false;
  std::set<int> typed_;      // keys that are down and went to a text field
  double clockSeconds_ = 0;  // that the clock has not moved on yet
};

}  // namespace engine
