#pragma once

#include "protocol/WebProtocol1.h"
#include "video/VideoNameDialog.h"

// Around the user's selection, the few videos that he has published.

/// Gets the dialog, to close it once the service has taken the name.
using OnVideoName = std::function<void(const std::string& name, Dialog* dialog)>;

/// The name under which a recording is published.
class GameVideoToSelectionDialog : public VideoNameDialog {
 public:
  GameVideoToSelectionDialog(Node* parent, std::string name, OnVideoName onName)
      : VideoNameDialog(parent), name_(std::move(name)), onName_(std::move(onName)) {}
  bool init() override;

 private:
  const std::string name_;
  const OnVideoName onName_;
};

/// Renames a published video, or deletes or downloads it.
class ModifyVideoNameDialog : public VideoNameDialog {
 public:
  ModifyVideoNameDialog(Node* parent, const ptc::MyShortGameVideo& video, OnVideoName onName,
                        std::function<void()> onDelete)
      : VideoNameDialog(parent), video_(video), onName_(std::move(onName)), onDelete_(std::move(onDelete)) {}
  bool init() override;

 private:
  const ptc::MyShortGameVideo video_;
  const OnVideoName onName_;
  const std::function<void()> onDelete_;
};

/// Sells one more place.
class BuyVideoSelectPostionDialog : public Dialog {
 public:
  BuyVideoSelectPostionDialog(Node* parent, ptc::chargepoint_entity price, std::function<void()> onBought)
      : Dialog(parent), price_(std::move(price)), onBought_(std::move(onBought)) {}
  bool init() override;

 private:
  const ptc::chargepoint_entity price_;
  const std::function<void()> onBought_;
};
