/*
 * Keeps two buttons in step with how the user stands to one player. A request or a change event
 * yields a relation, and show() turns it into the first button's title and work and into the
 * entries of the menu behind the second. shown_ and entries_ hold what was shown last; as long as
 * entries_ is empty, updates of the online status change nothing.
 */
#include "social/profile/RelationButtons.h"

#include "core/ChatLists.h"
#include "core/entries/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "social/profile/FollowDialog.h"
#include "social/profile/MoreDialog.h"
#include "ui/WhileAlive.h"

bool RelationButtons::init() {
  hearRelationEvents(this, account_, place_);
  more_->addClickEventListener([this](Widget*) { showMore(); });
  // Changes to other accounts are passed over. The relation is read anew rather than taken from
  // the event.
  on(lifetime(), events::CHAT_RELATION_UPDATE_SUCCESS, [this](const RelationChange& change) {
    if (change.account == account_) show(relationOf(account_));
  });
  // Another device may have changed it.
  on(lifetime(), events::update_friend_online_status, [this] {
    if (!entries_.empty() && ChatLists::isRelationKnown(account_) && relationOf(account_) != shown_)
      show(relationOf(account_));
  });
  return Node::init();
}

void RelationButtons::updateRelationship() {
  const auto answered = whileAlive(this, [this](Relation relation) { show(relation); });
  // On the profile page the parent carries the request, so this node must have been added to it
  // before the call. Elsewhere the first button becomes a retry, until the next show() gives it
  // its usual work.
  if (place_ == RelationPlace::profile) return askForRelation(getParent(), account_, answered, FAILURE_ON_PAGE);
  askForRelation(this, account_, answered, FAILURE_TOAST, [this] {
    first_->setTitleText(tr("common_retry"));
    first_->addClickEventListener([this](Widget*) { updateRelationship(); });
  });
}

void RelationButtons::openChat() const {
  // The record may not be filled yet, so the id comes from account_, which is set from the start.
  ptc::userinfo partner = player_;
  partner.set_id(account_);
  screens::showChatWith(partner);
}

void RelationButtons::showMore() {
  // The card's button has its title from the start, the others once the service has answered.
  if (entries_.empty() && place_ != RelationPlace::card) return;
  MoreDialog::create(this, entries_, account_, player_.get_nickname())->show();
}

void RelationButtons::show(Relation relation) {
  shown_ = relation;
  entries_ = moreEntriesOf(relation, place_);
  // On the user's own page the relation is noted, but the buttons are left to the page, which
  // gives them other work.
  if (account_ == MyUser::getAccountID() || entries_.empty()) return;
  const auto offer = [](Button* button, const std::string& title, OnClick onClick) {
    button->dropFinger();
    button->setTitleText(title);
    button->addClickEventListener(onClick);
  };
  if (relation == Relation::blocked)
    offer(first_, tr("userprofile_cancel_blacklist"), [this] {
      uploadRelationAction(this, {RelationChangeAction::unblock, account_}, place_);
    });
  else if (relation == Relation::followed || relation == Relation::friends)
    offer(first_, tr("userprofile_chat"), [this] { openChat(); });
  else
    offer(first_, tr("userprofile_follow"), [this] { FollowDialog::create(account_, false)->ownedBy(this)->show(); });
  more_->setTitleText(tr("userprofile_more"));
}
