#pragma once

namespace Common {

// Gives a manager class its one instance, made on first use and kept for the whole run.
template <class T>
class ISingleton {
  public:
    static T& getInstance() {
        static T* instance = new T;
        return *instance;
    }
};

}  // namespace Common
