#pragma once

namespace Common {

enum DATA_POOL_TYPE { LOCAL_POOL = 0, NETWORK_POOL = 1 };

// Who asks for data, by level: a pool has 25, most readers 75. No pool refuses anybody today.
class IAccessPermission {
  public:
    explicit IAccessPermission(int level) : level_(level) {}
    virtual ~IAccessPermission() = default;
    virtual int getAccessLevel() const { return level_; }

  private:
    int level_;
};

// The rule for a pool that wants to be particular. Nobody in particular may always ask.
inline bool isAccessRight(const IAccessPermission& pool, const IAccessPermission* who) {
    return !who || who->getAccessLevel() >= pool.getAccessLevel();
}

}  // namespace Common
