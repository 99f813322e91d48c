/*
 * Puts a button beside an account field that tells whether a phone number of some area or an
 * e-mail address is meant. The areas come from the server: fill() turns the reply into a drop-down
 * list and may preselect an entry. The choice lives in area_, where an id above 0 means a phone,
 * and choiceOf() passes it to the account check. Until a reply has come list_ is null, and both
 * the button and isReadyFor() ask again.
 */
#include "account/register/PhoneAreaPicker.h"

#include "core/Utils.h"
#include "core/text/NorvaLanguage.h"
#include "ui/controls/TextInput.h"

static constexpr float width = 879;

PhoneAreaPicker::PhoneAreaPicker(Node* host, RegisterConfigButton* button, TextInput* input, Email email)
    : host_(host), button_(button), input_(input), email_(email) {
  // Gives the button and the field a state at once, since the request below may fail silently.
  if (email_ == EMAIL_OR_ID) chooseEmail();
  // Until there is a list, which then opens.
  button_->addClickEventListener([this](Widget*) { GetRegisterConfig(FAILURE_RETRY, true); });
  // An account is known by its number or address, too; elsewhere no phone number is accepted without its area.
  GetRegisterConfig(email_ == EMAIL_OR_ID ? FAILURE_SILENT : FAILURE_RETRY, false);
}

void PhoneAreaPicker::GetRegisterConfig(HttpFailureBehavior behavior, bool opens) {
  // A press on the button passes opens, so its list appears as soon as it is filled; the requests
  // from the constructor and isReadyFor() leave it closed.
  const auto take = [this, opens](const ptc::GetRegisterInfo::response& reply) {
    fill(reply.get_country_code());
    if (opens) list_->show();
  };
  PerformHttpRequestInDialogWaiting(ptc::GetRegisterInfo(), serverRequest::sortOut<ptc::GetRegisterInfo>(take),
                                    behavior, host_);
}

bool PhoneAreaPicker::isReadyFor(const std::string& account) {
  const std::string number = withoutSpaces(account);
  // Only a bare number has to wait for the list: "12 345" becomes "12345" and is held back, while
  // an entry with a letter or an @ passes, and so does an empty one.
  if (list_ || number.empty() || !hasOnlyDigits(number)) return true;
  GetRegisterConfig(FAILURE_RETRY, false);
  return false;
}

void PhoneAreaPicker::fill(const ptc::GetRegisterInfo::response::RegisterInfo& info) {
  LOG(INFO) << info.to_json();
  const bool emailFirst = info.get_is_email() == 1;

  const Point corner = button_->getPosition();
  list_ = make<DropDownList>(host_, button_, Place{corner.x, corner.y, anchor::topLeft, {width, 424}});

  if (email_ == NEW_PHONE) {
    button_->setData("register_email_icon.png", tr("mail_or_id_lab"), true);
    addSeparator();
  } else if (email_ == EMAIL_OR_ID || (email_ == EMAIL_IF_OFFERED && emailFirst)) {
    chooseEmail();
    addEmailRow();
    addSeparator();
  }
  constexpr int standard = 2;
  // An account that the login page has filled in is whole.
  const bool choosesStandard = (email_ == NO_EMAIL || email_ == NEW_PHONE || !emailFirst) &&
                               (email_ != EMAIL_OR_ID || input_->getText().empty());
  for (const Area& area : info.get_country_code()) {
    if (area.get_status() == standard && choosesStandard) chooseArea(area);
    // The area is copied, as the click comes long after the reply is gone. The input type changes
    // here and not in chooseArea(), so a preselected area leaves the field's type as it was.
    addRow(area, [this, area] {
      input_->setInputType(TextField::InputType::number);
      chooseArea(area);
    });
  }
}

void PhoneAreaPicker::addRow(const Area& area, std::function<void()> onClick) {
  RegionInfoListItem* row = add(nullptr, RegionInfoListItem::create(), {0, 0, anchor::bottomLeft});
  row->setData(area);
  list_->addChoice(row, std::move(onClick));
}

void PhoneAreaPicker::addEmailRow() {
  // Having no id, this area makes RegionInfoListItem show the e-mail icon and no code.
  Area email;
  email.set_country_name(tr(email_ == EMAIL_OR_ID ? "mail_or_id_lab" : "mail_lab"));
  addRow(email, [this] { chooseEmail(); });
}

void PhoneAreaPicker::addSeparator() {
  Layout* separator = addLayout(nullptr, {0, 0, anchor::bottomLeft, {width, 60}});
  const Text* text =
      addText(separator, tr("register_phone_config_line"), 30, {width / 2, 40, anchor::center}, colors::grey);
  // Leaves 2 at the outer edge and 30 beside the text on both sides. With a text 201 wide each
  // line is (879 - 201 - 64) / 2 = 307: the left one ends at 309 and the text begins at 339.
  const Size line{(width - text->getContentSize().width - 64) / 2, 2};
  add(separator, SolidBox::create(colors::grey, line), {2, 40, anchor::left});
  add(separator, SolidBox::create(colors::grey, line), {width - 2, 40, anchor::right});
  list_->addHeading(separator);
}

void PhoneAreaPicker::chooseEmail() {
  const bool orId = email_ == EMAIL_OR_ID;
  // Drops an area chosen before, or choiceOf() would still report a phone.
  area_ = Area();
  input_->setInputType(TextField::InputType::email);
  input_->setPlaceHolder(tr(orId ? "register_inputmail_or_id_hint" : "register_inputmail_hint"));
  button_->setData("register_email_icon.png", tr(orId ? "mail_or_id_lab" : "mail_lab"), true);
}

void PhoneAreaPicker::chooseArea(const Area& area) {
  area_ = area;
  if (email_ != NEW_PHONE) input_->setPlaceHolder(tr("register_inputphone_hint"));
  button_->setData(area.get_country_pic(), area.get_country_code(), false);
}

std::unique_ptr<PhoneAreaPicker> addAreaPicker(Node* host, TextInput* input, PhoneAreaPicker::Email email) {
  if (!IsTibrexo() && !IsEnglishClient()) return nullptr;
  // The lower edge is read before the field is moved, so that field and button stand at the same
  // height. The button, 380 wide, ends at 900, which leaves 30 before the field at 930.
  const float y = input->getBoundingBox().y;
  add(nullptr, input, {930, y, anchor::bottomLeft, {471, 75}})->setTextArea({});
  auto* button = add(host, RegisterConfigButton::create(), {520, y, anchor::bottomLeft});
  return std::make_unique<PhoneAreaPicker>(host, button, input, email);
}

std::optional<AreaChoice> choiceOf(const PhoneAreaPicker* picker) {
  if (!picker) return {};
  return AreaChoice{picker->area().get_id() > 0, picker->area().get_country_code()};
}
