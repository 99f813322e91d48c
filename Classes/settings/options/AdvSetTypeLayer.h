#pragma once

#include "ui/list/AdvSetEntity.h"

/// Some settings under a title.
class AdvSetTypeLayer : public Layout {
 public:
  static AdvSetTypeLayer* create(const std::string& title, const std::vector<AdvSetEntity>& rows) {
    return make<AdvSetTypeLayer>(title, rows);
  }
  AdvSetTypeLayer(std::string title, std::vector<AdvSetEntity> rows)
      : title_(std::move(title)), rows_(std::move(rows)) {}
  bool init() override;

  CHorizRollLayer* getRow(size_t index) const { return rollers_.at(index); }
  /// The same rows with other choices, which came from elsewhere.
  void follow(std::vector<AdvSetEntity> rows);
  /// Turns each row to where a reset puts it.
  void reloadDisplay();

 private:
  const std::string title_;
  std::vector<AdvSetEntity> rows_;
  std::vector<CHorizRollLayer*> rollers_;
};
