/*
 * Zips folders of the finished resources into packs/: one room, whose folder also stays where it
 * is, and each folder in promotions/, which is removed afterwards. pack() opens an archive and
 * walks a folder, and add() puts one file into it. Both sources must exist before makePacks() is
 * called, and a file that can't be added ends the work with an exception.
 */
#include "Packs.h"

#include <minizip/zip.h>

#include <fstream>
#include <iterator>
#include <memory>
#include <stdexcept>
#include <string>

namespace sample {

namespace fs = std::filesystem;

namespace {

// Every room's own pictures lie in a folder; this one is also given out.
constexpr const char* kPackedRoom = "game_scene_jewelry";

void add(zipFile zip, const fs::path& file, const std::string& name) {
    std::ifstream stream(file, std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(stream), {}};
    const zip_fileinfo info{};
    // The calls must follow in this order, and the first that fails skips the rest.
    const bool added =
        zipOpenNewFileInZip(zip, name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED,
                            Z_DEFAULT_COMPRESSION) == ZIP_OK &&
        zipWriteInFileInZip(zip, bytes.data(), static_cast<unsigned>(bytes.size())) == ZIP_OK &&
        zipCloseFileInZip(zip) == ZIP_OK;
    if (!added) throw std::runtime_error("can't pack " + file.string());
}

// The folder itself stands in the archive too.
void pack(const fs::path& folder, const fs::path& packs) {
    const fs::path target = packs / (folder.filename().string() + ".zip");
    const zipFile zip = zipOpen(target.c_str(), APPEND_STATUS_CREATE);
    if (!zip) throw std::runtime_error("can't write " + target.string());
    // Closing writes the archive's table of contents. The guard does it on every way out, also
    // when add() throws.
    const std::unique_ptr<void, void (*)(void*)> closed(zip, [](void* open) { zipClose(open, nullptr); });
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        // Names start at the folder's parent: for the folder a/b, the file a/b/c/d.png is stored
        // as b/c/d.png.
        if (entry.is_regular_file()) add(zip, entry.path(), fs::relative(entry.path(), folder.parent_path()));
    }
}

}  // namespace

void makePacks(const fs::path& out) {
    const fs::path packs = out / "packs";
    fs::create_directories(packs);
    pack(out / kPackedRoom, packs);
    for (const auto& promotion : fs::directory_iterator(out / "promotions"))
        pack(promotion.path(), packs);
    // Waits until the loop is through, so a failure while packing leaves the unpacked folders in
    // place.
    fs::remove_all(out / "promotions");
}

}  // namespace sample
