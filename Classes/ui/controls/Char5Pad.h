#pragma once

#include <array>
#include <optional>

#include "core/Base.h"
#include "core/Events.h"

/// Five characters around a point, of which the user picks one: by sliding a finger, with direction keys, a d-pad or
/// the left stick. Releasing sends it as a custom event and removes the pad.
/// Meanwhile all keys are the pad's, and the focus below stays where it is.
class Char5Pad : public Layout {
 public:
  static constexpr int keyCount = 5;  // centre, up, down, left, right

  static Char5Pad* create() { return make<Char5Pad>(); }
  bool init() override;

  /// The pictures of a key: as it is, and picked. Each is as large as the cross of all keys and turned to its side.
  struct KeyPictures {
    std::string normal, selected;
  };
  void loadTextures(const std::string& background, const std::string& pointer, const std::string& activePointer,
                    const std::array<KeyPictures, keyCount>& keys, PictureSource source = PictureSource::frame);
  /// One byte each; 0 where there is none.
  void setKeys(const std::array<char, keyCount>& characters);
  /// The event that brings the character.
  void setDpadEventType(const EventOf<char>& event) { event_ = event; }

  /// Picks a key; below 0 none, and then releasing sends the centre's character.
  void resetBright(int index);
  int getSelected() const { return selected_; }
  void dispatchKeyEvent();
  /// A finger that landed on what opened the pad.
  void handleTouch(TouchPhase phase, Point point);

  /// Of the cross, which comes on stage in the middle; the pad itself covers the screen.
  void setPosition(Point position) override;
  using Layout::setPosition;
  void onEnter() override;

 private:
  void listenToKeys();
  void listenToControllers();
  /// -1 is a key that picks nothing.
  void pressed(int index);
  void released(int index);
  void stickMoved(float value, float& last, float other, int low, int high);
  void showPointer(bool active, float angle);

  struct Key {
    ImageView* picture = nullptr;
    Text* label = nullptr;
    char character = 0;
    KeyPictures pictures;
  };
  std::array<Key, keyCount> keys_;
  ImageView* background_ = nullptr;
  Node* cross_ = nullptr;
  ImageView* pointer_ = nullptr;
  std::string pointerPicture_, activePointerPicture_;
  PictureSource source_ = PictureSource::frame;
  std::optional<EventOf<char>> event_;
  int selected_ = 0;
  float stickX_ = 0, stickY_ = 0;
};
