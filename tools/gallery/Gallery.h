#pragma once

#include "Page.h"

/// Shows the pages one by one, for mouse, keyboard and gamepad.
class Gallery : public NorvaVirtualScene {
 public:
  static Gallery* create() { return make<Gallery>(); }
  ~Gallery() override;
  bool init() override;
  void show(int index);
  void update(float seconds) override;

 private:
  void turn(int pages);
  void listen();
  void onKey(int key);
  void onPadKey(int key);

  Text* title_ = nullptr;
  Layout* page_ = nullptr;
  ImageView* focusFrame_ = nullptr;
  int index_ = 0;
};
