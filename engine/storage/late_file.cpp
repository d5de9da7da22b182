#include "engine/storage/late_file.h"

#include "engine/log/log.h"
#include "engine/storage/files.h"

namespace engine {

LateFile::LateFile(std::filesystem::path file)
    : LateWriter([file](const std::string& text) {
        try {
          WriteFile(file, text);
        } catch (const FileError&) {  // the owner has written the text elsewhere, or writes a newer one soon
        }
      }),
      file_(std::move(file)) {}

void LateFile::WriteNow(const std::string& text, const Reserve& reserve) {
  const auto lock = Stop();  // an older text must not replace this one
  try {
    reserve.WriteFileOften(file_, text);
  } catch (const FileError& error) {
    LogWarning(error.what());
  }
}

}  // namespace engine
