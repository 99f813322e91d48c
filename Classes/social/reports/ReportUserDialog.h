#pragma once

#include "ui/dialog/Dialog.h"

/// Reports a player for one of the service's reasons, or for one that the user types.
class ReportUserDialog : public Dialog {
 public:
  /// The evidence goes with the report.
  static ReportUserDialog* create(int account, const std::string& evidence) {
    return make<ReportUserDialog>(account, evidence);
  }
  ReportUserDialog(int account, std::string evidence) : account_(account), evidence_(std::move(evidence)) {}
  bool init() override;

 private:
  void submit(const std::string& reason, const char* missingKey);

  const int account_;
  const std::string evidence_;
};
