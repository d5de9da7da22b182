#pragma once
#include <filesystem>
#include <string_view>

namespace engine {

// A file of 64 KB that keeps room on the disk for one other file, which must not get lost: once the disk is full, the
// reserve is deleted.
class Reserve {
 public:
  explicit Reserve(std::filesystem::path file) : file_(std::move(file)) { Keep(); }
  void Keep() const;  // makes the file again if there is room by now
  void WriteFileOften(const std::filesystem::path& file, std::string_view content) const;

 private:
  std::filesystem::path file_;
};

}  // namespace engine
