#pragma once

// The one way out for texts, voice messages and invitations.

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

/// False, with the notice, while the user is banned from the chat.
bool mayChat();
/// Also tells the user of a partner on the black list.
bool mayWriteTo(int account);

ptc::ChatMessageEntity textMessage(const std::string& text);
ptc::ChatMessageEntity voiceMessage(const std::string& transcript, const std::string& fileId, int seconds);
/// The room's description with the sentence that invites to it.
ptc::ChatMessageEntity invitationMessage(ptc::ChatMessageEntity room);

/// Gives the message as a row shows it while it is on its way. The store takes it in when it has arrived.
ptc::ChatMessageEntity sendMessage(int account, ptc::ChatMessageEntity message);
