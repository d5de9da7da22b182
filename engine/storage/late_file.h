#pragma once
#include <filesystem>

#include "engine/storage/late_writer.h"
#include "engine/storage/reserve.h"

namespace engine {

// Writes a file without making a frame wait for the disk. A write that fails is not repeated.
class LateFile : public LateWriter {
 public:
  explicit LateFile(std::filesystem::path file);
  // Like Write, but the text outlives the game as soon as this returns, unless the disk refuses it. Waits for a write
  // that is under way.
  void WriteNow(const std::string& text, const Reserve& reserve);

 private:
  std::filesystem::path file_;
};

}  // namespace engine
