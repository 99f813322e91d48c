/*
 * Checks how controller layouts are parsed, edited, stored and kept in step with the web service.
 * The first tests parse and write JSON directly; those of LayoutsTest drive the layouts screen and
 * the editor, or call storedLayouts(), and compare the result with the text the simulated service
 * holds. For the conflicts between devices a test first waits until rests() is true, then replaces
 * the service's text as another device would, and makes the client load or save again. Without
 * that wait an upload still on its way could overwrite the planted text.
 */
#include "InputTest.h"
#include "core/Analytics.h"
#include "core/KeyTables.h"
#include "core/NumberedActions.h"
#include "core/entries/Input.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "desktop/StandIns.h"
#include "input/editor/FirstEnterVGCDialog.h"
#include "input/editor/PencilMenuDialog.h"
#include "input/layouts/SoftControllerManagementScene.h"
#include "input/virtual/VirtualGameController.h"
#include "ui/controls/ProgressBar.h"
#include "ui/controls/TextInput.h"

using testing::HasSubstr;
using testing::Not;
using Type = LayoutItem::Type;

namespace {

// `settings` is put right behind the members of "vgc", so it must begin with a comma. The "tip"
// object is there to show that members the editor doesn't edit are kept.
std::string layoutWith(const std::string& items, const std::string& settings = "") {
  return R"({"vgc":{"bg":"","w":"1","h":"1")" + settings + R"(},"tip":{"own":1},"items":[)" + items + "]}";
}
// Places and sizes are numbers written as strings; a bare 0.5 is among the refused texts below.
const std::string place = R"("x":"0.5","y":"0.5","w":"0.1","h":"0.1")";

// One fault in one member is enough to refuse the whole text. Positions must be strings that hold
// a finite number, whereas the settings need real JSON types: "yes" is no boolean and "2" no
// number.
TEST(ControllerLayoutTest, RefusesWhatIsNoWholeLayout) {
  for (const std::string& text : std::vector<std::string>{
           "", "{", "[]", "null", R"({"vgc":3,"items":[]})", R"({"vgc":{"w":"1","h":"1"},"items":7})", layoutWith("3"),
           layoutWith(R"({"type":"button","x":"0.5"})"), layoutWith(R"({"type":"button","name":[],)" + place + "}"),
           layoutWith(R"({"type":"dpad","x":0.5,"y":"0.5","w":"0.1","h":"0.1"})"),
           layoutWith(R"({"type":"dpad","x":"nan","y":"0.5","w":"0.1","h":"0.1"})"),
           layoutWith("", R"(,"isMovable":"yes")"), layoutWith("", R"(,"sensitivity":"2")")})
    EXPECT_FALSE(ControllerLayout::parse(text)) << text;
}

TEST(ControllerLayoutTest, WritesBackWhatCanBeEdited) {
  const auto layout = ControllerLayout::parse(layoutWith(
      R"({"type":"trigger","name":"lt",)" + place + R"(},{"type":"new"},{"type":"button","name":"a","hide":"Hide",)" +
      R"("normal":"../../secret.png","press":"a.png",)" + place + "}"));
  ASSERT_TRUE(layout);
  // Three items, but not the three of the text: the one of type "new" is dropped and "rs" is added
  // at the end, so "a" is at index 1.
  ASSERT_EQ(layout->items.size(), 3u);
  EXPECT_EQ(layout->items[2].name, "rs");
  const LayoutItem& a = layout->items[1];
  // The value counts only when spelled "hide". A picture is looked up in the vgc folder, and a
  // name that leads out of it gives an empty path.
  EXPECT_FALSE(a.hidden);
  EXPECT_EQ(a.picture("press"), "vgc/a.png");
  EXPECT_EQ(a.picture("normal"), "");

  const std::string text = layout->write();
  // Numbers are written as strings with four decimals, and the members come in alphabetical order.
  // The trigger is read but not written back, while "tip" survives.
  EXPECT_THAT(text, HasSubstr(R"("type":"button","w":"0.1000","x":"0.5000")"));
  EXPECT_THAT(text, HasSubstr(R"("tip":{"own":1})"));
  EXPECT_THAT(text, Not(HasSubstr("trigger")));
  // An empty list stays empty: no "rs" is added to it.
  EXPECT_THAT(ControllerLayout::parse(layoutWith(""))->items, IsEmpty());
}

class LayoutsTest : public InputTest {
 protected:
  bool name(const std::string& text) {
    TextInput* input = waitFor<TextInput>();
    if (input) input->setText(text);
    return input && choose(tr("common_sure"));
  }
  // The comma expression lets the screen settle once the editor is there and still gives true.
  bool edit() {
    return choose(tr("soft_controller_management_edit")) && waitFor<VirtualGameController>() && (settle(), true);
  }
  /// Until no layouts are on their way, in either direction.
  bool rests() {
    return waitFor([] { return !clientRequests().isTaken("layouts upload") && !loginRequests().isTaken("layouts"); });
  }
  /// Until endFaults().
  void withholdList() {
    // Nine refusals are more than one because the list may be asked for again during a test.
    for (int i = 0; i < 9; ++i) client.web.refuseNext("setting/get_handle_setting", 1, "no");
  }
  /// As the next login does.
  static void reload() {
    // Emptying the store first makes the client take its layouts from the service and from what
    // waits on the device, not from memory.
    storedLayouts().clear();
    screens::reloadControllerLayouts();
  }
  bool command(const char* key) {
    client.tap(at("pencil"));
    return choose(tr(key));
  }
  // Time passes between the steps, so that the editor sees the touch, the move and the lift in
  // separate frames.
  void dragWidget(const std::string& name, Point to) {
    client.touchDown(at(name));
    client.run(0.05);
    client.touchMove(to);
    client.run(0.05);
    client.touchUp();
    client.run(0.05);
  }
};

TEST_F(LayoutsTest, ALayoutIsNamedEditedFoundAgainAndDeleted) {
  ASSERT_TRUE(ready() && open(40));
  // There is a single layout at first, and the last one can't be deleted.
  ASSERT_TRUE(choose(tr("soft_controller_management_delete")));
  EXPECT_THAT(*toasts, ElementsAre(tr("soft_controller_management_cannot_delete_tip")));
  ASSERT_TRUE(choose(tr("soft_controller_management_new")));
  lookAt("name");
  // A name that is taken is refused, and the dialog stays open for the next one. The characters in
  // "a&b=c+d" have a meaning in web forms, so the name also tests that the upload encodes them.
  ASSERT_TRUE(name(tr("soft_controller_management_compatible_name")));
  EXPECT_EQ(toasts->back(), tr("soft_controller_management_have_same_name_tip"));
  ASSERT_TRUE(name("a&b=c+d"));
  lookAt("layouts");

  ASSERT_TRUE(edit());
  lookAt("guide");
  for (int page = 0; page < 3; ++page) ASSERT_TRUE(choose(client.find<FirstEnterVGCDialog>()));
  ASSERT_FALSE(client.find<FirstEnterVGCDialog>());
  // Dropping a widget on the pencil hides it instead of moving it there.
  dragWidget("b", at("pencil"));
  dragWidget("a", {960, 540});
  // The fingers start 200 units apart. At 300 the widget has 1.5 times its size; 600 would make it
  // 3 times as large and is refused, so 1.5 is what gets saved and is checked after the restart.
  client.touchDown({860, 700}, 0);
  client.touchDown({1060, 700}, 1);
  client.touchMove({1160, 700}, 1);                                                          // the other finger rests
  EventDispatcher::getInstance().touchMoved({Touch(0, {660, 700}), Touch(1, {1260, 700})});  // too large
  client.touchUp(0);
  client.touchUp(1);
  lookAt("editor");
  client.tap(at("pencil"));
  lookAt("pencil menu");
  ASSERT_TRUE(choose(tr("virtual_controller_save_button")) && choose(tr("virtual_controller_save")));
  ASSERT_TRUE(waitFor<SoftControllerManagementScene>());
  ASSERT_TRUE(waitFor([&] { return uploaded().find(R"("hide":"hide")") != std::string::npos; }));
  // The upload must be finished before the client ends, or the restart might find the older list.
  ASSERT_TRUE(waitFor([&] { return !clientRequests().isTaken("layouts upload"); }));

  client.end();
  // The store outlives client.end() within the test process, so it is emptied to make the new
  // start load the list.
  storedLayouts().clear();
  DiriziDara::SetService(client.standIns->lobby);  // the client has let go of it
  client.launch();
  ASSERT_TRUE(waitFor([] { return storedLayouts().isDownloaded(); }) && open(40));
  EXPECT_EQ(storedLayouts().getCurrentConfigName(), "a&b=c+d");
  const auto layout = currentLayout();
  EXPECT_NEAR(layout->find(Type::button, "a")->center.x, 960, 1);
  EXPECT_FLOAT_EQ(layout->find(Type::button, "a")->mscale, 1.5f);
  EXPECT_TRUE(layout->find(Type::button, "b")->hidden);
  EXPECT_FLOAT_EQ(layout->settings.opacityPercent, 69.8f);

  ASSERT_TRUE(choose(tr("soft_controller_management_rename")) && name("mine"));
  ASSERT_TRUE(choose(tr("soft_controller_management_delete")));
  EXPECT_TRUE(shows(sf(tr("soft_controller_management_dialog_delete"), "mine")));
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_EQ(storedLayouts().getCurrentConfigName(), tr("soft_controller_management_compatible_name"));
  EXPECT_TRUE(waitFor([&] { return uploaded().find(R"("hide":"hide")") == std::string::npos; }));
}

TEST_F(LayoutsTest, EditsAreTakenBackOrSavedUnderAnotherName) {
  ASSERT_TRUE(ready());
  // The text is damaged on purpose: at the end of the test "other" must parse, which proves that
  // it was overwritten.
  storedLayouts().getConfig().push_back({"other", "{"});
  ASSERT_TRUE(open(40));
  UserProfile::setFirstEnterVirtualGameControllerCustom(false);
  ASSERT_TRUE(edit());
  const Point x = at("x");
  // Both widgets are removed, but only "l" is taken back from the board. It returns to the middle
  // of the screen, not to its old place.
  dragWidget("l", at("pencil"));
  dragWidget("x", at("pencil"));
  ASSERT_TRUE(command("virtual_controller_restore_button"));
  lookAt("board");
  client.tap(at("l"));
  press(Press::back);
  EXPECT_EQ(at("l"), (Point{960, 540}));
  EXPECT_FALSE(client.findByName("x"));

  // The default brings "x" back to where it was and leaves nothing to restore, so that entry goes.
  // The menu stays open, which is why the next choice needs no pencil.
  ASSERT_TRUE(command("virtual_controller_default_button") && choose(tr("common_sure")));
  EXPECT_FALSE(shows(tr("virtual_controller_restore_button")));
  EXPECT_EQ(at("x"), x);
  ASSERT_TRUE(choose(tr("virtual_controller_save_button")) && choose(tr("virtual_controller_save_as")));
  lookAt("save as");
  const std::string before = storedLayouts().getCurrentConfigName();
  // An existing name asks before it is overwritten, and Cancel leaves the current layout as it
  // was. A blank name is refused like a taken one.
  ASSERT_TRUE(choose("other") && choose(tr("common_cancel")));
  EXPECT_EQ(storedLayouts().getCurrentConfigName(), before);
  ASSERT_TRUE(choose(tr("soft_controller_management_new")) && name(" "));
  EXPECT_EQ(toasts->back(), tr("soft_controller_management_no_name_tip"));
  ASSERT_TRUE(name("copy"));
  ASSERT_TRUE(waitFor<SoftControllerManagementScene>());
  EXPECT_EQ(storedLayouts().getCurrentConfigName(), "copy");
  const std::string saved = storedLayouts().getConfigByName("copy");
  EXPECT_TRUE(ControllerLayout::parse(saved));

  ASSERT_TRUE(edit());
  dragWidget("x", {300, 900});
  by = By::gamepad;
  // Confirming here leaves the editor without saving, so the stored text must be the same to the
  // letter.
  press(Press::back);
  ASSERT_TRUE(choose(tr("common_sure")) && waitFor<SoftControllerManagementScene>());
  EXPECT_EQ(storedLayouts().getConfigByName("copy"), saved);

  by = By::touch;
  ASSERT_TRUE(edit() && command("virtual_controller_save_button") && choose(tr("virtual_controller_save_as")));
  ASSERT_TRUE(choose("other") && choose(tr("common_sure")) && waitFor<SoftControllerManagementScene>());
  EXPECT_TRUE(ControllerLayout::parse(storedLayouts().getConfigByName("other")));
}

TEST_F(LayoutsTest, APageOpensTheEditorWhoseMenuWorksByKeys) {
  by = By::keys;
  ASSERT_TRUE(ready());
  UserProfile::setFirstEnterVirtualGameControllerCustom(false);
  // Touch mode is on before the editor opens, and its menu then offers the sensitivity.
  storedLayouts().saveCurrent(layoutWith("", R"(,"isTouchMode":true)"));
  ASSERT_TRUE(pageActions().run(40, "") && waitFor<VirtualGameController>());
  client.key(KEY_MENU);
  ASSERT_TRUE(choose(tr("virtual_controller_sensitivity")) && moveFocusTo(client.find<ProgressBar>()));
  press(Press::right, 2);
  lookAt("sensitivity");
  ASSERT_TRUE(choose(tr("common_sure")));
  client.key(KEY_MENU);
  ASSERT_TRUE(choose(tr("virtual_controller_save_button")));
  // Enter takes the entry that has the focus, which saves the layout; two steps on the bar have
  // brought the sensitivity to 1.7.
  press(Press::enter);
  EXPECT_NEAR(currentLayout()->settings.sensitivity, 1.7, 0.001);
}

TEST_F(LayoutsTest, TenIsTheMostAndChoosingIsForMembers) {
  by = By::keys;
  ASSERT_TRUE(ready());
  // Nine are added to the one that is there. At ten the button for a new layout is gone.
  for (int i = 1; i < 10; ++i) storedLayouts().getConfig().push_back({"layout " + std::to_string(i), "{"});
  ASSERT_TRUE(open(40));
  EXPECT_LT(client.findByText(storedLayouts().getCurrentConfigName())->getWorldBoundingBox().top(), 930);
  EXPECT_FALSE(shows(tr("soft_controller_management_new")));
  ASSERT_TRUE(choose("layout 2") && choose(tr("soft_controller_management_delete")) && choose(tr("common_sure")));
  // The layout after the deleted one becomes current. It holds "{", so the editor opens with a
  // note that it is damaged.
  EXPECT_EQ(storedLayouts().getCurrentConfigName(), "layout 3");
  ASSERT_TRUE(edit());
  EXPECT_TRUE(shows(tr("virtual_controller_damaged")));
  press(Press::back);

  MyUser::setVIPValid(false);
  ASSERT_TRUE(choose("layout 4"));
  EXPECT_TRUE(shows(tr("soft_controller_management_buy_vip_tip")));
  EXPECT_EQ(storedLayouts().getCurrentConfigName(), "layout 3");
}

TEST_F(LayoutsTest, TheQuestionDeletesOnlyTheLayoutThatItNames) {
  ASSERT_TRUE(ready());
  const std::string name = storedLayouts().getCurrentConfigName();
  storedLayouts().getConfig().push_back({"other", getDefaultVGCConfig()});
  ASSERT_TRUE(open(40) && choose("other") && choose(tr("soft_controller_management_delete")));
  // The deletion is asked about but not yet confirmed. The upload must be over before the
  // service's text is replaced, or it could put "other" back.
  ASSERT_TRUE(rests());
  client.web.withState(  // another device is quicker
      [&](demo::State& state) { state.controllerLayouts = R"({"data":[{")" + name + R"(":{}}]})"; });
  reload();
  ASSERT_TRUE(waitFor([] { return storedLayouts().isDownloaded(); }) && choose(tr("common_sure")));
  // "other" has vanished from the list under the open question, and the confirmation must not fall
  // on the layout that is now current.
  EXPECT_TRUE(storedLayouts().isNameInConfig(name));
}

// Opening the screen reads the list but must not write this device's older copy back over it.
TEST_F(LayoutsTest, LookingAtTheLayoutsUndoesNothingOfAnotherDevice) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }));
  ASSERT_TRUE(rests());
  const std::string elsewhere = R"({"data":[{"other":{}}]})";
  client.web.withState([&](demo::State& state) { state.controllerLayouts = elsewhere; });
  ASSERT_TRUE(open(40));
  ASSERT_TRUE(rests());
  EXPECT_EQ(uploaded(), elsewhere);
}

TEST_F(LayoutsTest, WhatIsChangedHereKeepsWhatAnotherDeviceHasMadeSince) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }) && rests());
  const std::string name = storedLayouts().getCurrentConfigName();
  client.web.withState([&](demo::State& state) {
    state.controllerLayouts = R"({"data":[{"phone":{"own":1}},{")" + name + R"(":{}}]})";
  });
  // The save sends only this device's change: "phone" came to the service in the meantime and must
  // still be there unaltered.
  storedLayouts().saveCurrent(layoutWith("", R"(,"isTouchMode":true)"));
  ASSERT_TRUE(waitFor([&] { return uploaded().find("isTouchMode") != std::string::npos; }));
  EXPECT_THAT(uploaded(), HasSubstr(R"({"phone":{"own":1}})"));

  ASSERT_TRUE(rests());
  client.web.withState([](demo::State& state) {
    // Seven characters are replaced, the length of "own":1 with its quotes.
    state.controllerLayouts.replace(state.controllerLayouts.find(R"("own":1)"), 7, R"("own":2)");
  });
  storedLayouts().deleteConfigByName(name);
  // The client has seen "phone" with 1, the service now has 2. The upload must carry the 2, so
  // what wasn't changed here is taken from the service at that moment and not from the copy in
  // memory.
  storedLayouts().postToWeb();
  EXPECT_TRUE(waitFor([&] { return uploaded() == "{\"data\":[{\"phone\":{\"own\":2}}]}\n"; })) << uploaded();
}

TEST_F(LayoutsTest, WhatNobodyCanReadGivesWayToAllThatThisDeviceHas) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }) && rests());
  storedLayouts().getConfig().push_back({"own", getDefaultVGCConfig()});
  const auto saveOver = [this](const std::string& stored, const std::string& setting) {
    client.web.withState([&](demo::State& state) { state.controllerLayouts = stored; });
    storedLayouts().saveCurrent(layoutWith("", setting));
    return rests();
  };
  // A text that is cut off can't be merged, so the device's whole list replaces it, with "own" as
  // well as the edited layout.
  ASSERT_TRUE(saveOver(R"({"data":[{"own":{"vg)", R"(,"isTouchMode":true)"));
  EXPECT_THAT(uploaded(), testing::AllOf(HasSubstr(R"({"own":{)"), HasSubstr("isTouchMode")));
  const std::string ofAnotherVersion = R"({"layouts":[]})";
  // This text is whole JSON but has no "data". It can be read, just not understood, so it is left
  // alone and the edit isn't uploaded over it.
  ASSERT_TRUE(saveOver(ofAnotherVersion, ""));
  EXPECT_EQ(uploaded(), ofAnotherVersion);
}

TEST_F(LayoutsTest, TwoDevicesMayGiveANewLayoutTheNameThatIsOffered) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }) && rests() && open(40) && rests());
  const std::string name = tr("soft_controller_management_default_name");
  client.web.withState(
      [&](demo::State& state) { state.controllerLayouts = R"({"data":[{")" + name + R"(":{"own":1}}]})"; });
  // The offered name is still free in the list that this screen has loaded; the clash shows up
  // only when the upload meets the service's list. The new layout then gives way and gets " (2)".
  ASSERT_TRUE(choose(tr("soft_controller_management_new")) && choose(tr("common_sure")));
  // "vgc" is in a full layout but not in the planted one, so finding it shows that this device's
  // upload has arrived.
  ASSERT_TRUE(waitFor([&] { return uploaded().find("vgc") != std::string::npos; }) && rests());
  EXPECT_THAT(uploaded(), HasSubstr(R"({"own":1})"));
  EXPECT_EQ(storedLayouts().getCurrentConfigName(), name + " (2)");
}

TEST_F(LayoutsTest, NothingIsUploadedBeforeTheServicesListHasCome) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }));
  ASSERT_TRUE(rests());
  // Counting the requests catches an upload even if it would have left the text unchanged.
  const int uploads = client.web.count("setting/set_handle_setting");
  client.web.withState([](demo::State& state) { state.controllerLayouts = R"({"data":[{"old":{}},7,{"older":{}}]})"; });
  withholdList();
  reload();
  ASSERT_TRUE(rests());
  EXPECT_TRUE(currentLayout()) << "a game can still be played";
  storedLayouts().saveCurrent(getDefaultVGCConfig());
  ASSERT_TRUE(rests());
  EXPECT_EQ(client.web.count("setting/set_handle_setting"), uploads);

  client.web.endFaults();
  ASSERT_TRUE(open(40));
  EXPECT_TRUE(waitForText("older")) << "it is asked for again";
  // Opening the screen has fetched the list, and the edit that was waiting goes up behind the old
  // entries. The 7, which is no layout, is left out.
  ASSERT_TRUE(waitFor([&] { return uploaded().find("vgc") != std::string::npos; }));
  EXPECT_THAT(uploaded(), HasSubstr(R"([{"old":{}},{"older":{}},)"));
}

TEST_F(LayoutsTest, WhatIsEditedWithoutTheServicesListReplacesNothingInIt) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }));
  ASSERT_TRUE(rests());
  const std::string name = storedLayouts().getCurrentConfigName();
  client.web.withState(
      [&](demo::State& state) { state.controllerLayouts = R"({"data":[{")" + name + R"(":{"own":1}}]})"; });
  withholdList();
  reload();
  // Two saves follow each other without the list. The second must replace the first, so that in
  // the end there are two layouts and not three: the service's own and the one in touch mode.
  for (const bool touchMode : {false, true}) {
    ASSERT_TRUE(rests());
    storedLayouts().saveCurrent(layoutWith("", touchMode ? R"(,"isTouchMode":true)" : ""));
  }
  ASSERT_TRUE(rests());

  client.web.endFaults();
  reload();
  ASSERT_TRUE(waitFor([&] { return uploaded().find("isTouchMode") != std::string::npos; }));
  EXPECT_THAT(uploaded(), HasSubstr(R"(":{"own":1}})"));
  EXPECT_EQ(storedLayouts().getConfig().size(), 2u);
  EXPECT_TRUE(currentLayout()->settings.isTouchMode) << "the edited one is in use";
}

TEST_F(LayoutsTest, EditsThatBeganBeforeTheServicesListReplaceNothingInIt) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }));
  UserProfile::setFirstEnterVirtualGameControllerCustom(false);
  const std::string name = storedLayouts().getCurrentConfigName();
  for (const bool isNewDevice : {false, true}) {
    SCOPED_TRACE(isNewDevice);
    ASSERT_TRUE(rests());
    client.web.withState(
        [&](demo::State& state) { state.controllerLayouts = R"({"data":[{")" + name + R"(":{"own":1}}]})"; });
    // An empty name stands for a device that has not chosen a layout yet, the other case for one
    // that remembers its choice. Either way the edit isn't based on the service's text.
    UserProfile::setCurrentVirtualGameControllerConfigName(isNewDevice ? "" : name);
    storedLayouts().clear();
    withholdList();
    ASSERT_TRUE(open(40) && edit());
    client.web.endFaults();
    // Called without reload(), because that would also empty the store under the open editor.
    screens::reloadControllerLayouts();
    ASSERT_TRUE(waitFor([] { return storedLayouts().isDownloaded(); }));
    ASSERT_TRUE(command("virtual_controller_save_button") && choose(tr("virtual_controller_save")));
    ASSERT_TRUE(waitFor([&] { return uploaded().find("vgc") != std::string::npos; }));
    EXPECT_THAT(uploaded(), HasSubstr(R"(":{"own":1}})"));
    // The service's layout keeps its name, and the edit, begun without knowing it, is saved beside
    // it.
    EXPECT_EQ(storedLayouts().getCurrentConfigName(), name + " (2)");
  }
}

TEST_F(LayoutsTest, WhatIsMadeWithoutTheServicesListReplacesNothingInIt) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }));
  const std::string name = tr("soft_controller_management_default_name");
  ASSERT_TRUE(rests());
  client.web.withState(
      [&](demo::State& state) { state.controllerLayouts = R"({"data":[{")" + name + R"(":{"own":1}}]})"; });
  // Each round makes two layouts without the list: 1 + 2 = 3, then 3 + 2 = 5. The layout that is
  // in use while the list is missing must not be counted as a new one.
  for (const size_t all : {3, 5}) {
    client.run(60);
    withholdList();
    storedLayouts().clear();
    ASSERT_TRUE(open(40));
    for (int i = 0; i < 2; ++i) ASSERT_TRUE(choose(tr("soft_controller_management_new")) && choose(tr("common_sure")));
    press(Press::back);
    ASSERT_TRUE(rests());
    client.web.endFaults();
    reload();
    ASSERT_TRUE(waitFor([] { return storedLayouts().isDownloaded(); }) && rests());
    EXPECT_THAT(uploaded(), testing::AllOf(HasSubstr(R"({"own":1})"), HasSubstr("vgc")));
    EXPECT_EQ(storedLayouts().getConfig().size(), all);
  }
}

TEST_F(LayoutsTest, WhatTheServiceRefusesWaitsOnTheDevice) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }));
  const std::string name = storedLayouts().getCurrentConfigName(), edited = layoutWith("", R"(,"isTouchMode":true)");
  ASSERT_TRUE(rests());
  // The refused save stays on the device, and the message says that it isn't synchronised yet.
  client.web.refuseNext("setting/set_handle_setting", 1, "no");
  storedLayouts().saveCurrent(edited);
  announceSavedLayout();
  ASSERT_TRUE(waitFor([&] { return !toasts->empty(); }));
  EXPECT_EQ(toasts->back(), tr("game_vgc_save_unsynced"));

  // Unlike an edit made without the list, this one was based on the service's layout, so it
  // replaces its namesake and there are two layouts, not three.
  client.web.withState(
      [&](demo::State& state) { state.controllerLayouts = R"({"data":[{"other":{}},{")" + name + R"(":{}}]})"; });
  reload();
  ASSERT_TRUE(waitFor([&] { return uploaded().find("isTouchMode") != std::string::npos; }));
  EXPECT_EQ(storedLayouts().getConfig().size(), 2u) << "it replaced its namesake";
  announceSavedLayout();
  ASSERT_TRUE(waitFor([&] { return toasts->size() == 2; }));
  EXPECT_EQ(toasts->back(), tr("game_vgc_save_success"));
  // After the successful upload nothing waits any more, so a layout that another device deletes
  // must go here too instead of being sent again.
  client.web.withState([](demo::State& state) { state.controllerLayouts = R"({"data":[{"other":{}}]})"; });
  reload();
  ASSERT_TRUE(waitFor([] { return storedLayouts().isDownloaded(); }));
  EXPECT_FALSE(storedLayouts().isNameInConfig(name)) << "it has been uploaded";
}

TEST_F(LayoutsTest, WhatWaitsOnTheDeviceOutlivesALoginWithoutTheServicesList) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }));
  ASSERT_TRUE(rests());
  client.web.refuseNext("setting/set_handle_setting", 1, "no");
  storedLayouts().saveCurrent(layoutWith("", R"(,"isTouchMode":true)"));
  ASSERT_TRUE(rests());

  withholdList();
  storedLayouts().clear();  // as the end of a login does
  EXPECT_TRUE(currentLayout()->settings.isTouchMode);
  ASSERT_TRUE(open(40));
  storedLayouts().clear();
  // A second layout is saved under another name while the first still waits. It must not push the
  // first out, whose touch mode is looked for at the end.
  UserProfile::setCurrentVirtualGameControllerConfigName("another");
  storedLayouts().saveCurrent(layoutWith(""));
  ASSERT_TRUE(rests());
  client.web.endFaults();
  reload();
  EXPECT_TRUE(waitFor([&] { return uploaded().find(R"("isTouchMode":true)") != std::string::npos; }));
}

// The layout is gone from the service when its edit is saved. It comes back under its own name, as
// that is free again, and "other" stays untouched.
TEST_F(LayoutsTest, WhatAnotherDeviceDeletesDuringItsEditingReplacesNoOther) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }) && open(40));
  UserProfile::setFirstEnterVirtualGameControllerCustom(false);
  const std::string name = storedLayouts().getCurrentConfigName();
  ASSERT_TRUE(edit() && rests());
  client.web.withState([](demo::State& state) { state.controllerLayouts = R"({"data":[{"other":{"own":1}}]})"; });
  reload();
  ASSERT_TRUE(waitFor([&] { return storedLayouts().isNameInConfig("other"); }));
  ASSERT_TRUE(command("virtual_controller_save_button") && choose(tr("virtual_controller_save")));
  EXPECT_TRUE(waitFor([&] { return uploaded().find("vgc") != std::string::npos; }));
  EXPECT_THAT(uploaded(), HasSubstr(R"({"other":{"own":1}})"));
  EXPECT_EQ(storedLayouts().getCurrentConfigName(), name);
}

TEST_F(LayoutsTest, TheUploadOfAnEarlierAccountHoldsUpNoOther) {
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }));
  ASSERT_TRUE(rests());
  const int uploads = client.web.count("setting/set_handle_setting");
  client.web.spoilNext("setting/set_handle_setting", demo::Fault::Stall);
  storedLayouts().saveCurrent(layoutWith(""));
  // The upload must have reached the service before the account changes, so that it really hangs
  // while the next account loads and saves.
  ASSERT_TRUE(waitForRequest("setting/set_handle_setting", uploads + 1));
  MyUser::BeginSet();
  MyUser::setAccountID(MyUser::getAccountID() + 1);
  MyUser::EndSet();
  reload();
  ASSERT_TRUE(waitFor([] { return storedLayouts().isDownloaded(); }));
  storedLayouts().saveCurrent(layoutWith("", R"(,"isTouchMode":true)"));
  client.web.endFaults();
  EXPECT_TRUE(waitFor([&] { return uploaded().find(R"("isTouchMode":true)") != std::string::npos; }));
}

// In both rounds the service has taken the upload but the client doesn't learn of it in time, so
// the layout may still count as waiting. The first login has to settle that; otherwise the second
// would send the old text over the "newer" one.
TEST_F(LayoutsTest, WhatWasUploadedUndoesNoLaterEditOfAnotherDevice) {
  constexpr char upload[] = "setting/set_handle_setting";
  ASSERT_TRUE(ready() && waitFor([&] { return !uploaded().empty(); }));
  ASSERT_TRUE(rests());
  const std::string name = storedLayouts().getCurrentConfigName();
  const int account = MyUser::getAccountID();
  const auto logIn = [&](int id) {
    MyUser::BeginSet();
    MyUser::setAccountID(id);
    MyUser::EndSet();
    reload();
    return waitFor([] { return storedLayouts().isDownloaded(); });
  };
  for (const bool signsOut : {false, true}) {
    SCOPED_TRACE(signsOut ? "the answer comes after signing out" : "the client ends before the answer");
    client.web.spoilNext(upload, signsOut ? demo::Fault::Late : demo::Fault::LoseAnswer);
    const int uploads = client.web.count(upload);
    storedLayouts().saveCurrent(layoutWith("", R"(,"isTouchMode":true)"));
    ASSERT_TRUE(waitForRequest(upload, uploads + 1));
    // Account 0 means signed out; the late answer then arrives when its account is no longer set.
    if (signsOut) MyUser::setAccountID(0);
    client.web.endFaults();
    ASSERT_TRUE(rests());
    ASSERT_TRUE(logIn(account));

    client.web.withState([&](demo::State& state) {
      state.controllerLayouts = R"({"data":[{")" + name + R"(":)" + layoutWith("", R"(,"newer":1)") + "}]}";
    });
    ASSERT_TRUE(logIn(account));
    EXPECT_THAT(storedLayouts().getConfigByName(name), HasSubstr("newer"));
  }
}

TEST_F(LayoutsTest, OnlyTheWidgetThatAGestureBeganOnIsEdited) {
  ASSERT_TRUE(ready() && open(40));
  UserProfile::setFirstEnterVirtualGameControllerCustom(false);
  ASSERT_TRUE(edit());
  const auto sizeOf = [&](const char* name) { return client.findByName(name)->getContentSize().width; };
  const float a = sizeOf("a"), b = sizeOf("b");
  // The first finger picks "a". The second lands on "b", yet its movement resizes "a" and leaves
  // "b" as it was.
  client.touchDown(at("a"), 0);
  client.run(0.1);
  client.touchDown(at("b"), 1);
  client.run(0.1);
  client.touchMove(at("b") + Point{60, -60}, 1);
  client.run(0.1);
  client.touchUp(0);
  client.touchUp(1);
  EXPECT_NE(sizeOf("a"), a);
  EXPECT_EQ(sizeOf("b"), b);

  Node* widget = client.findByName("a");
  // The widget is put 10 units right of the pencil's edge, so the two overlap. A mere tap on it
  // must not count as a drop on the bin.
  const Point besideBin = at("pencil") + Point{client.findByName("pencil")->getContentSize().width / 2 + 10, 0};
  widget->setPosition(besideBin);
  client.tap(besideBin + Point{10, 0});
  client.run(0.1);
  EXPECT_TRUE(widget->isVisible()) << "the bin doesn't show";
}

// The file is written before ready(), because it is taken over during the login. Its text becomes
// the current layout, the file is removed and the layout is uploaded, recognised by the "own"
// member of layoutWith().
TEST_F(LayoutsTest, TheOldFileBecomesTheFirstLayout) {
  const std::string folder = files::writablePath() + "vgcCustom/", old = layoutWith("");
  ASSERT_TRUE(files::createFolder(folder) && files::write(folder + "custom1.json", old));
  ASSERT_TRUE(ready());
  EXPECT_EQ(storedLayouts().getCurrentCustomConfig()->text, old);
  EXPECT_FALSE(files::exists(folder + "custom1.json"));
  EXPECT_TRUE(waitFor([&] { return uploaded().find(R"("own":1)") != std::string::npos; }));
}

}  // namespace
