#pragma once

#include "ui/Build.h"

/// Buttons of which one is shown: its title has a colour of its own, and its page lies beside or below. The focus opens
/// a tab once it has rested there, which it does in a column; a click, or the key to the right before that, opens it at
/// once and leads into its page.
///
/// Bound to the stage by being in it; the buttons may lie anywhere. What they open is the owner's.
class Tabs : public Node {
 public:
  static Tabs* create() { return make<Tabs>(); }
  bool init() override;
  void onExit() override;

  /// Gives its index. Takes over the click. A page, if there is one already, is visible while its tab is shown.
  int addTab(Button* tab, Node* page = nullptr);
  /// For another set of tabs; none is shown then.
  void clear();
  Button* getTab(int index) const;
  int getCount() const { return static_cast<int>(tabs_.size()); }

  /// Called when another tab opens. Entered: by a click; the focus belongs into the page.
  using OnOpen = std::function<void(int index, bool entered)>;
  void setOnOpen(OnOpen onOpen) { onOpen_ = std::move(onOpen); }
  /// A click on the tab that is shown already.
  void setOnEnter(std::function<void()> onEnter) { onEnterPage_ = std::move(onEnter); }

  /// Nothing when it is shown or there is no such tab. Entered, the tab has the focus until the owner moves it on.
  void open(int index, bool entered = false);
  int getShown() const { return shown_; }
  Button* getShownTab() const { return getTab(shown_); }
  bool hasFocus() const;

  void setColors(Color shown, Color others);
  /// How long the focus rests on a tab before it opens. 0: it opens at once.
  void setRest(float seconds) { rest_ = seconds; }

 private:
  int indexOf(const Widget* widget) const;
  void focusMoved(const Widget* gained);
  void clicked(int index);
  void updateLook();

  struct Tab {
    RefPtr<Button> button;
    RefPtr<Node> page;
  };
  std::vector<Tab> tabs_;
  OnOpen onOpen_;
  std::function<void()> onEnterPage_;
  int shown_ = -1;
  float rest_ = 0.8f;
  Color shownColor_ = colors::green;
  Color otherColor_ = colors::darkGrey;
};
