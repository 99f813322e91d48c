#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

class Dialog;

/// The room that the user plays in, to invite others to. Asks the lobby for its password.
class OwnRoom : public Node {
 public:
  static OwnRoom* create(const ptc::ChatMessageEntity& room) { return make<OwnRoom>(room); }
  explicit OwnRoom(ptc::ChatMessageEntity room) : inviteTemplate_(std::move(room)) {}
  bool init() override;

  bool exists() const { return inviteTemplate_.get_room_id() > 0; }
  /// Asks whether to invite the partner, unless the user has left the room meanwhile. After a yes the question stays
  /// until the function dismisses it.
  void offer(const ptc::userinfo& partner, std::function<void(Dialog* question)> onAgreed);
  ptc::ChatMessageEntity invitation() const;

 private:
  /// Has told the user if so.
  bool isLeft() const;

  ptc::ChatMessageEntity inviteTemplate_;
};

/// Follows the invitations that the user clicks while it is on stage: asks the lobby about the room, ends a running
/// game if the user agrees, and joins.
class InvitationTaker : public Node {
 public:
  /// The function is called when the game is about to show, unless the node has ended by then.
  static InvitationTaker* create(std::function<void()> onJoined) { return make<InvitationTaker>(std::move(onJoined)); }
  explicit InvitationTaker(std::function<void()> onJoined) : onJoined_(std::move(onJoined)) {}
  bool init() override;

 private:
  void askForRoom(const ptc::ChatMessageEntity& invitation);
  void takeRoom(const ptc::ChatMessageEntity& invitation, const DiriziDara::NlsRoomInfo& answer);

  const std::function<void()> onJoined_;
};
