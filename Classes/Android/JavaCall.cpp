/*
 * Turns a call with C++ values into a static JNI call and its answer back into a C++ value. The
 * alternative that each Value holds chooses the signature, the member of the jvalue and the kind
 * of JNI call. Local references made on the way are gathered in a Locals and dropped when it ends,
 * whichever way the call leaves.
 */
#include "Android/JavaCall.h"

#include "core/Base.h"
#include "java/JavaMachine.h"

namespace java {

namespace {

/// Drops what a call made in the Java machine: a thread that never returns to it would run out of places.
class Locals {
 public:
  explicit Locals(JNIEnv* env) : env_(env) {}
  Locals(const Locals&) = delete;
  Locals& operator=(const Locals&) = delete;
  ~Locals() {
    for (const jobject object : objects_) env_->DeleteLocalRef(object);
  }
  template <class Object>
  Object keep(Object object) {
    // Null is passed through but not remembered, so callers needn't check before keeping.
    if (object) objects_.push_back(object);
    return object;
  }

 private:
  JNIEnv* env_;
  std::vector<jobject> objects_;
};

bool find(JavaMethod& method, const char* owner, const char* name, const Value& result,
          std::initializer_list<Value> arguments) {
  // Indexed by the alternative a Value holds, so the order must stay that of the variant in the
  // header.
  static constexpr const char* types[] = {"V", "Z", "I", "F", "Ljava/lang/String;"};
  std::string signature = "(";
  // An int and a text with no result give "(ILjava/lang/String;)V".
  for (const Value& argument : arguments) signature += types[argument.index()];
  return findJavaMethod(method, owner, name, signature + ")" + types[result.index()]);
}

jvalue toJava(const Value& value, JNIEnv* env, Locals& locals) {
  jvalue converted;
  converted.j = 0;  // all of it: empty braces would clear the first member alone
  if (const bool* flag = std::get_if<bool>(&value)) converted.z = *flag;
  if (const int* number = std::get_if<int>(&value)) converted.i = *number;
  if (const float* number = std::get_if<float>(&value)) converted.f = *number;
  if (const auto* text = std::get_if<std::string>(&value)) converted.l = locals.keep(toJavaString(env, *text));
  return converted;
}

}  // namespace

bool exists(const char* owner, const char* name, const Value& result, std::initializer_list<Value> arguments) {
  JavaMethod method;
  const bool found = find(method, owner, name, result, arguments);
  // This temporary ends with the statement, and the class reference is dropped at once.
  Locals(method.env).keep(method.classId);
  return found;
}

// The result passed in has two roles: its type tells what the Java method returns, and its value
// is the answer when the call fails.
Value call(const char* owner, const char* name, Value result, std::initializer_list<Value> arguments) {
  JavaMethod method;
  const bool found = find(method, owner, name, result, arguments);
  JNIEnv* env = method.env;
  Locals locals(env);
  // Kept before the check below, so that a class whose method is lacking is dropped as well.
  const jclass target = locals.keep(method.classId);
  if (!found) return result;

  std::vector<jvalue> values;
  for (const Value& argument : arguments) values.push_back(toJava(argument, env, locals));
  jvalue answer;
  if (std::holds_alternative<bool>(result))
    answer.z = env->CallStaticBooleanMethodA(target, method.methodId, values.data());
  else if (std::holds_alternative<int>(result))
    answer.i = env->CallStaticIntMethodA(target, method.methodId, values.data());
  else if (std::holds_alternative<std::string>(result))
    answer.l = env->CallStaticObjectMethodA(target, method.methodId, values.data());
  else
    env->CallStaticVoidMethodA(target, method.methodId, values.data());
  // Comes before any look at the answer, which means nothing after an exception.
  if (caughtJavaException(env, name)) return result;

  if (std::holds_alternative<bool>(result)) return answer.z != JNI_FALSE;
  if (std::holds_alternative<int>(result)) return int{answer.i};
  // The text is converted while its reference still lives; locals drops it on the way out.
  if (std::holds_alternative<std::string>(result)) return toString(env, static_cast<jstring>(locals.keep(answer.l)));
  return result;
}

}  // namespace java
