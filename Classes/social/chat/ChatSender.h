#pragma once

// The one way out for texts, voice messages and invitations.

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

bool isBannedFromChat();
/// Goes on at once, or, after a ban, when a fresh record says that it is over. Otherwise the user reads of the ban.
void ifNotBanned(Node* owner, std::function<void()> goOn);
/// The same for a message to somebody, who may also be on the black list.
void ifMayWriteTo(Node* owner, int account, std::function<void()> write);

ptc::ChatMessageEntity textMessage(const std::string& text);
ptc::ChatMessageEntity voiceMessage(const std::string& transcript, const std::string& fileId, int seconds);
/// The room's description with the sentence that invites to it.
ptc::ChatMessageEntity invitationMessage(ptc::ChatMessageEntity room);

/// Gives the message as a row shows it while it is on its way. The store takes it in when it has arrived.
ptc::ChatMessageEntity sendMessage(int account, ptc::ChatMessageEntity message);
