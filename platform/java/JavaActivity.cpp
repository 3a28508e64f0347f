/*
 * Carries calls from the game to static Java methods, and events from Java back to the game.
 * JavaActivity::call gets the thread's JNIEnv and opens a frame of local references; callInFrame
 * finds the method, converts the arguments and makes the call. In the other direction the exported
 * functions copy their arguments into C++ values, and tell posts them to the scheduler. JNI_OnLoad
 * has to come first, since it creates the JavaActivity with its class reference.
 */
#include "java/JavaActivity.h"

#include "engine/Scheduler.h"

namespace device {

namespace {

constexpr jint kVersion = JNI_VERSION_1_6;
constexpr char kClass[] = "org/gantrel/cpp/AppActivity";
// Room for the references that one call makes: toJava leaves four per text and a text answer takes
// four more, so two text arguments and a text answer need 12.
constexpr jint kLocalReferences = 32;

// Texts go through byte arrays: what JNI itself calls UTF-8 is another encoding for emoji and zeros.
jstring toJava(JNIEnv& env, const std::string& text) {
    const auto length = static_cast<jsize>(text.size());
    const jbyteArray bytes = env.NewByteArray(length);
    env.SetByteArrayRegion(bytes, 0, length, reinterpret_cast<const jbyte*>(text.data()));
    const jclass type = env.FindClass("java/lang/String");
    const jmethodID make = env.GetMethodID(type, "<init>", "([BLjava/lang/String;)V");
    return static_cast<jstring>(env.NewObject(type, make, bytes, env.NewStringUTF("UTF-8")));
}

// A null text and one that can't be converted both come back empty. The length is in bytes, so
// zeros inside the text are kept.
std::string fromJava(JNIEnv& env, jobject text) {
    if (!text) return {};
    const jclass type = env.FindClass("java/lang/String");
    const jmethodID getBytes = env.GetMethodID(type, "getBytes", "(Ljava/lang/String;)[B");
    const auto bytes =
        static_cast<jbyteArray>(env.CallObjectMethod(text, getBytes, env.NewStringUTF("UTF-8")));
    if (env.ExceptionCheck() || !bytes) return {};
    std::string result(static_cast<size_t>(env.GetArrayLength(bytes)), '\0');
    env.GetByteArrayRegion(bytes, 0, static_cast<jsize>(result.size()),
                           reinterpret_cast<jbyte*>(result.data()));
    return result;
}

Value callStatic(JNIEnv& env, jclass type, jmethodID method, char result, const jvalue* arguments) {
    if (result == 'I') return env.CallStaticIntMethodA(type, method, arguments);
    if (result == 'V') {
        env.CallStaticVoidMethodA(type, method, arguments);
        return {};
    }
    const jobject text = env.CallStaticObjectMethodA(type, method, arguments);
    return env.ExceptionCheck() ? Value() : fromJava(env, text);
}

// An empty optional means that the method wasn't found or that it threw; a void method that
// succeeds still gives a Value.
std::optional<Value> callInFrame(JNIEnv& env, jclass type, const std::string& name,
                                 const std::string& signature, const std::vector<Value>& arguments) {
    const jmethodID method = env.GetStaticMethodID(type, name.c_str(), signature.c_str());
    if (!method) {
        env.ExceptionClear();  // Java calls it an error; here it is an answer
        return std::nullopt;
    }
    std::vector<jvalue> values(arguments.size());
    for (size_t i = 0; i < arguments.size(); ++i) {
        if (const auto* text = std::get_if<std::string>(&arguments[i])) {
            values[i].l = toJava(env, *text);
        } else {
            values[i].i = std::get<int>(arguments[i]);
        }
    }
    // The character after the bracket is the return type: V in (Ljava/lang/String;I)V.
    const Value answer = callStatic(env, type, method, signature[signature.find(')') + 1], values.data());
    return env.ExceptionCheck() ? std::nullopt : std::optional(answer);
}

}  // namespace

std::optional<Value> JavaActivity::call(std::string_view method, std::string_view signature,
                                        const std::vector<Value>& arguments) {
    void* found = nullptr;
    if (machine_->GetEnv(&found, kVersion) != JNI_OK) return std::nullopt;  // a thread that Java doesn't know
    JNIEnv& env = *static_cast<JNIEnv*>(found);
    if (env.PushLocalFrame(kLocalReferences) != JNI_OK) return std::nullopt;
    auto answer = callInFrame(env, class_, std::string(method), std::string(signature), arguments);
    if (env.ExceptionCheck()) {
        env.ExceptionDescribe();
        env.ExceptionClear();
    }
    // The answer holds C++ copies, so it outlives the references freed here. Without the frame
    // they would pile up on a thread that stays in native code.
    env.PopLocalFrame(nullptr);
    return answer;
}

namespace {

// The activity may call from any of its threads; the game hears of it on the engine's.
template <class Event, class... Values>
void tell(Event ActivityEvents::*event, Values... values) {
    engine::Scheduler::instance().post([event, values...] {
        // The handler is looked up when the task runs, so it is the one set by then; without one
        // the event is dropped.
        const auto& heard = Activity::events().*event;
        if (heard) heard(values...);
    });
}

}  // namespace

}  // namespace device

using device::ActivityEvents;
using device::fromJava;
using device::tell;

extern "C" {

JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*) {
    void* found = nullptr;
    if (machine->GetEnv(&found, device::kVersion) != JNI_OK) return JNI_ERR;
    auto* env = static_cast<JNIEnv*>(found);
    // JNI_OnLoad runs with the class loader that loaded the library, so FindClass can see the
    // app's own classes here.
    const jclass type = env->FindClass(device::kClass);
    if (!type) return JNI_ERR;
    // The local reference dies when this function returns, so the activity keeps a global one.
    device::Activity::use(
        std::make_unique<device::JavaActivity>(machine, static_cast<jclass>(env->NewGlobalRef(type))));
    return device::kVersion;
}

// Java links these functions by the package, class and method in their names, so a rename must be
// made on both sides. The strings are converted before posting, since a jstring is good only
// during this call and on this thread.
JNIEXPORT void JNICALL Java_org_gantrel_cpp_AppActivity_sendverification(JNIEnv* env, jclass, jint result,
                                                                         jstring data, jstring signature,
                                                                         jstring billing) {
    tell(&ActivityEvents::purchaseEnded, static_cast<int>(result), fromJava(*env, data),
         fromJava(*env, signature), fromJava(*env, billing));
}

JNIEXPORT void JNICALL Java_org_gantrel_cpp_AppActivity_ComsumeTJ(JNIEnv* env, jclass, jstring name,
                                                                  jstring value) {
    tell(&ActivityEvents::statistics, fromJava(*env, name), fromJava(*env, value));
}

JNIEXPORT void JNICALL Java_org_gantrel_cpp_AppActivity_PaySurvery(JNIEnv* env, jclass, jstring first,
                                                                   jstring second) {
    tell(&ActivityEvents::surveyAnswered, fromJava(*env, first), fromJava(*env, second));
}

JNIEXPORT void JNICALL Java_org_gantrel_cpp_AppActivity_ADCallback(JNIEnv*, jclass, jint result) {
    tell(&ActivityEvents::advertEnded, static_cast<int>(result));
}

JNIEXPORT void JNICALL Java_org_gantrel_cpp_AppActivity_SendMyIP(JNIEnv* env, jclass, jstring address) {
    tell(&ActivityEvents::addressKnown, fromJava(*env, address));
}
}
