#pragma once

#include "social/FormDialog.h"

/// The name that the user gives a player for themselves.
class RemarkDialog : public FormDialog {
 public:
  static RemarkDialog* create(const std::string& nickname, int account) {
    return make<RemarkDialog>(nickname, account);
  }
  RemarkDialog(std::string nickname, int account) : nickname_(std::move(nickname)), account_(account) {}
  bool init() override;

 private:
  void save(const std::string& remark);

  const std::string nickname_;
  const int account_;
};
