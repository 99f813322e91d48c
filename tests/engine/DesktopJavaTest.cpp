/*
 * Calls Java methods by class, name and signature as the client would, and gathers what comes back
 * through the exported C functions in the shared list `answers`. Replies to the network and advert
 * calls arrive only while the driver runs, whereas the device ID is returned by the call itself.
 * Both tests install the Java side first and clear the host at the end.
 */
#include "host/DesktopJava.h"

#include <gtest/gtest.h>

#include "java/JavaHost.h"
#include "scene/Director.h"
#include "scene/VirtualScene.h"
#include "testing/Driver.h"

using namespace engine;

namespace {

std::vector<std::string> answers;

std::string call(const std::string& className, const std::string& name, const std::string& signature,
                 const std::string& argument = "") {
  JavaMethod method;
  // A failed lookup gives the text "missing", so no call is made through an unset method.
  if (!findJavaMethod(method, className, name, signature)) return "missing";
  const jstring text = method.env->NewStringUTF(argument.c_str());
  const jobject result = method.env->CallStaticObjectMethod(method.classId, method.methodId, text);
  return toString(method.env, static_cast<jstring>(result));
}

}  // namespace

// What the client exports.
extern "C" {
// JNI finds these functions by name: Java_, the class path with underscores, then the method.
// Without extern "C" the names would be mangled and not be found.
void Java_app_activity_Util_SetNetworkState(JNIEnv*, jclass, jint state) {
  answers.push_back("network " + std::to_string(state));
}
void Java_app_activity_AppActivity_ShowSpotAdResult(JNIEnv*, jclass, jint result) {
  answers.push_back("spot " + std::to_string(result));
}
void Java_cn_norva_client_ad_InfoListAd_SetInfoListAdJson(JNIEnv* env, jclass, jstring json) {
  answers.push_back("list " + toString(env, json));
}
}

TEST(DesktopJavaTest, AnswersLaterAndWithNoAdverts) {
  Driver driver;
  installDesktopJava();
  answers.clear();
  call("app/activity/Util", "RegistNetworkStateListener", "()V");
  call("app/activity/AppActivity", "ShowSpotAd", "()V");
  call("cn/norva/client/ad/InfoListAd", "GetInfoListAd", "()V");
  call("cn/norva/client/ad/VideoAd", "ShowVideoAd", "()V");  // nobody listens
  EXPECT_TRUE(answers.empty()) << "the client may hold a lock while it asks";
  driver.run();
  EXPECT_EQ(answers, (std::vector<std::string>{"network 1", "spot 0", "list []"}));
  JavaHost::getInstance().clear();
}

TEST(DesktopJavaTest, TheDeviceKeepsItsNamesAndShowsToasts) {
  Driver driver;
  Director::getInstance().runWithScene(make<NorvaVirtualScene>());
  installDesktopJava();
  const std::string text = "()Ljava/lang/String;", util = "app/activity/Util";
  const std::string id = call(util, "GenerateDeviceID", text);
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(call(util, "GenerateDeviceID", text), id);
  EXPECT_NE(call(util, "GenerateNewDeviceID", text), id);
  call(util, "PopToast", "(Ljava/lang/String;)V", "保存成功");
  call(util, "PopToast", "(Ljava/lang/String;)V", "保存失败");
  driver.run(1);
  EXPECT_TRUE(driver.findByText("保存失败"));
  EXPECT_FALSE(driver.findByText("保存成功")) << "one at a time";
  // Five seconds after it was asked for, the second toast has gone by itself.
  driver.run(4);
  EXPECT_FALSE(driver.findByText("保存失败"));
  JavaHost::getInstance().clear();
}
