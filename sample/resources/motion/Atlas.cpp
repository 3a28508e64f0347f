/*
 * Gathers named pictures for one shared page, then packs and saves them. The map keeps the
 * pictures sorted by region name, and the attachments that add and get return carry only that name
 * and a size of two points per pixel. Calling write comes last, since it sees just the pictures
 * added so far.
 */
#include "Atlas.h"

#include <fstream>

#include "Sheet.h"

namespace sample {

Attachment Atlas::add(const std::string& region, const Picture& picture) {
    pictures_[region] = picture;
    return get(region);
}

// Throws std::out_of_range for a region that was never added. A picture 64 pixels wide hangs 128
// points wide.
Attachment Atlas::get(const std::string& region) const {
    const Picture& picture = pictures_.at(region);
    return {region, 2.0 * widthOf(picture), 2.0 * heightOf(picture)};
}

void Atlas::write(const std::filesystem::path& folder, const std::string& page,
                  const std::set<std::string>& atlases) const {
    std::vector<Picture> pictures;
    for (const auto& [region, picture] : pictures_)
        pictures.push_back(picture);
    const Packing packing = packed(pictures);
    saveWebp(composed(pictures, packing), folder / (page + ".webp"));

    std::string regions;
    // Walks in step with the map, in the same order in which the pictures went into packed.
    auto place = packing.places.begin();
    for (const auto& [region, picture] : pictures_) {
        const std::string size = std::to_string(widthOf(picture)) + ", " + std::to_string(heightOf(picture));
        regions += region + "\n  rotate: false\n  xy: " + std::to_string(place->first) + ", " +
                   std::to_string(place->second) + "\n  size: " + size + "\n  orig: " + size +
                   "\n  offset: 0, 0\n  index: -1\n";
        ++place;
    }

    for (const std::string& atlas : atlases) {
        std::ofstream stream(folder / (atlas + "#0.atlas"), std::ios::binary);
        stream.exceptions(std::ios::failbit | std::ios::badbit);
        stream << "\n"
               << page << ".webp\nsize: " << packing.width << "," << packing.height
               << "\nformat: RGBA8888\nfilter: Linear,Linear\nrepeat: none\n"
               << regions;
    }
}

}  // namespace sample
