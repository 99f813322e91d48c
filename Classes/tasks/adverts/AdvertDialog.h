#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// An advert over the home page. A compulsory one counts three seconds down before it can be closed.
class AdvertDialog : public Dialog {
 public:
  explicit AdvertDialog(const ptc::HomePageAd& advert)
      : advert_(advert), countdown_(advert.has_is_compulsion() && advert.get_is_compulsion() != 0 ? 3 : 0) {}
  bool init() override;

 private:
  void UpdateTime();
  void follow();
  void StatisticsClick() const;

  const ptc::HomePageAd advert_;
  int countdown_;
  Button* close_ = nullptr;
  ImageView* clock_ = nullptr;
  Text* seconds_ = nullptr;
};
