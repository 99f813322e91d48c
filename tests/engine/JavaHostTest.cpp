/*
 * Registers C++ handlers for Java methods with JavaHost, finds them through findJavaMethod and
 * calls them over JNI, then compares what the handler heard and what came back. The fixture works
 * on the one JavaHost of the process, so the handlers of a test are cleared after it. The last
 * test needs no Java: it drives Share, whose completions wait in a queue until runPosted is
 * called.
 */
#include "java/JavaHost.h"

#include <gtest/gtest.h>

#include <thread>

#include "base/MainThread.h"
#include "java/Share.h"

using namespace engine;

class JavaHostTest : public testing::Test {
 protected:
  void TearDown() override { java.clear(); }
  JavaHost& java = JavaHost::getInstance();
};

TEST_F(JavaHostTest, BringsEveryKindOfArgumentAndResult) {
  JavaHost::Call heard;
  // Counted from 0, arguments 2 and 7 are the texts and 4 is the byte array, for which null is
  // passed below.
  java.set("app/Test", "all", "(ZILjava/lang/String;F[BJDLjava/lang/String;)Ljava/lang/String;",
           [&](const JavaHost::Call& call) {
             heard = call;
             return JavaHost::newString(call.text(2) + "!");
           });
  JavaMethod method;
  ASSERT_TRUE(
      findJavaMethod(method, "app/Test", "all", "(ZILjava/lang/String;F[BJDLjava/lang/String;)Ljava/lang/String;"));
  const jstring first = toJavaString(method.env, "诺瓦🎮");
  const jstring last = method.env->NewStringUTF("");
  // The arguments go through C varargs, which convert nothing to the signature's types: the long
  // is spelt as jlong because a plain 1 would go as an int, and 1 << 40 needs more than 32 bits.
  const auto result = static_cast<jstring>(method.env->CallStaticObjectMethod(
      method.classId, method.methodId, JNI_TRUE, -7, first, 1.5f, nullptr, jlong{1} << 40, 0.25, last));
  method.env->DeleteLocalRef(first);
  method.env->DeleteLocalRef(last);
  EXPECT_EQ(toString(method.env, result), "诺瓦🎮!");
  ASSERT_EQ(heard.arguments.size(), 8u);
  EXPECT_TRUE(heard.arguments[0].z);
  EXPECT_EQ(heard.arguments[1].i, -7);
  EXPECT_EQ(heard.text(2), "诺瓦🎮") << "good after the client has dropped the text";
  EXPECT_EQ(heard.arguments[3].f, 1.5f);
  EXPECT_EQ(heard.arguments[5].j, jlong{1} << 40);
  EXPECT_EQ(heard.arguments[6].d, 0.25);
}

TEST_F(JavaHostTest, AMissingMethodIsHeardAndNotFound) {
  std::vector<std::string> heard;
  java.setRecorder([&](const JavaHost::Call& call) { heard.push_back(call.method); });
  java.set("app/Test", "volume", "()I", [](const JavaHost::Call&) { return JavaHost::number(30); });
  JavaMethod method;
  // The signature belongs to what is looked up: the name alone, with another result type, finds
  // nothing.
  EXPECT_FALSE(findJavaMethod(method, "app/Test", "volume", "()Z"));
  ASSERT_TRUE(findJavaMethod(method, "app/Test", "volume", "()I"));
  EXPECT_EQ(method.env->CallStaticIntMethod(method.classId, method.methodId), 30);
  java.remove("app/Test", "volume");
  EXPECT_FALSE(findJavaMethod(method, "app/Test", "volume", "()I"));
  EXPECT_EQ(heard, (std::vector<std::string>{"volume", "volume", "volume"}));
  EXPECT_EQ(method.env->GetFieldID(method.classId, "a", "I"), nullptr) << "what the client doesn't use gives null";
}

TEST_F(JavaHostTest, RefusesWhatACheckingMachineRefuses) {
  // This style starts the program anew for each death check instead of going on in a forked copy,
  // which matters once other threads may be running.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  JNIEnv* env = java.env();
  // The six bytes after 中 are the surrogates D83D and DE00, which together make 😀, and C0 80 is a
  // zero character. In plain UTF-8 that is 3 + 4 + 1 = 8 bytes; the length is given because the
  // literal would otherwise end at the zero.
  EXPECT_EQ(toString(env, env->NewStringUTF("中\xED\xA0\xBD\xED\xB8\x80\xC0\x80")), std::string("中😀\0", 8));
  EXPECT_DEATH(env->NewStringUTF("😀"), "not modified UTF-8");

  // The result type must be written out, since a body that only throws would be taken to return
  // void.
  java.set("app/Test", "fail", "()V", [](const JavaHost::Call&) -> jvalue { throw std::runtime_error("broken"); });
  JavaMethod method;
  ASSERT_TRUE(findJavaMethod(method, "app/Test", "fail", "()V"));
  env->CallStaticVoidMethod(method.classId, method.methodId);
  EXPECT_DEATH(env->FindClass("app/Test"), "exception pending: broken");
  // Asking also clears the exception, so the second question finds none.
  EXPECT_TRUE(caughtJavaException(env, "fail"));
  EXPECT_FALSE(caughtJavaException(env, "fail"));
}

TEST_F(JavaHostTest, AGlobalReferenceOutlivesItsThread) {
  jobject surface = nullptr;
  // A local reference ends with the thread that made it. The thread is joined before the text is
  // read, so only the global reference can still hold it.
  std::thread([&] {
    JNIEnv* env = java.env();
    surface = env->NewGlobalRef(env->NewStringUTF("surface"));
  }).join();
  EXPECT_EQ(toString(java.env(), static_cast<jstring>(surface)), "surface");
  java.env()->DeleteGlobalRef(surface);
}

TEST(ShareTest, ANewShareReplacesTheOneThatWaits) {
  Share& share = Share::getInstance();
  std::vector<std::string> done;
  const auto completion = [&](const std::string& name) {
    // The name is copied, since this function outlives the call that makes it; done is the test's
    // own list and is shared.
    return [&done, name](int platform, int status, const std::string&) {
      done.push_back(name + " " + std::to_string(platform) + " " + std::to_string(status));
    };
  };
  // Empties the queue of what earlier tests may have left, so that done hears this test only.
  runPosted();
  share.directShare(3, "text", "title", "link", "picture", completion("no host"));
  EXPECT_TRUE(done.empty()) << "never inside the call";
  runPosted();
  share.setHost([](const Share::Request&) {});
  share.directShare(1, "text", "title", "link", "picture", completion("old"));
  share.directShare(2, "text", "title", "link", "picture", completion("new"));
  // Of the three answers one arrives: platform 1 was replaced by the later share, and the second
  // answer for 2 finds nothing waiting. They come from another thread, yet done is touched only in
  // runPosted here.
  std::thread([&] {
    share.complete(1, 200, "");
    share.complete(2, 200, "");
    share.complete(2, 200, "");
  }).join();
  runPosted();
  share.setHost(nullptr);
  EXPECT_EQ(done, (std::vector<std::string>{"no host 3 0", "new 2 200"}));
}
