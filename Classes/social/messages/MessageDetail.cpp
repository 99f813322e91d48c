/*
 * Shows one system message at a time in a fixed panel whose widgets are filled anew by each call
 * of show. The content loses its markup and then appears as a picture, if it is nothing but an
 * address, or else as scrolling text. Both reports go through reportRead: one for opening an
 * unread message, one with the click flag for pressing the action button.
 */
#include "social/messages/MessageDetail.h"

#include <boost/algorithm/string/trim.hpp>

#include "core/Analytics.h"
#include "core/Screens.h"
#include "core/text/Dates.h"
#include "core/text/Markup.h"
#include "core/text/Texts.h"
#include "protocol/WebProtocol4.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/controls/ScrollingText.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/list/ScrollPage.h"
#include "ui/picture/AnyImageView.h"

// The request comes by value, so a caller can set further fields first, as ReportClick does.
// Without one it reports plain reading.
static void reportRead(const SystemMessage& message, ptc::set_read_message request = {}) {
  request.set_msgid(message.get_id());
  request.set_msgtype(message.get_msg_type());
  sendReport(request);
}

static void ReportClick(const SystemMessage& message) {
  ptc::set_read_message click;
  click.set_isclick(1);
  reportRead(message, click);
}

bool MessageDetail::init() {
  if (!Layout::init()) return false;
  addNineSlice(this, "image/buyvip_detail_bk.png", {880, 272, anchor::bottomLeft, {949, 648}});
  title_ = addText(this, "", 36, {1354, 843, anchor::bottom, {949, 54}});
  picture_ = add(this, AnyImageView::create(), {1354, 803, anchor::top, {912, 513}});
  sender_ = addText(this, "", 26, {1801, 326, anchor::bottomRight})->setOneLine(880);
  time_ = addText(this, "", 26, {1801, 292, anchor::bottomRight});
  text_ = add(this, make<ScrollingText>(), {908, 803, anchor::topLeft, {888, 430}});
  onFocusedKey(text_, keys::up | keys::down, [this](int key) {
    // Taken before the jump, so the result tells whether the page scroll itself moved the text.
    // The up key of the pad then goes to the very top, however long the text is.
    const bool moved = scrollPage(text_, keys::down.contains(key));
    if (key == BUTTON_DPAD_UP) text_->jumpToTop();
    return moved;
  });
  action_ = addButton(this, {plainButton.normal, plainButton.pressed, "", 32}, "",
                      {884, 110, anchor::bottomLeft, {303, 128}});
  return true;
}

/// The address of a picture, when that is all there is.
static std::string pictureIn(const std::string& text) {
  const std::string address = boost::trim_copy(text);
  // Blanks around the address are trimmed and do no harm. A blank, a line break or an angle
  // bracket inside it means there is more than an address, and the content stays text.
  const bool isAlone = address.find_first_of(" \t\r\n<>") == std::string::npos;
  return isAlone && address.starts_with("http://") ? address : "";
}

void MessageDetail::show(const SystemMessage& message) {
  title_->setString(message.get_title());
  sender_->setString(message.get_sender());
  time_->setString(LongTime2YMDHM(message.get_create_time()));
  if (message.get_unread() != 0) reportRead(message);

  const std::string text = withoutMarkup(message.get_content());
  const std::string picture = pictureIn(text);
  // Picture and text share the same place, so each message has to settle both: a picture empties
  // the text, and a text hides the picture that the last message may have left.
  picture_->setVisible(!picture.empty());
  picture_->reuse("image/norva_default_image.png", picture);
  // The result of setText decides whether the text can take the focus.
  text_->setFocusEnabled(text_->setText(picture.empty() ? text : "", 30));

  action_->setVisible(!message.get_action_name_v2().empty());
  // Cut before the button is measured, since its size follows from the caption.
  const std::string caption = CutStringWithEnd(message.get_action_name_v2(), 22);
  action_->setTitleText(caption);
  action_->setContentSize(dialogButtonSize(caption));
  action_->dropFinger();
  // The message is copied, as the press comes long after the reference passed to show may have
  // ended.
  action_->addClickEventListener([message](Widget*) {
    ReportClick(message);
    screens::GoAnyWhere(message.get_action_page_v2(), message.get_action_params_v2().to_json());
  });
}
