#pragma once

#include "account/register/RegionInfoListItem.h"
#include "account/register/RegisterConfigButton.h"
#include "ui/dialog/PopListDialog.h"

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
  };

  /// Asks the service for the areas.
  PhoneAreaPicker(Node* host, RegisterConfigButton* button, TextInput* input, Email email);

  /// Without a code when none is chosen.
  const Area& area() const { return area_; }

 private:
  void GetRegisterConfig();
  void fill(const ptc::GetRegisterInfo::response::RegisterInfo& info);
  void addEmailRow(ListView* rows);
  void addSeparator(ListView* rows);
  void addRow(ListView* rows, const Area& area, std::function<void()> onClick);
  void chooseEmail();
  void chooseArea(const Area& area);
  void openList();

  Node* const host_;
  RegisterConfigButton* const button_;
  TextInput* const input_;
  const Email email_;
  Area area_;
  RefPtr<PopListDialog> list_;  // kept while it is closed
};
