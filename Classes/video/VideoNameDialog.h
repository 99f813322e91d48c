#pragma once

#include "ui/Build.h"
#include "ui/dialog/Dialog.h"

class TextInput;

/// In UTF-16 units, as the service counts the length of names and comments.
size_t unitsOf(const std::string& text);

/// Asks for a video's name. It stays open until whoever gets the name closes it.
class VideoNameDialog : public Dialog {
 public:
  using OnName = std::function<void(const std::string& name)>;
  using Dialog::Dialog;

 protected:
  struct Texts {
    std::string title, label = "", tips;
    float tipsY = 354;
    std::string name;
  };
  void build(const Texts& texts);
  /// `x` is its left edge.
  Button* addAction(const std::string& title, float x, OnClick onClick);
  /// The name loses its blanks unless they are kept; one that is empty or too long is refused.
  Button* addSubmit(const std::string& title, float x, OnName onName, bool keepsBlanks = false);

 private:
  static constexpr size_t longestName = 18;

  TextInput* input_ = nullptr;
};
