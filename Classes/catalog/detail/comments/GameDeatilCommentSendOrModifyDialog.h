#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

class TextInput;

/// The user writes their comment on a game, changes it, or takes it or its change back.
class GameDeatilCommentSendOrModifyDialog : public Dialog {
 public:
  /// Reads first what the user has written, perhaps on another device.
  static void open(int game);
  /// An empty record stands for none.
  static GameDeatilCommentSendOrModifyDialog* create(const ptc::CommentEntity& published,
                                                     const ptc::CommentEntity& inReview, int game) {
    return make<GameDeatilCommentSendOrModifyDialog>(published, inReview, game);
  }
  GameDeatilCommentSendOrModifyDialog(ptc::CommentEntity published, ptc::CommentEntity inReview, int game)
      : Dialog(Director::getInstance().getRunningVirtualScene()),
        published_(std::move(published)),
        inReview_(std::move(inReview)),
        game_(game) {}
  bool init() override;

 private:
  void addChangeButtons(Node* frame, Node* form);
  void sendText(int id, const std::string& action);
  void deletePublished();
  void OptionComment(int id, const std::string& text, const std::string& action);
  /// After a lost answer or a refusal: has it been done all the same? Else what the user has written stays.
  void closeIfOutdated(bool isLost);

  const ptc::CommentEntity published_, inReview_;
  const int game_;
  TextInput* input_ = nullptr;
};
