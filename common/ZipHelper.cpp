/*
 * Unpacks an archive entry by entry into a folder. decompressZip walks the entries in order,
 * extractEntry checks the name and makes the directories, and extractFile copies the bytes. The
 * byte count `room` goes by reference through the whole walk, so the limit holds for the archive
 * and not for one entry. The first failure ends the walk, and failed() logs it.
 */
#include "common/ZipHelper.h"

#include <minizip/unzip.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <memory>

#include "common/Logger.h"

namespace Common {

namespace fs = std::filesystem;

namespace {

constexpr size_t kLongestName = 512;
constexpr int64_t kMostBytes = 512 << 20;  // a pack has some 20 million

using Archive = std::unique_ptr<void, int (*)(unzFile)>;

// Logs and gives false, so that a caller can report and return in one statement.
bool failed(const std::string& what, const std::string& name = {}) {
    Logger::log_error("ZipHelper : %s%s", what.c_str(), name.c_str());
    return false;
}

// Compares whole parts of the path: "a/../b" is refused although it would end inside the folder,
// while "a..b" is an ordinary name.
bool staysInside(const std::string& name) {
    if (name.empty() || name.front() == '/' || name.find('\\') != std::string::npos) return false;
    const fs::path path(name);
    return std::none_of(path.begin(), path.end(), [](const fs::path& part) { return part == ".."; });
}

// `room` is how many bytes the whole archive may still write.
bool extractFile(unzFile archive, const std::string& name, const std::string& target,
                 const std::string& password, int64_t& room) {
    if (unzOpenCurrentFilePassword(archive, password.empty() ? nullptr : password.c_str()) != UNZ_OK) {
        return failed("can not extract file ", name);
    }
    std::ofstream file(target, std::ios::binary | std::ios::trunc);
    if (!file) {
        unzCloseCurrentFile(archive);
        return failed("can not create decompress destination file ", target);
    }
    std::array<char, 8192> chunk;
    int count = 0;
    while (file && (count = unzReadCurrentFile(archive, chunk.data(), chunk.size())) > 0) {
        // Counted before the write, so the chunk that would pass the limit never gets to the disk.
        if ((room -= count) < 0) {
            unzCloseCurrentFile(archive);
            return failed("refused what grows so large: ", name);
        }
        file.write(chunk.data(), count);
    }
    // Closing flushes what is still buffered, so a full disk may show only here. The stream keeps
    // the failure for the last return.
    file.close();
    // minizip compares the checksum when an entry that was read to its end is closed, so damage
    // may come to light only now.
    const int checked = unzCloseCurrentFile(archive);
    if (count < 0) return failed("can not read zip file ", name + ", error code is " + std::to_string(count));
    if (checked != UNZ_OK) return failed("damaged file ", name);
    return file ? true : failed("can not write file ", target);
}

bool extractEntry(unzFile archive, const std::string& folder, const std::string& password, int64_t& room) {
    unz_file_info info;
    char buffer[kLongestName] = {};
    // One byte is held back to keep the name terminated. A name of 511 bytes still fits; a longer
    // one is cut, which only size_filename tells.
    if (unzGetCurrentFileInfo(archive, &info, buffer, sizeof buffer - 1, nullptr, 0, nullptr, 0) != UNZ_OK) {
        return failed("can not read compressed file info");
    }
    const std::string name = buffer;
    if (info.size_filename >= kLongestName || !staysInside(name)) {
        return failed("refused the file name ", buffer);
    }
    // Joined without a separator, so the caller's folder has to end in a slash.
    const std::string target = folder + name;
    const bool isFolder = name.back() == '/';
    std::error_code error;
    fs::create_directories(isFolder ? fs::path(target) : fs::path(target).parent_path(), error);
    if (error) return failed("can not create directory ", target);
    return isFolder || extractFile(archive, name, target, password, room);
}

}  // namespace

bool ZipHelper::decompressZip(const std::string& zipPath, const std::string& folder,
                              const std::string& password) {
    if (zipPath.find_first_of("/\\") == std::string::npos) {
        return failed("no root path specified for zip file ", zipPath);
    }
    const Archive archive(unzOpen(zipPath.c_str()), unzClose);
    if (!archive) return failed("can not open zip file ", zipPath);
    unz_global_info global;
    if (unzGetGlobalInfo(archive.get(), &global) != UNZ_OK) {
        return failed("can not read file global info of ", zipPath);
    }
    int64_t room = kMostBytes;
    for (uLong i = 0; i < global.number_entry; ++i) {
        // unzOpen already stands on the first entry; stepping before the first round would skip
        // it.
        if (i > 0 && unzGoToNextFile(archive.get()) != UNZ_OK) {
            return failed("can not read next file for decompressing");
        }
        if (!extractEntry(archive.get(), folder, password, room)) return false;
    }
    return true;
}

// "packs/a.zip" gives "packs". Without a slash the search gives npos, and the whole path comes
// back.
std::string ZipHelper::basename(const std::string& path) { return path.substr(0, path.find_last_of("/\\")); }

}  // namespace Common
