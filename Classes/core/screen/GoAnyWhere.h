#pragma once

#include "core/NumberedActions.h"
#include "protocol/WebProtocol3.h"

using ActionParams = ptc::get_messagelist::response::messagelist::message_entity::actionParams;

/// Opens what has this number in messages, banners, pages and pushes of the service. Main thread.
void GoAnyWhere(int type, const std::string& params);

/// Adds the actions that need no screen of their own, and lets lower code call all of them. Once, at start-up.
void registerActions();
