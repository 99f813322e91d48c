/*
 * Lets the user write a bullet comment or take a preset one, and sends it with the time at which
 * it will fly. The dialog opens with a random suggestion in the input. Sending checks the text,
 * asks the service, and only its answer hands the text to onSent_ and closes the dialog.
 */
#include "video/player/SendDanmuDialog.h"

#include "Android/Toast.h"
#include "core/entries/Input.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "protocol/WebProtocol6.h"
#include "ui/ServerRequest.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "video/VideoNameDialog.h"

int DanmuPlace::showTime() const {
  // A battle's comment starts at least 5 seconds before the end: written at 58 of 60 it gets 55.
  // Battles of 5 seconds or less keep the second as it is.
  constexpr int flight = 5;
  if (type == SVT_SHORT) return NorvaRandom(1, 15);
  return type == SVT_FIGHT && duration > flight ? std::min(second, duration - flight) : second;
}

bool SendDanmuDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1154, 792}, tr("short_video_sendcomment_lab"), 690);
  input_ = addInput(panel, tr("gamevideo_senddanmu_hint"), {58, 443, anchor::bottomLeft, {770, 75}});
  input_->setPlaceHolderColor(colors::grey);
  addButton(panel, {"danmudialog_chang_danmu_btn_normal.png", "danmudialog_chang_danmu_btn_select.png", ""}, "",
            {825, 416, anchor::bottomLeft}, [this] { suggestAnother(); });
  addButton(panel, plainButton, tr("common_cancel"), {253, 191, anchor::bottomLeft}, [this] { dismiss(); });
  FocusManager::ChangeFocus(addButton(panel, plainButton, tr("common_submit"), {607, 191, anchor::bottomLeft},
                                      [this] { SendDanMu(input_->getText()); }));
  suggestAnother();
  return true;
}

void SendDanmuDialog::suggestAnother() {
  const int count = static_cast<int>(presets_.size());
  if (count == 0) return;
  // A step of 1 to count - 1 never lands on the same text: with 5 presets, index 3 and step 4 lead
  // to 7 % 5 = 2. A single preset would leave no such step, so it takes the first branch.
  presetIndex_ =
      presetIndex_ < 0 || count == 1 ? NorvaRandom(0, count - 1) : (presetIndex_ + NorvaRandom(1, count - 1)) % count;
  input_->setText(presets_[presetIndex_]);
}

void SendDanmuDialog::SendDanMu(const std::string& text) {
  constexpr size_t longest = 30;
  if (screens::refusesPress()) return;
  if (isBlank(text)) return PopToast(tr("gamevideo_danmu_empty_tips"));
  if (unitsOf(text) > longest) return PopToast(tr("gamevideo_danmu_long_tips"));
  ptc::SendDanmu request;
  request.set_video_id(place_.video);
  request.set_type(typeText(place_.type));
  // The added space goes to the service only; onSent_ gets the text as typed.
  request.set_msg(UrlEncode(text + " "));
  request.set_show_time(place_.showTime());
  const auto sent = [this, text](const ptc::SendDanmu::response&) {
    onSent_(text);
    PopToast(tr("gamevdieo_danmu_send_success"));
    dismiss();
  };
  askServer(this, request, sent);
}
