/*
 * Packs named contents into a real zip file with minizip and hands back its bytes, for tests that
 * need an archive.
 */
#pragma once

#include <minizip/zip.h>

#include <string>
#include <utility>
#include <vector>

#include "Folder.h"

using Entries = std::vector<std::pair<std::string, std::string>>;

// The bytes of a zip archive; it stays in the folder as "made.zip".
inline std::string zipOf(const Folder& folder, const Entries& entries) {
    const std::string path = folder.path + "made.zip";
    const zipFile zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
    for (const auto& [name, content] : entries) {
        const zip_fileinfo info{};
        // The last two zeros are method and level: the contents are stored without compression.
        zipOpenNewFileInZip(zip, name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, 0, 0);
        zipWriteInFileInZip(zip, content.data(), static_cast<unsigned>(content.size()));
        zipCloseFileInZip(zip);
    }
    // Closing writes the archive's directory, so the file can be read only after this.
    zipClose(zip, nullptr);
    return *folder.files.read(path);
}
