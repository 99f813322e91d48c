#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/picture/AnyImageView.h"

/// The frame of a privilege that has the focus. Hidden at first.
ImageView* addPrivilegeFrame(Node* parent, Size size);

/// A tile of a privilege, where and as large as the service wants it. A click runs its numbered action.
class VipPremissionBanelItem : public AnyImageView {
 public:
  static VipPremissionBanelItem* create(const ptc::VipPermissionBanel& tile);
  explicit VipPremissionBanelItem(ptc::VipPermissionBanel tile) : AnyImageView(false), tile_(std::move(tile)) {}
  bool init() override;

  void SetReddotVisible(bool visible) { dot_->setVisible(visible); }
  bool GetReddotValid() const { return dot_->isVisible(); }

  void onPressStateChangedToNormal() override { showFrame(false); }
  void onPressStateChangedToPressed() override { showFrame(true); }

 protected:
  /// Puts the content in. The mark stands in for it until it is hidden.
  virtual void onInit(Node* mark) = 0;

  const ptc::VipPermissionBanel tile_;

 private:
  void showFrame(bool show);

  ImageView* frame_ = nullptr;
  ImageView* dot_ = nullptr;
};

/// A column of such tiles.
class VipPremissionModule : public Layout {
 public:
  /// `entry` (may be null) lies left of its tiles for the focus.
  VipPremissionModule(ptc::VipPermissionItem module, Widget* entry) : module_(std::move(module)), entry_(entry) {}
  bool init() override;

  /// Null without tiles.
  Widget* getFirstTile() const { return first_; }
  void setLeftFocus() const;
  void setRightFocus() const;

 private:
  const ptc::VipPermissionItem module_;
  Widget* const entry_;
  Widget *first_ = nullptr, *leftEdge_ = nullptr, *rightEdge_ = nullptr;
};
