#pragma once

#include "ui/dialog/Dialog.h"
#include "ui/picture/AnyImageView.h"

/// Shows a link as a QR code, for the user's phone.
class TvShareVideoQrDialog : public Dialog {
 public:
  /// With a picture's address that picture stands in place of the code.
  static TvShareVideoQrDialog* create(Node* parent, const std::string& text, const std::string& title = "",
                                      const std::string& pictureUrl = "") {
    return make<TvShareVideoQrDialog>(parent, text, title, pictureUrl);
  }
  TvShareVideoQrDialog(Node* parent, std::string text, std::string title = "", std::string pictureUrl = "")
      : Dialog(parent), text_(std::move(text)), title_(std::move(title)), pictureUrl_(std::move(pictureUrl)) {}
  bool init() override;
  void onEnter() override;

  void SetTopTips(const std::string& text);
  /// A click on the code opens the link here from then on.
  void SetBottomTips(const std::string& text);
  void SetInviteCode(const std::string& code);

 private:
  void makeCode();
  void addBottomText(const std::string& text);

  const std::string text_, title_, pictureUrl_;
  Layout* panel_ = nullptr;
  Text* titleText_ = nullptr;
  AnyImageView* picture_ = nullptr;
  Button* ok_ = nullptr;
};
