#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

enum class Durable { No, Yes };  // whether a file has to survive a power cut right after it was written

// The game's resources and its writable folder. Names are taken literally, `#` and `%` too.
class FileUtils {
  public:
    static FileUtils& instance();

    // Resources are looked for in the root, then in each search path (relative ones below the root).
    void setRoot(const std::string& folder);
    const std::vector<std::string>& searchPaths() const;
    void setSearchPaths(std::vector<std::string> paths);
    void addSearchPath(const std::string& path, bool first = false);

    std::string fullPath(const std::string& name) const;  // the name itself when it isn't found
    bool exists(const std::string& name) const;           // a file, by the search paths
    bool folderExists(const std::string& folder) const;
    std::optional<std::string> read(const std::string& name) const;
    // Written beside the file and renamed, so that a crash never leaves half a file.
    bool write(const std::string& path, std::string_view bytes, Durable durable = Durable::No) const;
    bool createFolder(const std::string& path) const;  // with its parents
    bool removeFolder(const std::string& path) const;  // with everything in it
    bool removeFile(const std::string& path) const;

    const std::string& writablePath() const;  // ends in "/"
    void setWritablePath(const std::string& folder);

  private:
    FileUtils();
    void forgetPlaces() const;
    std::string root_;
    std::string writable_;
    std::vector<std::string> paths_;
    mutable std::mutex mutex_;  // workers look files up too
    mutable std::unordered_map<std::string, std::string> places_;
};

// The player's settings, one small file in the writable folder.
class UserDefaults {
  public:
    static UserDefaults& instance();

    bool getBool(std::string_view key, bool fallback = false) const;
    int getInt(std::string_view key, int fallback = 0) const;
    float getFloat(std::string_view key, float fallback = 0) const;
    double getDouble(std::string_view key, double fallback = 0) const;
    std::string getString(std::string_view key, std::string_view fallback = {}) const;  // any bytes

    void setBool(std::string_view key, bool value);
    void setInt(std::string_view key, int value);
    void setFloat(std::string_view key, float value);
    void setDouble(std::string_view key, double value);
    void setString(std::string_view key, std::string_view value);

    // Writes what has changed, and waits for the disk. A crash before it loses the new values, never the old
    // file.
    void flush();
    // The same on a worker, as the running game does after every frame: a disk may take longer than that.
    void flushAside();
    std::string path() const;

  private:
    UserDefaults();
    ~UserDefaults();
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine
