// Makes the sample resources: make_sample_resources <folder to write> <folders of their sources…>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <set>
#include <string>
#include <vector>

#include "Packs.h"
#include "motion/Motion.h"
#include "pictures/Fonts.h"
#include "pictures/Layouts.h"
#include "pictures/Manifest.h"
#include "pictures/PayTables.h"
#include "pictures/Rooms.h"
#include "sound/Orchestra.h"
#include "sound/Sound.h"

namespace {

namespace fs = std::filesystem;

// A file that can't be opened reads as empty. A missing stamp therefore never equals the
// fingerprint, which has at least one digit.
std::string contentOf(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

// Changes whenever a source of the resources does. A folder may be missing: then its pictures are drawn
// otherwise.
std::string fingerprint(const std::vector<fs::path>& folders) {
    // The set sorts the paths: the iterator gives them in no fixed order, and the hash depends on
    // the order.
    std::set<fs::path> files;
    for (const fs::path& folder : folders) {
        if (!fs::exists(folder)) continue;
        for (const auto& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.is_regular_file()) files.insert(entry.path());
        }
    }
    // FNV-1a with 64 bits; the multiplication is meant to wrap around.
    uint64_t hash = 14695981039346656037u;
    for (const fs::path& file : files) {
        for (const char byte : file.filename().string() + contentOf(file))
            hash = (hash ^ static_cast<unsigned char>(byte)) * 1099511628211u;
    }
    return std::to_string(hash);
}

}  // namespace

// Returns 0 when the resources are made or still up to date, 1 when something failed and 2 for a
// wrong call.
int main(int count, char** arguments) try {
    if (count < 3) {
        std::fprintf(stderr, "usage: %s <folder to write> <folders of the sources…>\n", arguments[0]);
        return 2;
    }
    const fs::path out = arguments[1], stamp = out / ".made-from";
    // Must come before the lock, since open() makes the lock file but not its folder.
    fs::create_directories(out);
    // All build folders share the resources; the lock goes with the program.
    const int lock = open((out / ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
    // Waits while another process holds the lock. The stamp is read only after that, so whoever
    // waited finds the finished work and leaves.
    if (lock < 0 || flock(lock, LOCK_EX) != 0)
        throw fs::filesystem_error("can't lock", out, std::error_code(errno, std::generic_category()));

    // Part of the stamp, so that the resources are made anew when instruments come or go.
    const char* players = sample::Orchestra::hasInstruments() ? "" : " without instruments";
    const std::string sources = fingerprint({arguments + 2, arguments + count}) + players;
    if (contentOf(stamp) == sources) return 0;
    // Nothing old stays: it would hide that a name is missing now.
    for (const auto& entry : fs::directory_iterator(out)) {
        // The lock file must keep its place: if it were removed, another process could create and
        // lock a new one while this one still works. The stamp goes with the rest, so a run that
        // breaks off isn't taken for a finished one.
        if (entry.path().filename() != ".lock") fs::remove_all(entry.path());
    }
    const auto start = std::chrono::steady_clock::now();
    // Only the first folder is read from here; the others count in the fingerprint.
    const fs::path own = arguments[2];
    sample::makePictures(own / "pictures/sheets", out);
    sample::makeLayouts(own / "pictures/layouts", out);
    sample::makeFonts(out);
    sample::makePayTables(out);
    // Copies what is inside the folder, not the folder itself. Without an option to overwrite, a
    // file that is already there makes this throw.
    fs::copy(own / "files", out, fs::copy_options::recursive);
    sample::makeSounds(own / "sound/tunes.txt", out);
    sample::makeSkeletons(out, sample::roomPanel);
    sample::makeParticles(out);
    // Comes after the steps above because it zips what already lies in the output folder.
    sample::makePacks(out);
    // Written last: a step that throws leaves no stamp, and the next run starts over.
    std::ofstream(stamp) << sources;
    std::printf("sample resources made in %.1f s\n",
                std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "the sample resources can't be made: %s\n", error.what());
    return 1;
}
