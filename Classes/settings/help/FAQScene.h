#pragma once

#include "core/screen/RowPagesScene.h"
#include "protocol/AllProtocols.h"

/// Questions that are often asked, by their category.
class FAQScene : public RowPagesScene {
 public:
  /// The parameters may name a question whose answer opens at once.
  explicit FAQScene(const std::string& parameters = "");
  bool init() override;
  void onEnter() override;

 private:
  void loadFAQList(const ptc::faqlist::response& reply);
  void showFAQContent(int id);

  std::vector<ptc::faqlist::response::questioncategory> categories_;
  std::optional<int> wanted_;
};
