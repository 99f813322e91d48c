#pragma once

#include <map>

#include "core/Base.h"
#include "saves/SaveRules.h"

class AnyImageView;

/// The market's right side: one serial with its price, and what can be done with it.
class SerialDetails : public Layout {
 public:
  explicit SerialDetails(std::function<void(SerialAction)> onAction) : onAction_(std::move(onAction)) {}
  bool init() override;

  void show(const Serial& serial);
  void focusFirstButton();

 private:
  void showPrice(const Serial& serial);
  void showContent(const std::string& markup);
  void fitContent(Node* content);
  bool scrollContent(float distance);

  const std::function<void(SerialAction)> onAction_;
  AnyImageView* picture_ = nullptr;
  Text* name_ = nullptr;
  Text* summary_ = nullptr;
  Layout* price_ = nullptr;
  ScrollView* content_ = nullptr;
  std::map<SerialAction, Button*> buttons_;
  Button* firstButton_ = nullptr;
};
