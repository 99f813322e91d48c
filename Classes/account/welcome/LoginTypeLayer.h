#pragma once

#include "account/welcome/WelcomLayer.h"

class NorvaButton;

/// The guide pages of a version's first run. The last one has the buttons that lead on.
class LoginTypeLayer : public WelcomLayer {
 public:
  static LoginTypeLayer* create(LayerSwitcher* pages) { return make<LoginTypeLayer>(pages); }
  using WelcomLayer::WelcomLayer;
  bool init() override;
  void onExit() override;

  void PageLeft();
  void PageRight();

 private:
  void addPages();
  void addButtons(Widget* lastPage);
  void pageViewEvent();
  void listenToKeys();
  void keyPressed(bool left);
  void keyReleased(bool left, bool right);
  bool isLastPage() const;

  PageView* guide_ = nullptr;
  NorvaButton* login_ = nullptr;
  const Widget* focusWhenPressed_ = nullptr;  // only compared
};
