/*
 * Lets the user tick a reason that the service lists or type their own, and posts it with the
 * evidence. The list and the text field take turns, and which of them is visible is the only
 * record of the mode: both buttons go by it. Both ways end in submit, whose answer goes through
 * takeAnswer, which decides whether the dialog closes.
 */
#include "social/reports/ReportUserDialog.h"

#include <json/json.h>

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/entries/Input.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/UserProfile.h"
#include "net/http/HttpPost.h"
#include "protocol/Json.h"
#include "protocol/WebProtocol6.h"
#include "social/reports/ReasonList.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

namespace {

class ReportUserItemLayout : public ReasonRow {
 public:
  explicit ReportUserItemLayout(const std::string& reason) : ReasonRow(reason) {}
  const std::string& getContentStr() const { return text_; }
};

/// Tells the user what has come of the report. False when it must be sent again.
bool takeAnswer(int code, const std::string& body) {
  if (code == 0)
    LOG(INFO) << "report message post:" << body;
  else
    LOG(WARNING) << "report message goes wrong ec:" << code << " respose:" << body;
  Json::Value reply;
  // A reply that arrived but is no JSON object becomes a failure. The lines below look up keys
  // only while the code is 0, so only in an object.
  if (code == 0 && !(ptc::parseJson(body, reply) && reply.isObject())) code = ptc::REPLY_UNREADABLE;
  // A missing or non-integer ret counts as 0: {} closes the dialog, {"ret":5} leaves it open.
  const int ret = code == 0 && reply["ret"].isInt() ? reply["ret"].asInt() : 0;
  const std::string words = code == 0 && reply["return_mes"].isString() ? reply["return_mes"].asString() : "";
  // The service's own words go first, for success and refusal alike.
  const std::string text = words.empty() ? failureText({code, ret, ""}) : words;
  PopToast(text);
  return code == 0 && ret == 0;
}

}  // namespace

bool ReportUserDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1149, 786}, tr("report_user_lab"));
  Text* heading = addText(panel, tr("report_user_dialog_title1"), 36, {574.5, 619, anchor::top});
  auto* list = ReasonList<ReportUserItemLayout>::addTo(panel);
  TextInput* typed = addInput(panel, tr("report_user_custom_hint"), {574.5, 245, anchor::bottom, {797, 264}},
                              {.maxLength = 100, .multiline = true});
  typed->setVisible(false);

  // The first press turns the dialog to typing and this button into the cancel button; the next
  // one closes the dialog.
  addButton(panel, plainButton, tr("report_other_lab"), {201, 63, anchor::bottomLeft}, [=, this](Widget* button) {
    if (typed->isVisible()) return dismiss();
    static_cast<Button*>(button)->setTitleText(tr("common_cancel"));
    heading->setString(tr("report_user_dialog_title2"));
    list->setVisible(false);
    typed->setVisible(true);
    FocusManager::ChangeFocus(typed);
  });
  addButton(panel, plainButton, tr("common_submit"), {655.5, 63, anchor::bottomLeft}, [=, this] {
    NorvaAnalytics(177);
    if (list->isVisible())
      return submit(list->getChosen() ? list->getChosen()->getContentStr() : "", "gamevideo_report_tips");
    std::string reason = typed->getText();
    // A reason of nothing but spaces becomes empty here, so that submit shows the tip instead of
    // sending it.
    std::erase(reason, ' ');
    submit(reason, "report_custom_empty_tips");
  });

  // Once the dialog shows, so that the waiting lies above it.
  scheduleOnce("ask", 0, [this, list](float) {
    const auto show = [list](const ptc::GetReportUserTitleList::response& reply) {
      list->addReasons(reply.get_return_code());
    };
    askServer(this, ptc::GetReportUserTitleList(), show, FAILURE_RETRY);
  });
  return true;
}

void ReportUserDialog::submit(const std::string& reason, const char* missingKey) {
  if (screens::refusesPress()) return;
  if (isBlank(reason)) return PopToast(tr(missingKey));
  // The texts are encoded so that an & or = within them can't split the form into other fields.
  const std::string form =
      sf("logintoken=%s&deviceid=%s&other_id=%d&message=%s&type_message=%s", UrlEncode2(UserProfile::getLoginToken()),
         UrlEncode2(UserProfile::getDeviceID()), account_, UrlEncode2(evidence_), UrlEncode2(reason));
  // The answer may come after the dialog has gone. The waiting therefore ends first, and
  // takeAnswer stands to the left of *alive, so the user gets the toast in either case; only
  // dismiss needs the dialog.
  const auto take = [this, alive = aliveFlag(),
                     finish = serverRequest::wait(this, Director::getInstance().getRunningScene())](
                        int code, const std::string& body) {
    finish();
    if (takeAnswer(code, body) && *alive) dismiss();
  };
  HttpPost::create(UserProfile::getWebURL() + "/api.php?m=Friend&a=set_report_message", form, take,
                   ptc::REQUEST_TIMEOUT)
      ->async();
}
