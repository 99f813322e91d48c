#pragma once

#include "core/Base.h"
#include "java/JavaHost.h"

/// Calls of static Java methods, from any thread. The JNI signature follows from the types: void, bool, int, float and
/// std::string.
namespace java {

inline constexpr char util[] = "app/activity/Util";
inline constexpr char activity[] = "app/activity/AppActivity";

/// The arguments of one call. Texts end with it.
class Arguments {
 public:
  explicit Arguments(JNIEnv* env) : env_(env) {}
  Arguments(const Arguments&) = delete;
  Arguments& operator=(const Arguments&) = delete;
  ~Arguments() {
    for (const jobject text : texts_) env_->DeleteLocalRef(text);
  }

  void add(bool value) { values_.push_back({.z = value}); }
  void add(int value) { values_.push_back({.i = value}); }
  void add(float value) { values_.push_back({.f = value}); }
  void add(const std::string& text) {
    texts_.push_back(env_->NewStringUTF(text.c_str()));
    values_.push_back({.l = texts_.back()});
  }
  const jvalue* data() const { return values_.data(); }

 private:
  JNIEnv* env_;
  std::vector<jvalue> values_;
  std::vector<jobject> texts_;
};

template <class T>
const char* signatureOf() {
  if constexpr (std::is_void_v<T>) return "V";
  if constexpr (std::is_same_v<T, bool>) return "Z";
  if constexpr (std::is_same_v<T, int>) return "I";
  if constexpr (std::is_same_v<T, float>) return "F";
  if constexpr (std::is_same_v<T, std::string>) return "Ljava/lang/String;";
}

template <class... Types>
bool find(JavaMethod& target, const std::string& className, const std::string& method, const char* result) {
  return findJavaMethod(target, className, method, "(" + (std::string() + ... + signatureOf<Types>()) + ")" + result);
}

/// Does nothing when there is no such method, which is normal.
template <class... Types>
void call(const std::string& className, const std::string& method, const Types&... arguments) {
  JavaMethod target;
  if (!find<Types...>(target, className, method, "V")) return;
  Arguments values(target.env);
  (values.add(arguments), ...);
  target.env->CallStaticVoidMethodA(target.classId, target.methodId, values.data());
}

/// Gives the fallback when there is no such method.
template <class Result, class... Types>
Result ask(const Result& fallback, const std::string& className, const std::string& method, const Types&... arguments) {
  JavaMethod target;
  if (!find<Types...>(target, className, method, signatureOf<Result>())) return fallback;
  JNIEnv* env = target.env;
  Arguments values(env);
  (values.add(arguments), ...);
  if constexpr (std::is_same_v<Result, bool>) {
    return env->CallStaticBooleanMethodA(target.classId, target.methodId, values.data());
  } else if constexpr (std::is_same_v<Result, int>) {
    return env->CallStaticIntMethodA(target.classId, target.methodId, values.data());
  } else {
    const jobject text = env->CallStaticObjectMethodA(target.classId, target.methodId, values.data());
    const std::string result = toString(env, static_cast<jstring>(text));
    env->DeleteLocalRef(text);
    return result;
  }
}

}  // namespace java
