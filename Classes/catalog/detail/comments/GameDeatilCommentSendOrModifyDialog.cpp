/*
 * Lets the user write, change or delete their comment on a game. `open` fetches the published
 * record and the one in review, and `init` picks the form for a new comment or for a change.
 * Sending and deleting both end in `OptionComment`, which on success announces the change by
 * events and closes. After some failures `closeIfOutdated` reads the records again, to learn
 * whether the dialog still shows the truth.
 */
#include "catalog/detail/comments/GameDeatilCommentSendOrModifyDialog.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/entries/Input.h"
#include "core/events/Catalog.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol8.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"

using Comments = ptc::getCommentByGameDetail::response::Comment;

static void readOwn(Node* owner, int game, std::function<void(const Comments&)> onReply,
                    HttpFailureBehavior behavior = FAILURE_TOAST) {
  ptc::getCommentByGameDetail request;
  request.set_game_id(std::to_string(game));
  request.set_ver(Global::getVersionCode());
  // One row is enough, since the callers use just the user's own two records from the reply.
  request.set_page(1);
  request.set_rows(1);
  const auto take = [onReply = std::move(onReply)](const ptc::getCommentByGameDetail::response& reply) {
    onReply(reply.get_comment());
  };
  askServer(owner, request, take, behavior);
}

void GameDeatilCommentSendOrModifyDialog::open(int game) {
  Node* screen = Director::getInstance().getRunningVirtualScene();
  readOwn(screen, game, [=](const Comments& own) {
    // The inner lambda copies `own`, which is a reference into the reply and may be gone by the
    // time the dialog can be shown.
    whenShown(screen, "own comment", [=] { create(own.get_comment(), own.get_commenting(), game)->show(); });
  });
}

bool GameDeatilCommentSendOrModifyDialog::init() {
  if (!Dialog::init()) return false;
  // New means that neither record exists, which a negative id tells.
  const bool isNew = published_.get_id() < 0 && inReview_.get_id() < 0;
  Layout* frame = addFrame(this, {1144, 784},
                           tr(isNew ? "gameinfo_send_comment_dialog_tips" : "gameinfo_modify_comment_dialog_tips"));
  Layout* form = addLayout(frame, {572, 134, anchor::bottom, {878, 506}});
  // Must exist before `addChangeButtons`, which fills in the old text.
  input_ = addInput(form, tr("gameinfo_send_comment_textinput_hint"), {439, 138, anchor::bottom, {872, 365}},
                    {.maxLength = 800, .multiline = true});
  if (isNew)
    addButton(form, plainButton, tr("gameinfo_send_comment_lab"), {439, 0, anchor::bottom},
              [this] { sendText(-1, "new"); });
  else
    addChangeButtons(frame, form);
  FocusManager::ChangeFocus(input_);
  return true;
}

void GameDeatilCommentSendOrModifyDialog::addChangeButtons(Node* frame, Node* form) {
  noteUnaskedOffer();  // an answer has brought it, and one press deletes
  const bool isPublished = published_.get_id() > 0, isInReview = inReview_.get_id() > 0;
  // The version in review is the later one, so editing goes on from there.
  input_->setText((isInReview ? inReview_ : published_).get_content());
  // Takes back what is in review and leaves the published comment alone. The caption tells a
  // withdrawn change from a withdrawn first comment.
  if (isInReview)
    addButton(form, plainButton, tr(isPublished ? "gameinfo_calcel_update_comment_lab" : "gameinfo_calcel_comment_lab"),
              {215, 0, anchor::bottom}, [this] { OptionComment(inReview_.get_id(), published_.get_content(), "del"); });
  else
    addButton(form, plainButton, tr("gameinfo_del_comment_lab"), {215, 0, anchor::bottom},
              [this] { deletePublished(); });
  // With nothing in review this id isn't positive, and `OptionComment` then sends the update
  // without an id.
  addButton(form, plainButton, tr("gameinfo_update_comment_lab"), {659, 0, anchor::bottom},
            [this] { sendText(inReview_.get_id(), "update"); });

  // With both records there are two things to delete, so the published one gets a button of its
  // own under the form. Otherwise that space is free and the form moves down from 134 to 80.
  if (isPublished && isInReview)
    addButton(frame, {"del_comment_btn_normal.png", "del_comment_btn_select.png", ""}, "", {572, 50, anchor::bottom},
              [this] { deletePublished(); });
  else
    form->setPositionY(80);
}

void GameDeatilCommentSendOrModifyDialog::sendText(int id, const std::string& action) {
  // Blank text never reaches the server, and the dialog stays open.
  if (isBlank(input_->getText())) return PopToast(tr("gameinfo_comment_empty_tips"));
  OptionComment(id, input_->getText(), action);
}

void GameDeatilCommentSendOrModifyDialog::deletePublished() {
  if (!published_.get_content().empty()) OptionComment(published_.get_id(), published_.get_content(), "del");
}

void GameDeatilCommentSendOrModifyDialog::OptionComment(int id, const std::string& text, const std::string& action) {
  // Sending and deleting both pass through here, so this one check covers all the buttons.
  if (screens::refusesPress()) return;
  ptc::OptionCommentHttp request;
  request.set_game_id(game_);
  request.set_action(action);
  request.set_content(UrlEncode(text));
  if (id > 0) request.set_id(id);
  // `id` and `action` are captured by value, as the reply comes after this call has returned. The
  // deleted id is announced before the list is told to refresh.
  const auto done = [this, id, action](const ptc::OptionCommentHttp::response& reply) {
    if (action == "del") emit(events::comment_deleted, id);
    emit(events::update_gamedetail_comment_list);
    PopToast(reply.get_msg());
    dismiss();
  };
  askServer(this, request, done, [this, action](const ServerFailure& failure) {
    // Another device may have deleted it.
    const bool isLost = failure.code != 0;
    // A refused "new" or "update" has code 0 and stops here, so the text stays for another try. A
    // refused delete is checked, since the comment may be gone already.
    if (isLost || action == "del") closeIfOutdated(isLost);
  });
}

static bool isSame(const ptc::CommentEntity& a, const ptc::CommentEntity& b) {
  // Ids of 0 and below all stand for no record, so -1 equals 0. The text is compared too, because
  // an edit may keep the id.
  return std::max(a.get_id(), 0) == std::max(b.get_id(), 0) && a.get_content() == b.get_content();
}

void GameDeatilCommentSendOrModifyDialog::closeIfOutdated(bool isLost) {
  readOwn(
      this, game_,
      [this, isLost](const Comments& own) {
        const ptc::CommentEntity& published = own.get_comment();
        // Nothing has changed on the server, so the request had no effect and the user can repeat
        // it.
        if (isSame(published, published_) && isSame(own.get_commenting(), inReview_)) return;
        const int before = published_.get_id();
        // If 7 was published and the reply has another id or none, 7 is announced as deleted.
        if (before > 0 && published.get_id() != before) emit(events::comment_deleted, before);
        emit(events::update_gamedetail_comment_list);
        if (isLost) PopToast(tr("spending_done"));
        dismiss();
      },
      FAILURE_SILENT);
}
