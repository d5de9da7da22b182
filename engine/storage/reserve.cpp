/*
 * Gives up a file of spaces when the disk is full, so that one more write may succeed; Keep makes
 * it anew later.
 */
#include "engine/storage/reserve.h"

#include <string>

#include "engine/log/log.h"
#include "engine/storage/files.h"

namespace engine {

void Reserve::Keep() const {
  std::error_code unknown;
  if (std::filesystem::exists(file_, unknown)) return;
  try {
    WriteFile(file_, std::string(1 << 16, ' '));
  } catch (const FileError& error) {  // the player has been told that the disk is full
    LogWarning(error.what());
  }
}

void Reserve::WriteFileOften(const std::filesystem::path& file, std::string_view content) const {
  try {
    engine::WriteFileOften(file, content);
  } catch (const FileError& error) {
    std::error_code refused;
    // When the reserve is already gone, remove gives false and the first error goes on to the
    // caller.
    if (!error.NoRoom || !std::filesystem::remove(file_, refused)) throw;
    engine::WriteFileOften(file, content);
  }
}

}  // namespace engine
