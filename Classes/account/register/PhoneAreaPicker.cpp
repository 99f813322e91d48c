#include "account/register/PhoneAreaPicker.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/controls/TextInput.h"

static constexpr float width = 879;

PhoneAreaPicker::PhoneAreaPicker(Node* host, RegisterConfigButton* button, TextInput* input, Email email)
    : host_(host), button_(button), input_(input), email_(email) {
  button_->addClickEventListener([this](Widget*) { openList(); });
  if (email_ == EMAIL_OR_ID) chooseEmail();
  GetRegisterConfig();
}

void PhoneAreaPicker::GetRegisterConfig() {
  ptc::GetRegisterInfo request;
  const auto take = [this](int, const std::string&, const ptc::GetRegisterInfo::response* reply) {
    if (!reply) return;  // works without areas, too
    if (reply->get_ret() == 0)
      fill(reply->get_country_code());
    else
      PopToast(reply->get_msg());
  };
  PerformHttpRequestInDialogWaiting({Global::WEB_M_USER, "get_country_code"}, request, take, FAILURE_SILENT, host_);
}

void PhoneAreaPicker::fill(const ptc::GetRegisterInfo::response::RegisterInfo& info) {
  LOG(INFO) << info.to_json();
  const bool emailFirst = info.get_is_email() == 1;

  list_ = make<PopListDialog>(host_, Size{width, 424});
  list_->setPopListBk(
      addNineSlice(nullptr, "pop_list_bk.png", {0, 0, anchor::bottomLeft, {width, 424}}, Rect{108, 38, 42, 52}));
  auto* rows = add(nullptr, ListView::create(), {0, 0, anchor::bottomLeft, {width, 398}});
  rows->setBounceEnabled(true);
  list_->setListView(rows);
  list_->setOnShowListener([this](Dialog* list) {
    button_->setHighlighted(false);
    // Hangs from the button.
    list->getContentNode()->setAnchorPoint(anchor::topLeft);
    list->getContentNode()->setPosition(button_->getPosition());
    return true;
  });
  list_->setOnDismissListener([this](Dialog*) {
    button_->setHighlighted(true);
    return true;
  });

  if (email_ == EMAIL_OR_ID || (email_ == EMAIL_IF_OFFERED && emailFirst)) {
    chooseEmail();
    addEmailRow(rows);
    addSeparator(rows);
  }
  constexpr int standard = 2;
  for (const Area& area : info.get_country_code()) {
    if (area.get_status() == standard && (email_ == NO_EMAIL || !emailFirst)) chooseArea(area);
    addRow(rows, area, [this, area] {
      input_->setInputType(TextField::InputType::number);
      chooseArea(area);
    });
  }
}

void PhoneAreaPicker::openList() {
  if (list_) list_->show();
}

void PhoneAreaPicker::addRow(ListView* rows, const Area& area, std::function<void()> onClick) {
  RegionInfoListItem* row = add(nullptr, RegionInfoListItem::create(), {0, 0, anchor::bottomLeft});
  row->setData(area);
  row->addClickEventListener([this, onClick = std::move(onClick)](Widget*) {
    onClick();
    list_->dismiss();
  });
  rows->pushBackItem(row);
}

void PhoneAreaPicker::addEmailRow(ListView* rows) {
  Area email;
  email.set_country_name(tr(email_ == EMAIL_OR_ID ? "mail_or_id_lab" : "mail_lab"));
  addRow(rows, email, [this] { chooseEmail(); });
}

void PhoneAreaPicker::addSeparator(ListView* rows) {
  Layout* separator = addLayout(nullptr, {0, 0, anchor::bottomLeft, {width, 60}});
  const Text* text =
      addText(separator, tr("register_phone_config_line"), 30, {width / 2, 40, anchor::center}, colors::grey);
  const Size line{(width - text->getContentSize().width - 64) / 2, 2};
  add(separator, SolidBox::create(colors::grey, line), {2, 40, anchor::left});
  add(separator, SolidBox::create(colors::grey, line), {width - 2, 40, anchor::right});
  rows->pushBackItem(separator);
}

void PhoneAreaPicker::chooseEmail() {
  const bool orId = email_ == EMAIL_OR_ID;
  area_ = Area();
  input_->setInputType(TextField::InputType::email);
  input_->setPlaceHolder(tr(orId ? "register_inputmail_or_id_hint" : "register_inputmail_hint"));
  button_->setData("register_email_icon.png", tr(orId ? "mail_or_id_lab" : "mail_lab"), true);
}

void PhoneAreaPicker::chooseArea(const Area& area) {
  area_ = area;
  input_->setPlaceHolder(tr("register_inputphone_hint"));
  button_->setData(area.get_country_pic(), area.get_country_code(), false);
}
