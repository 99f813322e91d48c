#pragma once

#include "ui/Build.h"

/// A web page that keys, the d-pad and the left stick turn up and down. It shows only while it is on stage: on a device
/// it is a view of the system, above all else.
class PagedWebView : public WebView {
 public:
  bool init() override;
  void onEnter() override;
  void onExit() override;

  virtual void onPageUp() { pageUp(); }
  virtual void onPageDown() { pageDown(); }

 private:
  void keyPressed(int key);
  void stickMoved(float value);

  float stick_ = 0;
};
