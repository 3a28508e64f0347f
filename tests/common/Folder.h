#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/Files.h"

// A folder of its own for resources and for what the game writes; both are gone afterwards.
class Folder {
  public:
    Folder() : path(testing::TempDir() + "slots-" + std::to_string(getpid()) + "/") {
        std::filesystem::remove_all(path);
        std::filesystem::create_directories(path + "written");
        files.setRoot(path);
        files.setSearchPaths({});
        files.setWritablePath(path + "written");
    }
    ~Folder() { std::filesystem::remove_all(path); }
    void add(const std::string& name, const std::string& content) const { files.write(path + name, content); }

    void addSchema() const {  // of the layout files
        add("Layout.fbs", *files.read(std::string(SOURCE_FOLDER) + "/common/Layout.fbs"));
    }

    engine::FileUtils& files = engine::FileUtils::instance();
    std::string path;
};
