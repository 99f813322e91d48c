// The native methods of the Java classes in java/, by the names that Java looks them up with.

#include "Android/Apps.h"
#include "Android/JavaCall.h"
#include "Android/Payments.h"
#include "Android/VideoSurface.h"
#include "Android/incoming/JavaEvents.h"
#include "app_activity_AppActivity.h"
#include "app_activity_Util.h"
#include "cn_norva_client_ad_AdMobVideo.h"
#include "cn_norva_client_ad_InfoListAd.h"
#include "cn_norva_client_ad_VideoAd.h"
#include "cn_norva_client_im_ImCore.h"
#include "cn_norva_client_pay_PayPalUtils.h"
#include "cn_norva_client_wxapi_WXEntryActivity.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Tasks.h"
#include "core/events/Account.h"
#include "core/screen/AdChecks.h"
#include "core/screen/ChatIntake.h"
#include "core/user/UserProfile.h"
#include "java/JavaMachine.h"

// A misspelt name has no declaration.
#pragma GCC diagnostic error "-Wmissing-declarations"

using namespace javaEvents;

// The Java machine calls this while it loads the library. JNI_ERR makes the loading fail, so no
// other native method runs without a usable machine.
jint JNI_OnLoad(JavaVM* machine, void*) {
  return useJavaMachine(machine, java::util) ? JNI_VERSION_1_6 : JNI_ERR;
}

// --- Util

void Java_app_activity_Util_PopScene(JNIEnv*, jclass) {
  popScene();
}
void Java_app_activity_Util_SetNetworkState(JNIEnv*, jclass, jint state) {
  networkState(state);
}
// Java needs the answer as the return value, so this can't be posted; the getter runs on the
// calling thread. The same holds for the other getters here.
jboolean Java_app_activity_Util_WhetherGaming(JNIEnv*, jclass) {
  return Global::isPlaying();
}
// 0 stands for the queue for a game, any other number for the one for a battle.
void Java_app_activity_Util_ClickQueueTips(JNIEnv*, jclass, jint arena) {
  queueTipsClicked(arena != 0);
}
jint Java_app_activity_Util_GetHelperListenPort(JNIEnv*, jclass) {
  return Global::getHelperPort();
}
// Must not be posted: the main thread may be waiting in CreateSurfaceAndroid for this very
// surface, and would get to a posted call only after its wait had run out.
void Java_app_activity_Util_SetJavaSurface(JNIEnv* env, jclass, jobject surface) {
  setJavaSurface(env, surface);
}
jboolean Java_app_activity_Util_getBFModeValid(JNIEnv*, jclass) {
  return UserProfile::getBFMOn();
}
jint Java_app_activity_Util_getGamepadMode(JNIEnv*, jclass) {
  return UserProfile::getGamePadMode();
}
// Unlike the getters, changes of the profile go through the main thread. `post` keeps a reference
// to the function, which is fine for a static one.
void Java_app_activity_Util_QuitVRMode(JNIEnv*, jclass) {
  post(UserProfile::setVRMode, UserProfile::VR_OFF);
}
// The value is fixed: Java can switch the reminder off here, but not on.
void Java_app_activity_Util_SetRemindQuitFalse(JNIEnv*, jclass) {
  post(UserProfile::setRemindQuitVR, false);
}

// --- AppActivity

void Java_app_activity_AppActivity_SavePath(JNIEnv* env, jclass, jstring path) {
  // The text is copied while the call lasts, because a jstring is a local reference that ends with
  // it.
  photoSelected(toString(env, path));
}
void Java_app_activity_AppActivity_ConfigVersionInfo(JNIEnv* env, jclass, jint code, jstring name, jstring channel,
                                                     jstring buildTime) {
  // Nothing is posted, so the values have been handed over when the call returns to Java.
  Global::setVersionInfo(code, toString(env, name), toString(env, channel), toString(env, buildTime));
}
// Despite the method's name, the argument is kept as the mark of a phone.
void Java_app_activity_AppActivity_HasCamera(JNIEnv*, jclass, jboolean isPhone) {
  Utils::ISPHONE = isPhone;
}
void Java_app_activity_AppActivity_HaveMic(JNIEnv*, jclass, jboolean haveMic) {
  Global::HaveMic = haveMic;
}
void Java_app_activity_AppActivity_StartSingleGame(JNIEnv* env, jclass, jint game, jstring nickname, jstring account) {
  // Java passes the nickname before the account, but the account comes first here. Both are
  // strings, so the compiler wouldn't notice a swap.
  singleGameStart = {game, toString(env, account), toString(env, nickname)};
}
// The number reaches the listeners of `ad_show` unchanged.
void Java_app_activity_AppActivity_ShowSpotAdResult(JNIEnv*, jclass, jint result) {
  spotAdShown(result);
}
void Java_app_activity_AppActivity_ClickSpotAd(JNIEnv*, jclass) {
  post(ClickSpotAd);
}
void Java_app_activity_AppActivity_SetDeviceidPartOf(JNIEnv* env, jclass, jstring part) {
  Utils::AndroidDeviceIdPartOf = toString(env, part);
}
void Java_app_activity_AppActivity_VolumeKeyCaptured(JNIEnv*, jclass, jint key, jboolean pressed) {
  // Key 1 is volume up; any other number counts as volume down, so 0 and 2 both do.
  volumeKey(key == 1, pressed);
}
void Java_app_activity_AppActivity_MediaCodecOmxName(JNIEnv* env, jclass, jstring names) {
  hardwareDecoders(toString(env, names));
}

// --- WXEntryActivity

void Java_cn_norva_client_wxapi_WXEntryActivity_wechatCallback(JNIEnv* env, jclass, jstring code) {
  // The log tells of the arrival only, without the code.
  LOG(ERROR) << "A WeChat code arrived";
  wechatAuthorised(toString(env, code));
}
void Java_cn_norva_client_wxapi_WXEntryActivity_wechatAppLoginCallback(JNIEnv* env, jclass, jstring code) {
  // The capture is evaluated now, on Java's thread, where `env` and the string are valid. Only the
  // finished text travels to the main thread.
  postToMainThread([code = toString(env, code)] { emit(events::wechat_app_login, code); });
}

// --- ImCore

void Java_cn_norva_client_im_ImCore_LoginSuccess(JNIEnv*, jclass) {
  imLoggedIn();
}
// The number of the error is ignored and its text only logged; chatLoginFailed learns no reason.
void Java_cn_norva_client_im_ImCore_LoginError(JNIEnv* env, jclass, jint, jstring text) {
  LOG(WARNING) << "LOGIN IM ERROR.............." << toString(env, text);
  post(chatLoginFailed);
}
// Has to exist although it does nothing: Java throws an UnsatisfiedLinkError when it calls a
// native method that has no function.
void Java_cn_norva_client_im_ImCore_LogOutError(JNIEnv*, jclass, jint, jstring) {}
void Java_cn_norva_client_im_ImCore_ClearConverstationList(JNIEnv*, jclass) {
  post(ImChatClearConverstation);
}
void Java_cn_norva_client_im_ImCore_OnForceOffline(JNIEnv*, jclass) {
  post(ImUserStatusOnForceOffline);
}
void Java_cn_norva_client_im_ImCore_UserSigExpired(JNIEnv*, jclass) {
  post(ImUserStatusOnUserSigExpired);
}
void Java_cn_norva_client_im_ImCore_UpdateSendMsgStatus(JNIEnv* env, jclass, jstring id, jint status, jstring error) {
  // messageSent takes references and makes its own copies for the main thread, so these
  // temporaries may end with this statement.
  messageSent(toString(env, id), status, toString(env, error));
}
void Java_cn_norva_client_im_ImCore_MessageJson(JNIEnv* env, jclass, jstring json) {
  // The JSON travels as text here, unlike the conversations below.
  post(ImChatMessageByJson, toString(env, json));
}
void Java_cn_norva_client_im_ImCore_ConverstionAndHistory(JNIEnv* env, jclass, jstring conversations, jstring history,
                                                          jboolean queryStatus) {
  // Both lists are parsed here, on Java's thread, which spares the main thread that work. They go
  // over in a single call, so the history never arrives apart from its conversations. The
  // comparison turns the jboolean, which is a number, into a real bool for `post`.
  post(takeConversations, ptc::userinfo::from_json_array(toString(env, conversations)),
       ptc::ChatMessageEntity::from_json_array(toString(env, history)), queryStatus != JNI_FALSE);
}

// --- Advertisements

void Java_cn_norva_client_ad_InfoListAd_SetInfoListAdJson(JNIEnv* env, jclass, jstring json) {
  // Handed on unparsed.
  post(screens::SetInfoListAdJson, toString(env, json));
}
void Java_cn_norva_client_ad_VideoAd_ShowVideoAdCallback(JNIEnv*, jclass) {
  post(screens::ShowVideoAd);
}
void Java_cn_norva_client_ad_VideoAd_VideoAdAwardCallback(JNIEnv*, jclass, jint subType) {
  post(screens::VideoAdAward, int{subType});
}
void Java_cn_norva_client_ad_VideoAd_DownVideoAdApkCallback(JNIEnv*, jclass) {
  post(screens::DownVideoAdApk);
}
void Java_cn_norva_client_ad_VideoAd_CloseVideoAdCallback(JNIEnv*, jclass) {
  post(screens::CloseVideoAd);
}
void Java_cn_norva_client_ad_VideoAd_NoVideoAd(JNIEnv*, jclass) {
  post(screens::NoVideoAd);
}
void Java_cn_norva_client_ad_AdMobVideo_VideoLoading(JNIEnv*, jclass) {
  // Not wrapped in `post`: videoAdState sets its flags at once and posts the events by itself.
  videoAdState(VideoAdState::loading);
}
void Java_cn_norva_client_ad_AdMobVideo_VideoLoadFinish(JNIEnv*, jclass) {
  videoAdState(VideoAdState::finished);
}
void Java_cn_norva_client_ad_AdMobVideo_VideoLoadFaile(JNIEnv*, jclass) {
  videoAdState(VideoAdState::failed);
}

// --- PayPalUtils

void Java_cn_norva_client_pay_PayPalUtils_PayPalSdkPaySuccessCallback(JNIEnv* env, jclass, jstring payment,
                                                                      jstring order) {
  // PayPalSdkPayCallBack takes references; `post` owns the two texts until it has returned.
  post(PayPalSdkPayCallBack, toString(env, payment), toString(env, order));
}
