/*
 * Holds down a key, a pad button or a finger while a dialog or a screen comes or goes, and checks
 * that the rest of that input does nothing afterwards. Screens and dialogs are filled alike with
 * buttons, a list and key listeners, which add a word to used when they react. The main test runs
 * each change with each kind of input, and once more without the change, to show that the same
 * input does something when left alone.
 */
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/SceneTest.h"
#include "ui/dialog/Dialog.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {

constexpr Point onButton{300, 300}, onList{1500, 500};

/// What the user holds down while something comes or goes.
struct Held {
  const char* name;
  std::function<void(Driver&)> press, release;
};

/// What comes or goes, and what has to be there before.
struct Change {
  const char* name;
  std::function<void()> prepare, happen;
};

class HeldInputTest : public SceneTest {
 protected:
  /// Three buttons and a list, where every use leaves a word.
  void fill(Node* node, const std::string& name) {
    const auto write = [this](const std::string& what) { return [this, what] { used.push_back(what); }; };
    for (const float x : {100.f, 600.f, 1100.f}) {
      Button* button =
          addButton(node, plainButton, "", {x, 200, anchor::bottomLeft, {400, 200}}, write(name + " click"));
      button->setFocusChangedCallback([=, this](Widget*, Widget* gained) {
        // The first button has the focus from the start, so gaining it again is no use; a Right
        // key has to reach one of the others.
        if (gained == button && x > 100) used.push_back(name + " focus");
      });
      if (x == 100) FocusManager::ChangeFocus(button);
    }
    auto* list = add(node, ListView::create(), {1300, 450, anchor::bottomLeft, {400, 500}});
    // 30 rows of 100 overfill the height of 500, so there is something to scroll.
    for (int i = 0; i < 30; ++i) addLayout(list, {0, 0, {}, {400, 100}});
    list->addScrollListener([=, this](ScrollView*) { used.push_back(name + " scrolls"); });
    onKey(node, keys::enter | keys::back | BUTTON_START | BUTTON_X, write(name + " key"));
  }
  void openScreen() {
    auto* scene = make<NorvaScene>();
    fill(scene, "screen");
    scene->setBackEnable(true);
    scene->setOnBackFunc([this] { used.push_back("screen back"); });
    Director::getInstance().pushScene(scene);
    stage.run();
  }
  void openDialog() {
    dialog = Dialog::create();
    Layout* content = addLayout(nullptr, {0, 0, {}, Director::designSize});
    dialog->setContentNode(content);
    dialog->setDismissOnControllerKey(BUTTON_B);
    dialog->setOnDismissListener([this](Dialog*) {
      used.push_back("dialog goes");
      return true;
    });
    fill(content, "dialog");
    dialog->show();
  }
  void closeDialog() {
    // Without its listener the dialog leaves no word when the test itself closes it, so "dialog
    // goes" stands for a dismissal by input.
    dialog->setOnDismissListener({});
    dialog->dismiss();
  }

  static std::vector<Held> everythingHeld() {
    std::vector<Held> all;
    const auto key = [&](const char* name, int key) {
      // The code is captured by value, because the functions are called after this lambda's
      // parameter is gone.
      all.push_back({name, [key](Driver& user) { user.keyDown(key); }, [key](Driver& user) { user.keyUp(key); }});
    };
    const auto button = [&](const char* name, int key) {
      all.push_back({name, [key](Driver& user) { user.padDown(key); }, [key](Driver& user) { user.padUp(key); }});
    };
    key("Enter", KEY_ENTER);
    key("the back key", KEY_BACK);
    key("Right", KEY_RIGHT_ARROW);
    button("A", BUTTON_A);
    button("B", BUTTON_B);
    button("START", BUTTON_START);
    button("Right on the pad", BUTTON_DPAD_RIGHT);
    all.push_back(
        {"a finger on a button", [](Driver& user) { user.touchDown(onButton); }, [](Driver& user) { user.touchUp(); }});
    all.push_back({"a finger that scrolls",
                   [](Driver& user) {
                     user.touchDown(onList);
                     for (float way = 0; way < 200; way += 40) user.run(), user.touchMove(onList + Point{0, way});
                   },
                   [](Driver& user) {
                     // Goes on moving after the change, which would scroll the list that now lies
                     // there if the touch still counted.
                     for (float way = 200; way < 400; way += 40) user.run(), user.touchMove(onList + Point{0, way});
                     user.touchUp();
                   }});
    return all;
  }

  std::vector<std::string> used;
  // Holds a reference, so that getParent() can still be asked once the dialog has been dismissed.
  RefPtr<Dialog> dialog;
};

TEST_F(HeldInputTest, CountsOnlyWhereItBeganAndWhileNothingHasComeOrGone) {
  const auto nothing = [] {};
  const auto push = [this] { openScreen(); };
  const Change changes[] = {
      {"a dialog comes", nothing, [this] { openDialog(); }},
      {"a dialog goes", [this] { openDialog(); }, [this] { closeDialog(); }},
      {"a dialog comes and goes", nothing, [this] { openDialog(), stage.run(), closeDialog(); }},
      {"a screen comes", nothing, push},
      {"a screen goes", push, [] { Director::getInstance().popScene(); }},
  };
  for (const Change& change : changes)
    for (const Held& held : everythingHeld())
      for (const bool changes : {true, false}) {
        SCOPED_TRACE(testing::Message() << held.name << " is held, and "
                                        << (changes ? change.name : "nothing changes"));
        openScreen();
        stage.key(KEY_LEFT_CTRL);  // shows the focus
        change.prepare();
        stage.run();
        used.clear();
        held.press(stage);
        if (changes) {
          stage.run();
          change.happen();
          stage.run();
          // Words from the press and from the change itself don't matter; what comes after this
          // point does.
          used.clear();
        }
        stage.run(changes ? 2 : 0);  // a held arrow would repeat
        held.release(stage);
        // Gives effects that follow the release some time to show before the check.
        stage.run(0.5);
        if (changes)
          EXPECT_THAT(used, IsEmpty());
        else
          EXPECT_THAT(used, Not(IsEmpty()));
        // A held B may already have dismissed the dialog. Popping down to one scene gives the next
        // round the same stack to start from.
        if (dialog && dialog->getParent()) closeDialog();
        while (Director::getInstance().getSceneStack().size() > 1) Director::getInstance().popScene();
        stage.run();
      }
}

TEST_F(HeldInputTest, AScreenThatIsCoveredHearsThatItsKeyCountsNoLonger) {
  openScreen();
  std::vector<int> cancelled;
  auto* keys = KeyListener::create();
  keys->onKeyCancelled = [&](int key, Event&) { cancelled.push_back(key); };
  EventDispatcher::getInstance().addListener(keys, Director::getInstance().getRunningVirtualScene());
  stage.keyDown(KEY_SPACE);
  openScreen();
  // The cancellation has to come with the new screen, before the key is released, and once.
  EXPECT_THAT(cancelled, ElementsAre(KEY_SPACE));
  stage.keyUp(KEY_SPACE);
  while (Director::getInstance().getSceneStack().size() > 1) Director::getInstance().popScene();
  stage.run();
}

}  // namespace
