/*
 * Implements the part of JNI that static calls need, without a Java machine. Handles are addresses
 * of counted objects that hold UTF-16 text, and method ids are addresses of entries in the method
 * map. A caller finds a class, then a method, and calls it; the arguments are unpacked by the
 * signature and passed to the registered function, whose jvalue is cut down to the type asked for.
 * Methods, classes and the recorder are shared under one mutex, which is released before any
 * outside function runs. Local references and the pending exception belong to the single thread.
 */
#include "java/JavaHost.h"

#include <glog/logging.h>

#include <algorithm>
#include <array>
#include <bit>
#include <cstdarg>
#include <map>
#include <mutex>
#include <optional>
#include <tuple>
#include <utility>

#include "base/Ref.h"
#include "base/Unicode.h"

namespace engine {

namespace {

/// What stands behind every handle: a text, or a class by its name.
struct Object : Ref {
  explicit Object(std::u16string units) : units(std::move(units)) {}
  std::string text() const { return utf16ToUtf8(units); }
  // Constant, so threads that share a handle can read the text without a lock.
  const std::u16string units;
};

// A handle is simply the object's address under another type, so null stays null both ways.
Object* objectOf(jobject handle) {
  return reinterpret_cast<Object*>(handle);
}
template <class Handle = jobject>
Handle handleOf(Object* object) {
  return reinterpret_cast<Handle>(object);
}

/// Handles that the thread hasn't dropped yet; they end with it.
std::vector<RefPtr<Object>>& locals() {
  // Each entry holds one count. An object referenced twice by the thread stands here twice.
  thread_local std::vector<RefPtr<Object>> objects;
  return objects;
}

template <class Handle>
Handle newLocal(std::u16string units) {
  // The list owns the new object, so the handle is good until it is deleted or the thread ends,
  // unless a global reference keeps the object longer.
  locals().push_back(RefPtr<Object>::adopt(new Object(std::move(units))));
  return handleOf<Handle>(locals().back().get());
}

/// The exception that the thread hasn't cleared yet.
std::optional<std::string>& pending() {
  thread_local std::optional<std::string> exception;
  return exception;
}

// The functions that inspect or clear an exception, and those that add or drop references, don't
// call this, so a caller can still tidy up after a throw.
void checkNothingPending() {
  CHECK(!pending()) << "JNI call with an exception pending: " << *pending();
}

/// Each UTF-16 unit stands alone there, in three bytes at most.
std::u16string fromModifiedUtf8(const char* text) {
  std::u16string units;
  for (auto* byte = reinterpret_cast<const unsigned char*>(text); *byte;) {
    // The leading bits give the number of bytes that follow: 110 means one, 1110 means two. A
    // stray following byte and the start of a four-byte sequence both give -1 and end the program.
    int more = *byte < 0x80 ? 0 : *byte >> 5 == 6 ? 1 : *byte >> 4 == 14 ? 2 : -1;
    CHECK(more >= 0) << "JNI text that is not modified UTF-8";
    // Keeps the payload of the first byte: seven bits alone, five before one more byte, four
    // before two. For C3 A9 that is 3, and 3 << 6 | 0x29 gives E9, the letter é.
    char16_t unit = *byte++ & (more == 0 ? 0x7F : 0x3F >> more);
    for (; more > 0; --more) {
      // Also catches a text that stops in mid-sequence: its closing zero fails the test, so
      // nothing behind it is read.
      CHECK(*byte >> 6 == 2) << "JNI text that is not modified UTF-8";
      unit = static_cast<char16_t>(unit << 6 | (*byte++ & 0x3F));
    }
    units += unit;
  }
  return units;
}

/// One letter for each argument; whatever isn't a plain value is 'L'.
std::string argumentTypes(const std::string& signature) {
  // "(Ljava/lang/String;[IZ)V" gives "LLZ": the class name is skipped up to its semicolon, and an
  // array counts as one object whatever its elements are. An empty signature gives no letters.
  std::string types;
  const size_t end = signature.find(')');
  for (size_t i = 1; i < end && i < signature.size(); ++i) {
    const size_t first = i;
    while (signature[i] == '[' && i + 1 < end) ++i;
    types += first != i ? 'L' : signature[i];
    // The search gives npos when the semicolon is missing; the minimum then stops the loop at the
    // bracket.
    if (signature[i] == 'L') i = std::min(signature.find(';', i), end);
  }
  return types;
}

}  // namespace

struct JavaHost::State {
  using Key = std::tuple<std::string, std::string, std::string>;  // class, method, signature

  // Guards the members below. It isn't recursive, so registered functions and the recorder must
  // run with it released, or their own use of JavaHost would block.
  std::mutex mutex;
  std::map<Key, Method> methods;  // entries stay, empty ones too: their addresses are the method ids
  // Entries are never removed, so a class handle is good for the whole process, and the same name
  // gives the same handle.
  std::map<std::string, RefPtr<Object>> classes;
  std::function<void(const Call&)> recorder;
};

/// The functions behind JNIEnv.
struct Environment {
  using Entry = std::pair<const JavaHost::State::Key, JavaHost::Method>;

  static JavaHost::State& state() { return *JavaHost::getInstance().state_; }

  static jint JNICALL GetVersion(JNIEnv*) { return JNI_VERSION_1_6; }

  static jclass JNICALL FindClass(JNIEnv*, const char* name) {
    checkNothingPending();
    std::lock_guard lock(state().mutex);
    // Every name is found, even one without methods; what is missing shows only when a method is
    // looked up. The handle isn't among the thread's locals, so deleting it as a local reference
    // changes nothing.
    auto& object = state().classes[name];
    if (!object) object = RefPtr<Object>::adopt(new Object(utf8ToUtf16(name)));
    return handleOf<jclass>(object.get());
  }

  static jmethodID JNICALL GetStaticMethodID(JNIEnv*, jclass owner, const char* name, const char* signature) {
    checkNothingPending();
    std::unique_lock lock(state().mutex);
    const std::string className = objectOf(owner)->text();
    const auto found = state().methods.find({className, name, signature});
    // The address of the map's entry is the id. An entry that was emptied by remove() or clear()
    // counts as missing.
    if (found != state().methods.end() && found->second) return reinterpret_cast<jmethodID>(&*found);
    const auto recorder = state().recorder;
    lock.unlock();
    if (recorder) recorder({className, name, signature, {}, {}});
    // The caller has to clear this before its next call, just as with a real machine.
    pending() = "NoSuchMethodError: " + std::string(name);
    return nullptr;
  }

  static jvalue invoke(jmethodID id, const jvalue* arguments) {
    checkNothingPending();
    if (!id) {
      LOG(ERROR) << "A Java method was called that had not been found";
      return JavaHost::none();
    }
    const auto& [key, entry] = *reinterpret_cast<const Entry*>(id);
    JavaHost::Call call;
    std::tie(call.className, call.method, call.signature) = key;
    const std::string types = argumentTypes(call.signature);
    // JNI passes no count, so the signature alone says how many values to read.
    call.arguments.assign(arguments, arguments + types.size());
    for (size_t i = 0; i < types.size(); ++i) {
      const Object* object = types[i] == 'L' ? objectOf(arguments[i].l) : nullptr;
      // Every argument gets a text, empty for numbers and for null, so positions agree: for
      // "(ILjava/lang/String;)V" the text is at index 1.
      call.texts.push_back(object ? object->text() : "");
    }
    std::unique_lock lock(state().mutex);
    const auto recorder = state().recorder;
    // A copy, taken under the lock: another thread may replace or empty the entry while the
    // function runs.
    const JavaHost::Method method = entry;
    lock.unlock();
    if (recorder) recorder(call);
    try {
      // The function may have been removed since the lookup. The call then gives null, 0 or false.
      if (method) return method(call);
    } catch (const std::exception& thrown) {
      // Kept as the thread's pending exception, because the caller looks for it with
      // ExceptionCheck after the call.
      pending() = thrown.what();
    }
    return JavaHost::none();
  }

  static jvalue invoke(jmethodID id, va_list list) {
    std::vector<jvalue> arguments;
    // A null id has no signature to read. The list then stays untouched, and the other overload
    // logs the error.
    const std::string signature = id ? std::get<2>(reinterpret_cast<const Entry*>(id)->first) : "";
    for (const char type : argumentTypes(signature)) {
      jvalue value = JavaHost::none();
      switch (type) {
        case 'L':
          value.l = va_arg(list, jobject);
          break;
        case 'J':
          value.j = va_arg(list, jlong);
          break;
        case 'D':
          value.d = va_arg(list, double);
          break;
        case 'F':
          // C++ widens a float to a double when it passes through "...", so it has to be read back
          // as one.
          value.f = static_cast<jfloat>(va_arg(list, double));
          break;
        case 'Z':
          value.z = va_arg(list, int) != 0;
          break;
        default:
          // Int and the smaller whole types arrive here, all widened to int by the variable
          // argument list.
          value.i = va_arg(list, jint);
      }
      arguments.push_back(value);
    }
    return invoke(id, arguments.data());
  }

  // The three ways JNI passes arguments, for one result type. The member pointer picks the field
  // of the union that holds the result.
  template <class Result, auto member>
  struct CallStatic {
    static Result JNICALL withValues(JNIEnv*, jclass, jmethodID id, const jvalue* arguments) {
      return static_cast<Result>(invoke(id, arguments).*member);
    }
    static Result JNICALL withList(JNIEnv*, jclass, jmethodID id, va_list arguments) {
      return static_cast<Result>(invoke(id, arguments).*member);
    }
    static Result JNICALL withArguments(JNIEnv*, jclass, jmethodID id, ...) {
      va_list list;
      va_start(list, id);
      const jvalue result = invoke(id, list);
      va_end(list);
      return static_cast<Result>(result.*member);
    }
  };

  static jstring JNICALL NewString(JNIEnv*, const jchar* units, jsize length) {
    checkNothingPending();
    return newLocal<jstring>({units, units + length});
  }
  static jstring JNICALL NewStringUTF(JNIEnv*, const char* bytes) {
    checkNothingPending();
    return bytes ? newLocal<jstring>(fromModifiedUtf8(bytes)) : nullptr;
  }
  static jsize JNICALL GetStringLength(JNIEnv*, jstring text) {
    checkNothingPending();
    return static_cast<jsize>(objectOf(text)->units.size());
  }
  static void JNICALL GetStringRegion(JNIEnv*, jstring text, jsize first, jsize length, jchar* units) {
    checkNothingPending();
    // Writes no closing zero; the caller provides room for the units it asks for.
    std::ranges::copy(objectOf(text)->units.substr(first, length), units);
  }

  static jobject JNICALL NewLocalRef(JNIEnv*, jobject object) {
    // Gives the same handle with one more entry in the list, so each reference needs its own
    // delete.
    if (object) locals().emplace_back(objectOf(object));
    return object;
  }
  static void JNICALL DeleteLocalRef(JNIEnv*, jobject object) {
    // Takes the newest entry for the object and leaves older ones alone. Null, class handles and
    // handles of other threads aren't found and are ignored.
    const auto found = std::find(locals().rbegin(), locals().rend(), objectOf(object));
    // A reverse iterator's base lies one element further on, so the step to the next one makes it
    // point at the element found.
    if (found != locals().rend()) locals().erase(std::next(found).base());
  }
  static jobject JNICALL NewGlobalRef(JNIEnv*, jobject object) {
    // A global reference is a bare count on the object, tied to no thread. DeleteGlobalRef has to
    // give it back.
    if (object) objectOf(object)->retain();
    return object;
  }
  static void JNICALL DeleteGlobalRef(JNIEnv*, jobject object) {
    if (object) objectOf(object)->release();
  }
  // Compares identity: two texts with equal letters are different objects.
  static jboolean JNICALL IsSameObject(JNIEnv*, jobject a, jobject b) { return a == b; }

  static jboolean JNICALL ExceptionCheck(JNIEnv*) { return pending().has_value(); }
  static jthrowable JNICALL ExceptionOccurred(JNIEnv*) {
    // The throwable is a text that holds the message. The exception stays pending until
    // ExceptionClear.
    return pending() ? newLocal<jthrowable>(utf8ToUtf16(*pending())) : nullptr;
  }
  static void JNICALL ExceptionClear(JNIEnv*) { pending().reset(); }

  template <size_t slot>
  static void* JNICALL missing() {
    // Each slot has its own instance of this function, so the log can tell which entry of the
    // table was called.
    LOG(ERROR) << "JNI function " << slot << " doesn't exist on this machine";
    return nullptr;
  }

  using Table = std::remove_cvref_t<decltype(*JNIEnv::functions)>;  // its name isn't the same everywhere
  static Table table() {
    // The table consists of pointers alone, so its size gives the number of slots. All are filled
    // with missing() first, and the assignments below replace those that exist here; a new
    // function has to be added there, too.
    constexpr size_t size = sizeof(Table) / sizeof(void*);
    auto table = []<size_t... slots>(std::index_sequence<slots...>) {
      return std::bit_cast<Table>(std::array<void* (*)(), size>{&missing<slots>...});
    }
    (std::make_index_sequence<size>());
    table.GetVersion = GetVersion;
    table.FindClass = FindClass;
    table.GetStaticMethodID = GetStaticMethodID;
    table.NewStringUTF = NewStringUTF;
    table.NewString = NewString;
    table.GetStringRegion = GetStringRegion;
    table.GetStringLength = GetStringLength;
    table.NewLocalRef = NewLocalRef;
    table.DeleteLocalRef = DeleteLocalRef;
    table.NewGlobalRef = NewGlobalRef;
    table.DeleteGlobalRef = DeleteGlobalRef;
    table.IsSameObject = IsSameObject;
    table.ExceptionCheck = ExceptionCheck;
    table.ExceptionOccurred = ExceptionOccurred;
    table.ExceptionClear = ExceptionClear;
#define CALL_STATIC(Type, Result, member)                                              \
  table.CallStatic##Type##Method = CallStatic<Result, &jvalue::member>::withArguments; \
  table.CallStatic##Type##MethodV = CallStatic<Result, &jvalue::member>::withList;     \
  table.CallStatic##Type##MethodA = CallStatic<Result, &jvalue::member>::withValues;
    // Void has no field of its own. It names l only to fill the parameter, and the cast to void
    // drops the value.
    CALL_STATIC(Void, void, l)
    CALL_STATIC(Object, jobject, l)
    CALL_STATIC(Boolean, jboolean, z)
    CALL_STATIC(Int, jint, i)
    CALL_STATIC(Long, jlong, j)
    CALL_STATIC(Float, jfloat, f)
    CALL_STATIC(Double, jdouble, d)
#undef CALL_STATIC
    return table;
  }
};

JavaHost::JavaHost() : state_(new State) {}

JavaHost& JavaHost::getInstance() {
  static auto* host = new JavaHost;
  return *host;
}

void JavaHost::set(const std::string& className, const std::string& method, const std::string& signature,
                   Method function) {
  std::lock_guard lock(state_->mutex);
  // Assigns in place, so an id that was looked up earlier calls the new function from now on.
  state_->methods[{className, method, signature}] = std::move(function);
}

void JavaHost::remove(const std::string& className, const std::string& method) {
  std::lock_guard lock(state_->mutex);
  // Empties every overload, whatever its signature. Erasing the entries would leave ids that
  // callers still hold pointing at freed memory.
  for (auto& [key, function] : state_->methods)
    if (std::get<0>(key) == className && std::get<1>(key) == method) function = nullptr;
}

void JavaHost::clear() {
  std::lock_guard lock(state_->mutex);
  // The classes stay, since their handles may still be held.
  for (auto& [key, function] : state_->methods) function = nullptr;
  state_->recorder = nullptr;
}

void JavaHost::setRecorder(std::function<void(const Call&)> recorder) {
  std::lock_guard lock(state_->mutex);
  state_->recorder = std::move(recorder);
}

jvalue JavaHost::none() {
  jvalue value;
  // The widest whole-number member, so every byte that another member could read becomes zero.
  value.j = 0;
  return value;
}

jvalue JavaHost::newString(const std::string& text) {
  jvalue value = none();
  // Makes a local reference of the calling thread, and like any JNI call it needs a thread without
  // a pending exception.
  value.l = toJavaString(getInstance().env(), text);
  return value;
}

jvalue JavaHost::number(jint value) {
  jvalue result = none();
  result.i = value;
  return result;
}

jvalue JavaHost::flag(bool value) {
  jvalue result = none();
  result.z = value;
  return result;
}

JNIEnv* JavaHost::env() {
  static const auto functions = Environment::table();
  // One environment serves all threads, because what differs between them is thread-local. It
  // points to the table, which therefore has to be static as well.
  static JNIEnv environment{&functions};
  return &environment;
}

}  // namespace engine
