#pragma once

#include "catalog/home/HomepageTabItem.h"

/// A picture that opens something, unless it is locked.
class HomepageImageViewTabItem : public HomepageTabItem {
 public:
  HomepageImageViewTabItem(const Item& item, bool isReflection);

 protected:
  void onInit() override;
  virtual void onClick();

 private:
  void loadPicture();
  void updateNewFlag();
  bool isLocked() const { return item.get_lock_limit() > 0; }

  /// Under which the database keeps that the user opened it. Empty: it is never marked as new.
  std::string newFlagKey;
};
