#pragma once

#include "account/AccountRules.h"
#include "account/register/RegionInfoListItem.h"
#include "account/register/RegisterConfigButton.h"
#include "account/widgets/DropDownList.h"
#include "ui/ServerRequest.h"

class TextInput;

/// Lets the user say, beside an account field, from which area the phone number is, or that it is an e-mail address.
/// A member of the page that shows both.
class PhoneAreaPicker {
 public:
  using Area = RegionInfoListItem::Area;
  enum Email {
    NO_EMAIL,
    EMAIL_IF_OFFERED,
    EMAIL_OR_ID,  ///< for who has an account already
    NEW_PHONE,    ///< no address either, and the field keeps its own hint
  };

  /// Asks the service for the areas.
  PhoneAreaPicker(Node* host, RegisterConfigButton* button, TextInput* input, Email email);

  /// Without a code when none is chosen.
  const Area& area() const { return area_; }
  /// False while the areas are missing, without which a phone number says too little: it asks for them again.
  bool isReadyFor(const std::string& account);
  /// What the field holds is no phone number, or has its area already.
  void chooseEmail();

 private:
  void GetRegisterConfig(HttpFailureBehavior behavior, bool opens);
  void fill(const ptc::GetRegisterInfo::response::RegisterInfo& info);
  void addEmailRow();
  void addSeparator();
  void addRow(const Area& area, std::function<void()> onClick);
  void chooseArea(const Area& area);

  Node* const host_;
  RegisterConfigButton* const button_;
  TextInput* const input_;
  const Email email_;
  Area area_;
  RefPtr<DropDownList> list_;  // kept while it is closed
};

/// In the editions for users abroad: makes the field shorter and puts the picker's button before it. Null in the
/// others.
std::unique_ptr<PhoneAreaPicker> addAreaPicker(Node* host, TextInput* input, PhoneAreaPicker::Email email);
/// Nothing without a picker.
std::optional<AreaChoice> choiceOf(const PhoneAreaPicker* picker);
