#pragma once

#include "ui/Build.h"

/// A web page that keys and the d-pad turn up and down, and with it the left stick, which presses that. It shows only
/// while it is on stage: on a device it is a view of the system, above all else.
class PagedWebView : public WebView {
 public:
  bool init() override;
  void onEnter() override;
  void onExit() override;

  virtual void onPageUp() { pageUp(); }
  virtual void onPageDown() { pageDown(); }

 private:
  void keyPressed(int key);
};
