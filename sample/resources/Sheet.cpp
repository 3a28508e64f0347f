/*
 * Lays pictures in rows on one image and writes it with a property list that tells where each
 * frame lies. Sheet::write() gathers every surface once, packed() finds the places, composed()
 * draws there, and the list repeats those places under the frames' names. A picture's number in
 * the vector links these steps, so its order must stay the same throughout. Places and sizes are
 * in units, not in the file's real pixels.
 */
#include "Sheet.h"

#include <algorithm>
#include <fstream>
#include <numeric>
#include <stdexcept>

namespace sample {

namespace {
constexpr int kGap = 2;         // so that neighbours don't shine through at the edges
constexpr int kTallest = 4096;  // of a file
}  // namespace

Packing packed(const std::vector<Picture>& pictures, int widest) {
    // Numbers are sorted instead of pictures, so `places` keeps the order of the input. The stable
    // sort leaves equal heights in their order.
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), size_t{0});
    std::stable_sort(order.begin(), order.end(),
                     [&](size_t a, size_t b) { return heightOf(pictures[a]) > heightOf(pictures[b]); });
    Packing packing;
    packing.places.resize(pictures.size());
    int x = kGap, y = kGap, row = 0;
    for (const size_t i : order) {
        const int width = widthOf(pictures[i]), height = heightOf(pictures[i]);
        // Starts a new row when the picture and its gap don't fit: with `widest` 100 and two
        // pictures of 60, the second would end at 64 + 60 + 2 = 126. A row's first picture stays
        // whatever its width, as a new row wouldn't help.
        if (x > kGap && x + width + kGap > widest) {
            x = kGap;
            y += row + kGap;
            row = 0;
        }
        packing.places[i] = {x, y};
        row = std::max(row, height);
        x += width + kGap;
        // `x` already includes the gap on the right.
        packing.width = std::max(packing.width, x);
    }
    packing.height = y + row + kGap;
    return packing;
}

Picture composed(const std::vector<Picture>& pictures, const Packing& packing) {
    const Picture sheet = emptyPicture(packing.width, packing.height);
    const paint::Canvas cairo(sheet);
    for (size_t i = 0; i < pictures.size(); ++i) {
        cairo_set_source_surface(cairo, pictures[i].get(), packing.places[i].first, packing.places[i].second);
        cairo_paint(cairo);
    }
    return sheet;
}

void Sheet::write(const std::filesystem::path& folder, const std::string& name, Save save) const {
    std::vector<Picture> pictures;
    std::map<cairo_surface_t*, size_t> numbers;
    double area = 0;
    for (const auto& [frame, picture] : frames_) {
        // The surface is known under another name already; it's neither stored nor counted again.
        if (!numbers.emplace(picture.get(), pictures.size()).second) continue;
        pictures.push_back(picture);
        area += static_cast<double>(widthOf(picture)) * heightOf(picture);
    }
    // A larger area gets a wider sheet to keep the height down: 1.2 million at a width of 1024
    // would already be about 1170 high.
    const Packing packing = packed(pictures, area > 1.2e6 ? 2048 : 1024);
    // A Fine sheet has two pixels for each unit, so its limit in units is half: 2048 units are
    // 4096 pixels.
    if (packing.height > (save == Save::Fine ? kTallest / 2 : kTallest))
        throw std::runtime_error("too much for one sheet: " + name);
    saveWebp(composed(pictures, packing), folder / (name + ".webp"), save);

    const auto pair = [](int a, int b) { return "{" + std::to_string(a) + "," + std::to_string(b) + "}"; };
    std::ofstream stream(folder / (name + ".plist"), std::ios::binary);
    stream << "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n"
              "<key>frames</key>\n<dict>\n";
    // Goes over all names, so frames that share a picture get the same place. The lookup can't
    // fail, as the loop above numbered each surface.
    for (const auto& [frame, picture] : frames_) {
        const auto [x, y] = packing.places[numbers.at(picture.get())];
        const std::string size = pair(widthOf(picture), heightOf(picture));
        stream << "<key>" << frame << "</key><dict><key>frame</key><string>{" << pair(x, y) << "," << size
               << "}</string><key>offset</key><string>{0,0}</string><key>rotated</key><false/>"
               << "<key>sourceColorRect</key><string>{{0,0}," << size
               << "}</string><key>sourceSize</key><string>" << size << "</string></dict>\n";
    }
    stream
        << "</dict>\n<key>metadata</key>\n<dict><key>format</key><integer>2</integer><key>size</key><string>"
        << pair(packing.width, packing.height) << "</string><key>textureFileName</key><string>" << name
        << ".webp</string></dict>\n</dict>\n</plist>\n";
    if (!stream.flush()) throw std::runtime_error("can't write " + name + ".plist");
}

}  // namespace sample
