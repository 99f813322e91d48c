/*
 * Sets up a given box for a phone number or an email address and turns what was typed into the
 * account name the service gets.
 */
#include "account/security/change/NewAccountField.h"

#include "account/AccountRules.h"
#include "account/register/PhoneAreaPicker.h"
#include "core/text/NorvaLanguage.h"
#include "ui/controls/TextInput.h"

NewAccountField::NewAccountField(Node* form, TextInput* box, Change change, const Texts& texts)
    : box_(box), change_(change), missing_(texts.missing) {
  box->setPlaceHolder(tr(texts.hint));
  box->setInputType(change == Change::phone ? TextField::InputType::number : TextField::InputType::email);
  // Stays null for an email address, so later uses test it.
  if (change == Change::phone) areas_ = addAreaPicker(form, box, PhoneAreaPicker::NEW_PHONE);
}

// Defined here because the unique_ptr's destructor needs the complete PhoneAreaPicker, which the
// header only declares.
NewAccountField::~NewAccountField() = default;

std::optional<std::string> NewAccountField::read(bool spacesAllowed) const {
  // With spacesAllowed, "12 34" is checked as "1234"; without it the space takes part in the
  // checks.
  const std::string text = spacesAllowed ? withoutSpaces(box_->getText()) : box_->getText();
  const char* fault = nullptr;
  if (text.empty())
    fault = missing_;
  else if (change_ == Change::phone && !hasOnlyDigits(text))
    fault = "changebinding_changebindinginputphonelayout_inputcorrectphone";
  else if (change_ == Change::email && text.find('@') == std::string::npos)
    fault = "changebinding_changebindinginputemaillayout_inputcorrectemail";
  // The picker is asked only about text in which no fault was found.
  if (refuse(fault) || (areas_ && !areas_->isReadyFor(text))) return {};
  return withAreaCode(areas_ ? areas_->area().get_country_code() : "", withoutSpaces(text));
}
