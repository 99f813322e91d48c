#pragma once

#include "account/widgets/DropDownList.h"
#include "protocol/WebProtocol1.h"

class CheckBoxItem;
class TextInput;
class TitledRow;

/// One way to reach the user outside of the client, and whether their profile shows it.
class ModifyUserContactDialog : public Dialog {
 public:
  using Dialog::Dialog;
  bool init() override;

 private:
  void addKinds();
  void select(const ptc::ContactEntity& contact);
  void setUserinfo();

  ptc::ContactEntity selected_;
  TitledRow* kind_ = nullptr;
  TextInput* input_ = nullptr;
  CheckBoxItem* hidden_ = nullptr;
  RefPtr<DropDownList> kinds_;
};
