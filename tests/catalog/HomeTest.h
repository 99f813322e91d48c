#pragma once

#include "catalog/home/HomePageScene.h"
#include "catalog/home/HomepageTabItem.h"
#include "catalog/home/HomepageTabPage.h"
#include "catalog/home/HomepageTabWidget.h"
#include "core/DBUtil.h"
#include "core/NodeTools.h"
#include "core/NumberedActions.h"
#include "core/entries/Lobby.h"
#include "core/entries/Social.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "net/NetImageCache.h"
#include "tasks/ReddotManager.h"
#include "ui/WebTest.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"

/// A home page as the service of the test describes it.
class HomeTest : public WebTest {
 protected:
  explicit HomeTest(Driver::Renderer renderer = Driver::Renderer::none) : WebTest(renderer) {
    NorvaLanguage::getInstance()->setLanguage("zh-CN");
    SpriteFrameCache::getInstance().addSheet("image/texturepacker.plist");
    FocusManager::getInstance()->StartWorking();
    DBUtil::getInstance()->openDB();
    screens::createAccountStatus = [] { return make<Node>(); };
    screens::createChatNotice = [] { return make<Node>(); };
    clientActions().add({action}, [this](const std::string& parameters) { opened.push_back(parameters); });
    replies["index"] = content({tab("甲", 1, {module({item(0, 0)})}), tab("乙", 2, {module({item(0, 0)})}),
                                tab("丙", 3, {module({item(0, 0)})})});
  }
  ~HomeTest() override {
    DBUtil::getInstance()->closeDB();
    ReddotManager::Destroy();
    FocusManager::Destroy();
    NetImageCache::Destroy();
    MyUser::Reset();
  }

  static constexpr int action = 9001;

  static std::string join(const std::vector<std::string>& parts) {
    std::string all;
    for (const std::string& part : parts) all += (all.empty() ? "" : ",") + part;
    return all;
  }
  static std::string content(const std::vector<std::string>& tabs, int selected = 1) {
    return sf(R"({"ret":0,"content":{"default_select_id":%d,"tabpage":[%s]}})", selected, join(tabs));
  }
  static std::string tab(const std::string& name, int id, const std::vector<std::string>& modules,
                         const std::string& more = "") {
    return sf(R"({"name":"%s","banner_tab_id":%d,"module":[%s]%s})", name, id, join(modules), more);
  }
  static std::string module(const std::vector<std::string>& items, int width = 400, const std::string& more = "") {
    return sf(R"({"width":%d,"item":[%s]%s})", width, join(items), more);
  }
  static std::string item(int x, int y, const std::string& more = "", int width = 390, int height = 260) {
    return sf(R"({"item_id":7,"x":%d,"y":%d,"width":%d,"height":%d,"function":%d,"param":"{}","image":""%s})", x, y,
              width, height, action, more);
  }

  /// Shows the page and waits for its tabs.
  HomePageScene* openHome() {
    HomePageScene* home = HomePageScene::create();
    Director::getInstance().pushScene(home);
    EXPECT_TRUE(stage.runUntil([&] { return tabs() && HomePageScene::s_LoadAdvertListFinish; }));
    settle();
    return home;
  }
  /// As a user has who has pressed a key before: the first direction after a touch only shows the focus.
  void takeUpKeys() { stage.key(KEY_DOWN_ARROW); }
  /// Waits until the service has answered.
  void settle() {
    stage.run();
    EXPECT_TRUE(stage.runUntil([&] { return !stage.find<LoadingDialog>(); }));
    stage.run(0.5);
  }
  HomepageTabWidget* tabs() { return stage.find<HomepageTabWidget>(); }
  std::vector<HomepageTabItem*> items(int tabIndex) {
    std::vector<HomepageTabItem*> found;
    FindAllNodeWithNode(
        tabs()->getNode(tabIndex),
        [&](Node* node) {
          if (auto* item = dynamic_cast<HomepageTabItem*>(node)) found.push_back(item);
        },
        true);
    return found;
  }

  std::vector<std::string> opened;  ///< the parameters of the tiles that were clicked
};
