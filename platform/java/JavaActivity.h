#pragma once

#include <jni.h>

#include "device/Activity.h"

namespace device {

// The app's activity on a device: a Java class whose static methods are found by name and signature. It loads
// the game as a library and tells it of events through the exported functions in JavaActivity.cpp.
class JavaActivity : public Activity {
  public:
    JavaActivity(JavaVM* machine, jclass activityClass) : machine_(machine), class_(activityClass) {}
    std::optional<Value> call(std::string_view method, std::string_view signature,
                              const std::vector<Value>& arguments) override;

  private:
    JavaVM* machine_;
    jclass class_;  // a global reference
};

}  // namespace device
