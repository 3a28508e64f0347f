#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>

#include "Figure.h"
#include "Props.h"

namespace sample {

// One page of pictures. Many skeletons draw from it, so a room's symbols need one texture and few draw calls.
class Atlas {
  public:
    // Adds the picture and returns how it hangs on a bone at its own size.
    Attachment add(const std::string& region, const Picture& picture);
    // A picture that is there already.
    Attachment get(const std::string& region) const;
    bool has(const std::string& region) const { return pictures_.count(region) > 0; }

    // Writes `folder`/`page`.png and, for every name of `atlases`, the file that the game looks for.
    void write(const std::filesystem::path& folder, const std::string& page,
               const std::set<std::string>& atlases) const;

  private:
    std::map<std::string, Picture> pictures_;
};

}  // namespace sample
