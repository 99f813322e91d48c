/*
 * Drives the keyboard, gamepad, touch and wheel input of a simulated stage and checks which widget
 * holds the focus afterwards. A test places plain buttons at fixed coordinates, gives one the
 * focus through FocusManager, sends keys and compares the widget that FocusManager then reports.
 * Three things are told apart throughout: having the focus, showing it as a highlight, and being
 * clicked. FocusManager, Global and Utils keep state outside the fixture, so a test that changes a
 * global setting has to put it back. Stage time passes only in stage.run(), which the tests on
 * repeating, scrolling and quick presses rely on.
 */
#include <gmock/gmock.h>

#include "core/Global.h"
#include "core/Utils.h"
#include "core/events/Ui.h"
#include "ui/Build.h"
#include "ui/Stage.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/HeldDevice.h"

using testing::ElementsAre;

namespace {

class FocusTest : public testing::Test {
 protected:
  // The game state is global and outlives the fixture. RepeatsAHeldDirectionUntilItIsReleased
  // leaves it at GAME_PLAYING, in which direction keys move nothing, so later tests would fail
  // without this.
  ~FocusTest() override { Global::setGameState(Global::GAME_NONE); }
  // Coordinates count from the bottom left of the parent, or of the screen when there is no
  // parent. A larger y is therefore higher up, which decides what the up and down keys should
  // find.
  Button* addBox(const Rect& box, Node* parent = nullptr) {
    return addButton(parent ? parent : stage.screen.get(), plainButton, "",
                     {box.x, box.y, anchor::bottomLeft, box.size()});
  }
  /// Works with keys and has this focus.
  void start(Widget* widget) {
    stage.key(KEY_LEFT_CTRL);  // the first key only shows where the focus is
    FocusManager::ChangeFocus(widget);
    // A failed ASSERT leaves only this helper, not the test that called it.
    ASSERT_EQ(FocusManager::GetFocusWidget(), widget);
  }
  // Sends a whole press with its release and returns what has the focus then. The release matters,
  // as a short press of a direction moves the focus only when the key comes up.
  Widget* after(int key) {
    stage.key(key);
    return FocusManager::GetFocusWidget();
  }

  UiStage stage;
};

// --- Which widget is next

TEST_F(FocusTest, GoesToTheNearestInItsRowOrColumnThenAnywhereOnThatSide) {
  Button* center = addBox({900, 500, 100, 100});
  // Starts at 1010 and 610, just past the right edge (1000) and the top (600) of center, so it
  // shares neither its row nor its column. It is the nearest box on the right, yet the right key
  // must pass it over for inRow.
  Button* nearButAside = addBox({1010, 610, 100, 100});
  Button* inRow = addBox({1500, 500, 100, 100});
  Button* halfInRow = addBox({1200, 550, 100, 100});  // exactly half counts as beside the row
  // Covers 540 to 600 of the row of center, 60 of its 100 units. The unnamed box after it covers
  // 500 to 560, just as much at the same distance, so this pair also fixes which of two equals is
  // taken.
  Button* left = addBox({600, 540, 100, 100});
  addBox({600, 460, 100, 100});
  // Far off the column of center, but the only box that lies wholly beneath it, so the down key
  // has to fall back on it.
  Button* below = addBox({100, 20, 100, 100});
  start(center);
  EXPECT_EQ(after(KEY_RIGHT_ARROW), inRow);
  FocusManager::ChangeFocus(center);
  EXPECT_EQ(after(KEY_UP_ARROW), nearButAside);
  FocusManager::ChangeFocus(center);
  EXPECT_EQ(after(KEY_LEFT_ARROW), left);
  FocusManager::ChangeFocus(center);
  EXPECT_EQ(after(KEY_DOWN_ARROW), below);
  // Starts from center, wherever the focus is now. With false the search finds nothing, although
  // the up key reached nearButAside from the same place: what lies outside the column is left out.
  EXPECT_EQ(FocusManager::GetNextFocusOnUp(center, false), nullptr);
  EXPECT_FALSE(halfInRow->isFocused());
}

TEST_F(FocusTest, FollowsNeighboursThatAWidgetNames) {
  Button* one = addBox({100, 500, 100, 100});
  Button* two = addBox({300, 500, 100, 100});
  Button* far = addBox({1500, 100, 100, 100});
  start(one);
  // INVALIDP closes this direction: the focus stays although two lies right there. It differs from
  // naming no neighbour, which leaves the choice to the search by position.
  one->setRightFocusWidget(Widget::INVALIDP);
  EXPECT_EQ(after(KEY_RIGHT_ARROW), one);
  one->setRightFocusWidget(far);
  EXPECT_EQ(after(KEY_RIGHT_ARROW), far);
  // One that is hidden, off or gone leaves the way free.
  for (const std::function<void()>& change : {std::function<void()>([&] { far->setVisible(false); }),
                                              {[&] { far->setVisible(true), far->setEnabled(false); }},
                                              {[&] { far->removeFromParent(); }}}) {
    change();
    FocusManager::ChangeFocus(one);
    EXPECT_EQ(after(KEY_RIGHT_ARROW), two);
  }
}

TEST_F(FocusTest, SeesWhatShowsAndWhatListsHold) {
  Button* above = addBox({100, 900, 300, 100});
  Layout* box = addLayout(stage.screen.get(), {100, 600, anchor::bottomLeft, {300, 200}});
  box->setClippingEnabled(true);
  // Reaches from 450 to 550 on the screen, while the clipping box begins at 600. It would be
  // nearer to above than the list is, so finding it would show that clipping is ignored.
  addBox({0, -150, 300, 100}, box);  // cut off
  addBox({100, 700, 300, 100})->setVisible(false);
  addBox({100, 700, 300, 100})->setEnabled(false);
  auto* list = add(stage.screen.get(), ListView::create(), {100, 0, anchor::bottomLeft, {300, 400}});
  std::vector<Widget*> rows;
  // Twenty rows of 200 in a list 400 high: about two show at a time, and the others must still be
  // reachable by key.
  for (int i = 0; i < 20; ++i) rows.push_back(addBox({0, 0, 300, 200}, list));
  start(above);
  for (Widget* row : rows) {
    EXPECT_EQ(after(KEY_DOWN_ARROW), row);
    stage.run(0.2);
    // The list covers 0 to 400 on the screen. The row with the focus has to be scrolled wholly
    // into that span, give or take one unit.
    EXPECT_GE(row->getWorldBoundingBox().y, -1);
    EXPECT_LE(row->getWorldBoundingBox().top(), 401);
  }
  // No time passes between these presses, so the next row must be found while the list has not yet
  // finished scrolling. The loop ends at 1 because it reads rows[i - 1].
  for (size_t i = rows.size() - 1; i > 0; --i) EXPECT_EQ(after(KEY_UP_ARROW), rows[i - 1]);
  EXPECT_EQ(after(KEY_UP_ARROW), above);
}

TEST_F(FocusTest, SeesNoListOnAPageBesideTheOneThatShows) {
  // Covers 900 to 1200, to the right of the pages, which end at 800. A second page beside the
  // first would begin at 800 and its row would reach 1100, right under this button, so it would
  // win if the search saw it.
  Button* above = addBox({900, 900, 300, 100});
  auto* pages = add(stage.screen.get(), PageView::create(), {100, 100, anchor::bottomLeft, {700, 600}});
  std::vector<Widget*> rows;
  for (int i = 0; i < 2; ++i) {
    Layout* page = Layout::create();
    page->setContentSize(700, 600);
    pages->addPage(page);
    rows.push_back(addBox({0, 0, 300, 200}, add(page, ListView::create(), {0, 0, anchor::bottomLeft, {700, 600}})));
  }
  stage.run(0.1);
  start(above);
  EXPECT_EQ(after(KEY_DOWN_ARROW), rows[0]);
  pages->setCurrentPageIndex(1);
  // No frame runs after the page change, so the search has to go by the new page at once.
  FocusManager::ChangeFocus(above);
  EXPECT_EQ(after(KEY_DOWN_ARROW), rows[1]);
}

TEST_F(FocusTest, LeavesARowThatIsHigherThanItsListOnlyAtItsEnd) {
  auto* list = add(stage.screen.get(), ListView::create(), {100, 100, {}, {400, 500}});
  std::vector<Button*> rows;
  // The middle row is four times as high as the list, which shows 500 units.
  for (const float height : {100.f, 2000.f, 100.f})
    rows.push_back(addButton(list, plainButton, "", {0, 0, {}, {400, height}}));
  FocusManager::ChangeFocus(rows[0]);
  stage.key(KEY_LEFT_CTRL);
  // Counts the presses until the row has the focus. The limit of 10 turns a focus that never
  // arrives into a failed comparison instead of an endless loop, and the pause lets the list
  // scroll before the next press.
  const auto pressUntil = [&](int key, const Button* row) {
    int presses = 0;
    for (; !row->isFocused() && presses < 10; ++presses) {
      stage.key(key);
      stage.run(0.2);
    }
    return presses;
  };
  EXPECT_EQ(pressUntil(KEY_DOWN_ARROW, rows[1]), 1);
  // Four presses only scroll through the 1500 units of the high row that do not fit, and the fifth
  // leaves it. Upwards the first press enters the row at its beginning, so the second can already
  // leave it.
  EXPECT_EQ(pressUntil(KEY_DOWN_ARROW, rows[2]), 5);
  EXPECT_EQ(pressUntil(KEY_UP_ARROW, rows[0]), 2) << "from below it shows its beginning";
}

TEST_F(FocusTest, KeysFirstShowARowThatTheWheelHasHidden) {
  auto* list = add(stage.screen.get(), ListView::create(), {100, 100, {}, {400, 500}});
  int chosen = 0;
  for (int i = 0; i < 20; ++i) addButton(list, plainButton, "", {0, 0, {}, {400, 100}}, [&] { ++chosen; });
  start(list->getItem(0));
  stage.wheel({200, 200}, 5);
  // The row with the focus is out of sight now. This press only brings it back and must not choose
  // what the user cannot see; the same key chooses it once it shows.
  stage.key(KEY_ENTER);
  EXPECT_EQ(chosen, 0);
  stage.run(0.2);
  EXPECT_EQ(list->getScrolledPercent(), 0);
  stage.key(KEY_ENTER);
  EXPECT_EQ(chosen, 1);

  // A tap on an empty place goes back to touch. The next key then has two things to show, the
  // focus and the scrolled row, and must do both without moving on to the second row.
  stage.tap(Point{1500, 900});
  stage.wheel({200, 200}, 5);
  stage.key(KEY_DOWN_ARROW);
  stage.run(0.2);
  EXPECT_TRUE(list->getItem(0)->isFocused());
  EXPECT_EQ(list->getScrolledPercent(), 0);
}

TEST_F(FocusTest, StaysInTheUppermostDialog) {
  Button* below = addBox({900, 100, 100, 100});
  start(below);
  Dialog* dialog = Dialog::create();
  Layout* content = addLayout(nullptr, {0, 0, {}, {600, 400}});
  Button* inside = addBox({250, 150, 100, 100}, content);
  dialog->setContentNode(content);
  dialog->show();
  stage.run();
  EXPECT_EQ(after(KEY_DOWN_ARROW), inside);
  // The dialog has just one button, so a second press has nowhere to go and must not reach the
  // screen underneath.
  EXPECT_EQ(after(KEY_DOWN_ARROW), inside);
  // Each layer keeps a focus of its own: below still counts as focused while GetFocusWidget()
  // names the button in the dialog. That is how the focus can return after dismiss().
  EXPECT_TRUE(below->isFocused());
  dialog->dismiss();
  EXPECT_EQ(FocusManager::GetFocusWidget(), below);
  EXPECT_EQ(Widget::getFocusHolder(), below);
}

TEST_F(FocusTest, IsOneBelowADialogThoughItMovesThere) {
  Button* before = addBox({100, 500, 100, 100});
  start(before);
  Dialog* waiting = Dialog::create();
  waiting->show();
  Button* arrived = addBox({300, 500, 100, 100});
  // The dialog is open, but arrived belongs to the screen under it. The move has to be remembered
  // there, or dismiss() would give the focus back to before.
  FocusManager::ChangeFocus(arrived);
  waiting->dismiss();
  EXPECT_EQ(FocusManager::GetFocusWidget(), arrived);
  EXPECT_FALSE(before->isHighlighted());
}

// --- Touch and keys

TEST_F(FocusTest, ShowsItselfOnlyWhileTheUserWorksWithKeys) {
  Button* one = addBox({100, 500, 100, 100});
  Button* two = addBox({300, 500, 100, 100});
  int changes = 0;
  on(stage.screen.get(), events::USER_CONTROLLER_CHANGE_ACTION, [&] { ++changes; });
  stage.tap(one);
  EXPECT_TRUE(one->isFocused());
  EXPECT_FALSE(one->isHighlighted());
  // The first key after a touch only makes the focus visible, so the same key has to be pressed
  // again to move it.
  EXPECT_EQ(after(KEY_RIGHT_ARROW), one);
  EXPECT_TRUE(one->isHighlighted());
  EXPECT_EQ(after(KEY_RIGHT_ARROW), two);
  EXPECT_FALSE(one->isHighlighted());
  stage.tap(Point{1500, 100});
  EXPECT_FALSE(two->isHighlighted());
  stage.pad(BUTTON_DPAD_LEFT);
  EXPECT_TRUE(two->isHighlighted());
  // The key, the second tap and the gamepad each change the way of working. The first tap does not
  // count, as touch is where the stage begins.
  EXPECT_EQ(changes, 3);
}

TEST_F(FocusTest, TheSecondOfQuickPressesMissesWhatTheFirstHasMovedItTo) {
  int bought = 0;
  Button* buy = addBox({300, 500, 100, 100});
  buy->addClickEventListener([&](Widget*) { ++bought; });
  Button* offer = addBox({100, 500, 100, 100});
  offer->addClickEventListener([&](Widget*) { FocusManager::ChangeFocus(buy); });
  const std::function<void()> presses[] = {[this] { stage.key(KEY_ENTER); }, [this] { stage.pad(BUTTON_A); }};
  for (const auto& press : presses) {
    bought = 0;
    start(offer);
    // In the second round the last press of the first has only just happened and start() has moved
    // the focus since. Without this pause the press on offer could itself be taken for a quick
    // second one.
    stage.run(1);
    // The first press moves the focus to buy, and the second comes 0.1 s later. It was meant for
    // offer, so it must not buy anything.
    press(), stage.run(0.1f), press();
    EXPECT_EQ(bought, 0);
    stage.run(0.3f), press();
    EXPECT_EQ(bought, 1);
    // Just as quick as the press that was missed, but the focus has not moved in between, so it
    // counts.
    stage.run(0.1f), press();
    EXPECT_EQ(bought, 2) << "the focus has stayed";
  }
}

TEST_F(FocusTest, ATouchGivesItOnlyToWhatCanStillHaveIt) {
  Button* one = addBox({100, 500, 100, 100});
  Button* two = addBox({300, 500, 100, 100});
  stage.tap(one);
  stage.tap(two);
  one->setFocusEnabled(false);
  stage.tap(one);
  EXPECT_EQ(FocusManager::GetFocusWidget(), two);
}

TEST_F(FocusTest, OnlyThePressThatShowsItMovesNothing) {
  Button* one = addBox({100, 500, 100, 100});
  Button* two = addBox({300, 500, 100, 100});
  stage.tap(one);
  // Any key can be the one that shows the focus. Enter has done so here, and the arrow after it
  // moves at once.
  stage.key(KEY_ENTER);
  EXPECT_EQ(after(KEY_RIGHT_ARROW), two);

  stage.tap(two);
  stage.padAxis(JOYSTICK_LEFT_X, -300);
  EXPECT_EQ(heldDevice(), HeldDevice::finger) << "a stick at rest";
  EXPECT_FALSE(two->isHighlighted());
  stage.padAxis(JOYSTICK_LEFT_X, 20'000);
  EXPECT_TRUE(two->isHighlighted());
  EXPECT_EQ(heldDevice(), HeldDevice::gamepad);
  EXPECT_EQ(after(KEY_LEFT_ARROW), one);

  // A phone has a back key, and is used by touch all the same.
  Utils::ISPHONE = true;
  stage.tap(two);
  stage.key(KEY_BACK);
  Utils::ISPHONE = false;
  EXPECT_EQ(FocusManager::getFocusMode(), FocusManager::FOCUS_MODE_TOUCH);
  // The focus stays because this arrow is again the first key after a touch. Had the back key
  // counted as one, the arrow would have moved to one.
  EXPECT_EQ(after(KEY_LEFT_ARROW), two);
}

TEST_F(FocusTest, RepeatsAHeldDirectionUntilItIsReleased) {
  std::vector<Button*> row;
  for (int i = 0; i < 10; ++i) row.push_back(addBox({100.f + 150 * static_cast<float>(i), 500, 100, 100}));
  // The place in the row, or 10 when none of its buttons has the focus.
  const auto place = [&] { return std::find(row.begin(), row.end(), FocusManager::GetFocusWidget()) - row.begin(); };
  // Looks after 0.35, 0.45, 0.75 and 0.95 s of holding. Nothing has moved at the first look, and
  // each later one finds the focus one place further.
  const auto hold = [&] {
    std::vector<ptrdiff_t> places;
    for (const double seconds : {0.35, 0.1, 0.3, 0.2}) {
      stage.run(seconds);
      places.push_back(place());
    }
    return places;
  };
  start(row[0]);
  stage.keyDown(KEY_RIGHT_ARROW);
  EXPECT_THAT(hold(), ElementsAre(0, 1, 2, 3));
  stage.keyUp(KEY_RIGHT_ARROW);
  // The release moves once more, from 3 to 4, just as the release of a short press does.
  EXPECT_EQ(place(), 4);
  stage.run(2);
  EXPECT_EQ(place(), 4);

  stage.padDown(BUTTON_DPAD_LEFT);
  EXPECT_THAT(hold(), ElementsAre(4, 3, 2, 1));
  // Holds a reference so that the controller lasts through its own disconnection.
  const RefPtr<Controller> pad = Controller::getAll().front();
  Controller::triggerDisconnectEvent(pad->getDeviceName(), pad->getDeviceId(), pad->getFingerprint());
  stage.run(2);
  // A gamepad that disappears sends no release. The repeating has to end all the same, and without
  // the extra step that a release makes.
  EXPECT_EQ(place(), 1);

  Global::setGameState(Global::GAME_PLAYING);
  stage.keyDown(KEY_RIGHT_ARROW);
  stage.run(2);
  EXPECT_EQ(place(), 1);
}

TEST_F(FocusTest, KeysOfTheScreensOwnKeyboardDoNothing) {
  Button* one = addBox({100, 500, 100, 100});
  addBox({300, 500, 100, 100});
  start(one);
  // Both halves are sent, since a direction acts on its release and the press alone would prove
  // little.
  for (const bool pressed : {true, false}) {
    KeyEvent event(KEY_RIGHT_ARROW, pressed);
    event.source = Global::NORVAKEYBOARD_NAME;
    EventDispatcher::getInstance().dispatch(event);
  }
  EXPECT_TRUE(one->isFocused());
}

TEST_F(FocusTest, AKeyThatWasPressedOnOneRowDoesNothingToTheOneInItsPlace) {
  int clicks = 0;
  Button* row = nullptr;
  // Puts a new button with the same place and action where the old one was and gives it the focus,
  // as a list does when it is filled again.
  const auto fillList = [&] {
    if (row) row->removeFromParent();
    row = addBox({100, 500, 100, 100});
    row->addClickEventListener([&](Widget*) { ++clicks; });
    FocusManager::ChangeFocus(row);
  };
  fillList();
  start(row);
  // The press goes to the old row and the release to the new one. A click needs both on the same
  // widget, so neither row may count one.
  stage.keyDown(KEY_ENTER), fillList(), stage.keyUp(KEY_ENTER);
  stage.padDown(BUTTON_A), fillList(), stage.padUp(BUTTON_A);
  EXPECT_EQ(clicks, 0);
  // The focus has just moved and Enter was just pressed, so without a pause the next press could
  // be dropped as too quick.
  stage.run(0.3);
  stage.key(KEY_ENTER), stage.pad(BUTTON_A);
  EXPECT_EQ(clicks, 2);
}

// --- What nodes register

TEST_F(FocusTest, AFilterHearsThatWhatWasPressedCountsNoLonger) {
  Button* one = addBox({100, 500, 100, 100});
  start(one);
  std::vector<int> held;
  const auto down = [&](int key) { held.push_back(key); };
  // Called on cancellation only. A key that is still in held was therefore never reported as
  // cancelled.
  const auto up = [&](int key) { std::erase(held, key); };
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [=](int key, Event&) { down(key); };
  keys->onKeyCancelled = [=](int key, Event&) { up(key); };
  auto* pads = ControllerListener::create();
  pads->onKeyDown = [=](Controller*, int key, Event&) { down(key); };
  pads->onKeyCancelled = [=](Controller*, int key, Event&) { up(key); };
  FocusManager::getInstance()->RegisteEventFilter(one, keys);
  FocusManager::getInstance()->RegisteEventFilter(one, pads);
  stage.keyDown(KEY_ENTER);
  stage.padDown(BUTTON_A);
  EXPECT_THAT(held, ElementsAre(KEY_ENTER, BUTTON_A));
  Dialog* dialog = Dialog::create();
  Button* answer = addButton(nullptr, plainButton, "", {});
  dialog->setContentNode(answer);
  FocusManager::ChangeFocus(answer);
  dialog->show();
  // Both are still down, but their releases will no longer concern this widget. Without the
  // cancellation the filter would take them for held from then on.
  EXPECT_THAT(held, ElementsAre());
  dialog->dismiss();
}

TEST_F(FocusTest, FiltersHearKeysFirstAndMayKeepTheFocus) {
  Button* one = addBox({100, 500, 100, 100});
  Button* two = addBox({300, 500, 100, 100});
  start(one);
  int heard = 0;
  bool stops = true;
  const RefPtr<KeyListener> keys(KeyListener::create());
  keys->onKeyReleased = [&](int, Event& event) {
    ++heard;
    // Stopping the release keeps the focus where it is, as the filter runs before the focus moves.
    if (stops) event.stop();
  };
  FocusManager::getInstance()->RegisteEventFilter(one, keys.get());
  EXPECT_EQ(after(KEY_RIGHT_ARROW), one);
  stops = false;
  EXPECT_EQ(after(KEY_RIGHT_ARROW), two);
  EXPECT_EQ(after(KEY_DOWN_ARROW), two);
  // Two and not three: the down arrow came while two had the focus, and a filter hears only the
  // keys of its own widget.
  EXPECT_EQ(heard, 2);

  // Returning true refuses the move. This one refuses only the way from two to one.
  FocusManager::getInstance()->RegisteFocusFilter(one,
                                                  [&](Widget* from, Widget* to) { return from == two && to == one; });
  EXPECT_EQ(after(KEY_LEFT_ARROW), two);

  // A widget that ends takes its filters with it, also while one of them runs.
  keys->onKeyReleased = [&](int, Event&) { one->removeFromParent(); };
  FocusManager::ChangeFocus(one);
  stage.key(KEY_A);
  stage.run();
  // Only the reference of the test is left, so the manager has let go of the listener although its
  // widget ended inside the listener's own callback.
  EXPECT_EQ(keys->getReferenceCount(), 1u);
}

TEST_F(FocusTest, AWidgetMayAskForSeveralButtonsTogether) {
  Button* button = addBox({100, 500, 100, 100});
  int clicks = 0;
  button->addClickEventListener([&](Widget*) { ++clicks; });
  start(button);
  stage.pad(BUTTON_A);
  stage.key(KEY_DPAD_CENTER);
  EXPECT_EQ(clicks, 2);
  // From here on A clicks this button only while the left shoulder button is held as well.
  FocusManager::getInstance()->ChangeEnterControllerKey(button, BUTTON_A, BUTTON_LEFT_SHOULDER, 0);
  stage.pad(BUTTON_A);
  EXPECT_EQ(clicks, 2);
  stage.padDown(BUTTON_LEFT_SHOULDER);
  stage.pad(BUTTON_A);
  stage.padUp(BUTTON_LEFT_SHOULDER);
  EXPECT_EQ(clicks, 3);

  // A second controller with an id of its own. Its buttons must not complete a combination begun
  // on the first.
  const auto other = [](int key, bool pressed) { Controller::triggerButtonEvent("other", 9, key, pressed, ""); };
  other(BUTTON_LEFT_SHOULDER, true);
  stage.pad(BUTTON_A);
  EXPECT_EQ(clicks, 3) << "one key of each player";
  other(BUTTON_Y, true);
  stage.padDown(BUTTON_LEFT_SHOULDER);
  stage.pad(BUTTON_A);
  EXPECT_EQ(clicks, 4) << "both of one, whatever another holds";
}

}  // namespace
