/*
 * Finds, reads and replaces files, and keeps the settings in one text file on top of that. A name
 * is looked for under the root, then in the search paths, and the place is remembered until
 * something changes that could move it. UserDefaults holds its values in memory and rereads them
 * when the writable folder changes; setters mark a change, and flush() or flushAside() writes the
 * whole text, on the calling thread or on a worker. Numbers on the texts keep a late worker from
 * overwriting newer settings.
 */
#include "engine/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <sstream>
#include <utility>

#include "engine/Application.h"
#include "engine/Scheduler.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// An empty variable counts as unset; with neither set the folder lies below the current one. The
// closing slash matters, as names are appended directly.
std::string defaultWritablePath() {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    if (data && *data) return std::string(data) + "/slots/";
    return std::string(home && *home ? home : ".") + "/.local/share/slots/";
}

bool isFile(const std::string& path) {
    std::error_code error;
    return fs::is_regular_file(path, error);
}

}  // namespace

FileUtils& FileUtils::instance() {
    static auto* files = new FileUtils;
    return *files;
}

FileUtils::FileUtils() : writable_(defaultWritablePath()) {}

void FileUtils::setRoot(const std::string& folder) {
    // The lock is needed because a worker that writes settings clears places_ as well.
    const std::lock_guard lock(mutex_);
    root_ = folder.empty() || folder.back() == '/' ? folder : folder + "/";
    places_.clear();
}

const std::vector<std::string>& FileUtils::searchPaths() const { return paths_; }

void FileUtils::setSearchPaths(std::vector<std::string> paths) {
    const std::lock_guard lock(mutex_);
    paths_ = std::move(paths);
    places_.clear();
}

void FileUtils::addSearchPath(const std::string& path, bool first) {
    const std::lock_guard lock(mutex_);
    // A path already listed keeps its rank, even when first is asked for.
    if (std::find(paths_.begin(), paths_.end(), path) != paths_.end()) return;
    paths_.insert(first ? paths_.begin() : paths_.end(), path);
    places_.clear();
}

void FileUtils::forgetPlaces() const {
    const std::lock_guard lock(mutex_);
    places_.clear();
}

std::string FileUtils::fullPath(const std::string& name) const {
    if (name.empty() || name.front() == '/') return name;
    const std::lock_guard lock(mutex_);
    const auto known = places_.find(name);
    if (known != places_.end()) return known->second;
    const auto keep = [&](const std::string& path) { return places_[name] = path; };
    if (isFile(root_ + name)) return keep(root_ + name);
    for (const auto& path : paths_) {
        std::string folder = path.empty() || path.back() == '/' ? path : path + "/";
        // With root /data/ and path hd, a.png is tried as /data/a.png, then as /data/hd/a.png; a
        // path that begins with a slash stands without the root.
        if (folder.empty() || folder.front() != '/') folder = root_ + folder;
        if (isFile(folder + name)) return keep(folder + name);
    }
    // Not kept: the file may come later, with a pack.
    return name;
}

// A name that isn't found comes back unchanged, so it is also tried against the current folder. A
// remembered place is looked at again, so a file deleted by others counts as missing.
bool FileUtils::exists(const std::string& name) const { return !name.empty() && isFile(fullPath(name)); }

bool FileUtils::folderExists(const std::string& folder) const {
    if (folder.empty()) return false;
    std::error_code error;
    return fs::is_directory(folder, error) || fs::is_directory(root_ + folder, error);
}

std::optional<std::string> FileUtils::read(const std::string& name) const {
    const std::string path = fullPath(name);
    if (!isFile(path)) return std::nullopt;
    // Opened at the end, where the position is the length. An empty file gives an empty string,
    // not nullopt.
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) return std::nullopt;
    std::string bytes(static_cast<size_t>(file.tellg()), '\0');
    file.seekg(0);
    file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    if (!file) return std::nullopt;
    return bytes;
}

namespace {

// Out of the system's memory: a file that is renamed without may be empty after a power cut.
bool reachesDisk(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    const bool good = file >= 0 && fsync(file) == 0;
    if (file >= 0) close(file);
    return good;
}

}  // namespace

bool FileUtils::write(const std::string& path, std::string_view bytes, Durable durable) const {
    // The new content goes to a second file that then takes the name: if writing fails the old
    // file stays whole, and a reader sees the old or the new one, never a half.
    const std::string part = path + ".part";
    createFolder(fs::path(path).parent_path());
    {
        std::ofstream file(part, std::ios::binary | std::ios::trunc);
        file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
        // flush() first hands the stream's buffer to the system; fsync() can't reach bytes that
        // are still in the program.
        if (!file.flush() || (durable == Durable::Yes && !reachesDisk(part))) {
            removeFile(part);
            return false;
        }
    }
    std::error_code error;
    fs::rename(part, path, error);
    forgetPlaces();
    return !error;
}

bool FileUtils::createFolder(const std::string& path) const {
    std::error_code error;
    fs::create_directories(path, error);
    // The function's own result is false for a folder that exists already, so the error decides.
    return !error;
}

// A folder that isn't there counts as removed, whereas removeFile() returns false for a missing
// file.
bool FileUtils::removeFolder(const std::string& path) const {
    std::error_code error;
    fs::remove_all(path, error);
    forgetPlaces();
    return !error;
}

bool FileUtils::removeFile(const std::string& path) const {
    std::error_code error;
    const bool removed = fs::remove(path, error);
    forgetPlaces();
    return removed;
}

const std::string& FileUtils::writablePath() const { return writable_; }

void FileUtils::setWritablePath(const std::string& folder) {
    writable_ = folder.empty() || folder.back() == '/' ? folder : folder + "/";
}

// --- UserDefaults: a line a value, "key<tab>value" with line feeds and the like written as \n, \t and \\.

namespace {

// With tabs and line feeds written as two characters, the first real tab in a line ends the key
// and a real line feed ends the value.
std::string escaped(std::string_view text) {
    std::string result;
    for (const char c : text) {
        if (c == '\n')
            result += "\\n";
        else if (c == '\t')
            result += "\\t";
        else if (c == '\\')
            result += "\\\\";
        else
            result += c;
    }
    return result;
}

std::string unescaped(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '\\' || i + 1 == text.size()) {
            result += text[i];
        } else {
            const char next = text[++i];
            result += next == 'n' ? '\n' : next == 't' ? '\t' : next;
        }
    }
    return result;
}

template <class Number>
std::string written(Number value) {
    std::ostringstream out;
    // A program-wide locale with a decimal comma must not change what is written. 17 digits are
    // enough to tell any two doubles apart.
    out.imbue(std::locale::classic());
    out.precision(17);
    out << value;
    return out.str();
}

}  // namespace

struct UserDefaults::Impl {
    // Settings belong to the writable folder, which tests change.
    void load() {
        const std::string path = FileUtils::instance().writablePath() + "settings.txt";
        // Getters, setters and flushes come through here, so the file is read again just when the
        // folder has changed; values not yet written for the old folder are dropped.
        if (path == file) return;
        file = path;
        changed = false;
        values.clear();
        std::istringstream lines(FileUtils::instance().read(path).value_or(""));
        for (std::string line; std::getline(lines, line);) {
            const size_t tab = line.find('\t');
            if (tab != std::string::npos)
                values[unescaped(line.substr(0, tab))] = unescaped(line.substr(tab + 1));
        }
    }
    // The pointer holds until the value is set anew or the folder changes.
    const std::string* find(std::string_view key) {
        load();
        const auto found = values.find(key);
        return found == values.end() ? nullptr : &found->second;
    }

    std::string text() const {
        std::string text;
        for (const auto& [key, value] : values)
            text += escaped(key) + '\t' + escaped(value) + '\n';
        return text;
    }
    // Any thread may call it. What was handed in earlier never replaces what came later.
    bool write(const std::string& path, const std::string& text, uint64_t number) {
        const std::lock_guard lock(writing);
        // If a worker holds text 4 and flush() writes 5 first, 4 is skipped and counts as good, so
        // the worker doesn't ask for another try.
        if (number < newest) return true;
        newest = number;
        const bool good = FileUtils::instance().write(path, text, Durable::Yes);
        if (!good && !failed) log("the settings could not be written to " + path);
        failed = !good;
        return good;
    }

    std::string file;
    std::map<std::string, std::string, std::less<>> values;
    bool changed = false;                 // since they were written
    uint64_t last = 0;                    // the number of the last text that was handed in
    std::atomic<bool> isBusy = false;     // a worker has the last text
    std::atomic<bool> isUnsaved = false;  // and could not write it

    std::mutex writing;  // guards what follows, and the file
    uint64_t newest = 0;
    bool failed = false;  // the last time; it is tried again every frame and told once
};

UserDefaults& UserDefaults::instance() {
    static auto* defaults = new UserDefaults;
    return *defaults;
}

UserDefaults::UserDefaults() : impl_(std::make_unique<Impl>()) {}
UserDefaults::~UserDefaults() = default;

bool UserDefaults::getBool(std::string_view key, bool fallback) const {
    const std::string* value = impl_->find(key);
    return value ? *value == "1" : fallback;
}

int UserDefaults::getInt(std::string_view key, int fallback) const {
    const std::string* value = impl_->find(key);
    // Text that isn't a number gives 0, not the fallback, which is for missing keys.
    return value ? std::atoi(value->c_str()) : fallback;
}

float UserDefaults::getFloat(std::string_view key, float fallback) const {
    return static_cast<float>(getDouble(key, fallback));
}

double UserDefaults::getDouble(std::string_view key, double fallback) const {
    const std::string* value = impl_->find(key);
    return value ? std::strtod(value->c_str(), nullptr) : fallback;
}

std::string UserDefaults::getString(std::string_view key, std::string_view fallback) const {
    const std::string* value = impl_->find(key);
    return value ? *value : std::string(fallback);
}

void UserDefaults::setBool(std::string_view key, bool value) { setString(key, value ? "1" : "0"); }
void UserDefaults::setInt(std::string_view key, int value) { setString(key, std::to_string(value)); }
void UserDefaults::setFloat(std::string_view key, float value) { setString(key, written(value)); }
void UserDefaults::setDouble(std::string_view key, double value) { setString(key, written(value)); }

void UserDefaults::setString(std::string_view key, std::string_view value) {
    const std::string* before = impl_->find(key);
    // Setting the same value again marks no change and so causes no write.
    if (before && *before == value) return;
    impl_->values.insert_or_assign(std::string(key), std::string(value));
    impl_->changed = true;
}

void UserDefaults::flush() {
    impl_->load();
    // A busy worker may still fail, so the settings are written here as well. If this write fails
    // too, changed stays set for another try.
    if (!impl_->changed && !impl_->isBusy && !impl_->isUnsaved) return;
    impl_->isUnsaved = false;
    impl_->changed = !impl_->write(impl_->file, impl_->text(), ++impl_->last);
}

void UserDefaults::flushAside() {
    impl_->load();
    // While a worker is busy, changes stay marked and go out with a later call.
    if (impl_->isBusy || (!impl_->changed && !impl_->isUnsaved)) return;
    impl_->changed = impl_->isUnsaved = false;
    impl_->isBusy = true;
    // Path and text are copied at the call, so the worker doesn't touch the values that the caller
    // goes on changing.
    Scheduler::instance().background(
        [this, path = impl_->file, text = impl_->text(), number = ++impl_->last] {
            // Set before isBusy is cleared: whoever sees the worker done must also see whether it
            // failed.
            impl_->isUnsaved = !impl_->write(path, text, number);
            impl_->isBusy = false;
        },
        [] {}, Scheduler::Work::Files);
}

std::string UserDefaults::path() const {
    impl_->load();
    return impl_->file;
}

}  // namespace engine
