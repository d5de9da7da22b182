#pragma once
#include <unistd.h>

#include <filesystem>
#include <string>

#include "engine/storage/paths.h"

namespace engine {

// An empty data folder of its own for one test, gone afterwards.
class TestDataFolder {
 public:
  TestDataFolder() : path_(std::filesystem::temp_directory_path() / ("vantor-test-" + std::to_string(::getpid()))) {
    std::filesystem::remove_all(path_);
    SetDataFolder(path_);
  }
  ~TestDataFolder() { std::filesystem::remove_all(path_); }
  std::filesystem::path operator/(const char* name) const { return path_ / name; }

 private:
  std::filesystem::path path_;
};

}  // namespace engine
