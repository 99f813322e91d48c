#pragma once

// How the user stands to another player, what can be done about it, and the one way to change it.

#include "core/events/Social.h"
#include "protocol/WebProtocol1.h"
#include "ui/ServerRequest.h"

class Dialog;

/// As the service counts. It may name others, which offer nothing.
enum class Relation { none = 0, followed = 1, blocked = 2, fan = 3, friends = 4 };

/// As far as the chat's store knows.
Relation relationOf(int account);

/// Where the user deals with a player. The places differ in their menus, and in what they report.
enum class RelationPlace {
  chat,
  profile,
  card,
  session,        ///< the card of a fellow player in the running game
  mastersSession  ///< the same for the room's master, where other buttons take the place of the relation's
};

/// Another device may put the player on the black list, and what the dialog offers would take them off it.
void dismissWhenBlocked(Dialog* dialog, int account);

/// The keys of the "more" menu's entries, in order.
std::vector<std::string> moreEntriesOf(Relation relation, RelationPlace place);

/// Tells the user how it went. A success arrives in the store and as "CHAT_RELATION_UPDATE_SUCCESS". Only the chat
/// waits for it, and only there does the request end with `owner`.
void uploadRelationAction(Node* owner, RelationChange change, RelationPlace place);
/// It was sent without waiting, and has no answer yet.
bool isUnderWay(RelationChange change);

/// Asks behind a waiting dialog; the answer arrives in the store, too.
void askForRelation(Node* owner, int account, std::function<void(Relation)> onAnswer, HttpFailureBehavior behavior,
                    std::function<void()> onFailure = nullptr);

/// Lets the node carry out what the "more" menu and the follow dialog ask for: changes of the relation, remarks, and
/// messages to `account`. Of several such nodes only the top-most does.
void hearRelationEvents(Node* node, int account, RelationPlace place);
