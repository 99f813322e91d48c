#pragma once

// What others ask of friends, chat, profiles and sharing.

#include "core/Screens.h"

class Dialog;

namespace screens {

/// Tells above every screen of new messages.
inline Entry<Node*()> createChatNotice("createChatNotice");
inline Entry<void()> showChat("showChat", ScreenEntry::clicked);
inline Entry<bool(const Dialog* dialog)> isChat("isChat");
inline Entry<void(Node* parent, const std::string& title, const std::string& text, const std::string& picture,
                  const std::string& link)>
    showShare("showShare");

}  // namespace screens
