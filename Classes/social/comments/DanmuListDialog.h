#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// The bullet comments of a video, in a panel that slides in from the right. Further pages are appended to the list.
class DanmuListDialog : public Dialog {
 public:
  using Rows = std::shared_ptr<std::vector<ptc::userinfo>>;

  /// The service counts the videos of each type by themselves.
  DanmuListDialog(Rows rows, int video, std::string type)
      : rows_(std::move(rows)), video_(video), type_(std::move(type)) {}
  bool init() override;
  void slideIn();

 private:
  void addRow(const ptc::userinfo& comment);
  void clicked(const ptc::userinfo& comment);
  void GetDanMuList(int page);

  const Rows rows_;
  const int video_;
  const std::string type_;
  ListView* list_ = nullptr;
  std::optional<int> nextPage_;  // none while one is on its way, and after the last
};
