#pragma once

#include "protocol/WebProtocol2.h"
#include "ui/Build.h"

class HomepageTabItem;

/// A group of tiles on a page of the home page. What stands on its lower edge is reflected there.
class HomepageTabModule : public Layout {
 public:
  using Record = ptc::homepage_content::response::content::tabpage::module;

  static HomepageTabModule* create(const Record& module) { return make<HomepageTabModule>(module); }
  /// The record is read by init() only.
  explicit HomepageTabModule(const Record& module) : module_(&module) {}
  bool init() override;
  void onEnter() override;

  // Give the focus to the tile where it comes in.
  void setLeftFocus();
  void setRightFocus();

 private:
  void addItem(HomepageTabItem* item);
  void addReflection(HomepageTabItem* item, HomepageTabItem* reflection);

  const Record* module_;
  HomepageTabItem* left_ = nullptr;
  HomepageTabItem* right_ = nullptr;
  std::vector<HomepageTabItem*> reflections_;
};
