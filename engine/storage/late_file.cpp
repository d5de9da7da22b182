#include "engine/storage/late_file.h"

#include <utility>

#include "engine/log/log.h"
#include "engine/storage/files.h"

namespace engine {

LateFile::LateFile(std::filesystem::path file) : file_(std::move(file)), thread_([this] { Run(); }) {}
LateFile::~LateFile() {
  {
    const std::scoped_lock lock(mutex_);
    ends_ = true;
  }
  changed_.notify_one();
  thread_.join();
}

void LateFile::Write(std::string text) {
  {
    const std::scoped_lock lock(mutex_);
    text_ = std::move(text);
  }
  changed_.notify_one();
}

void LateFile::WriteNow(const std::string& text) {
  std::unique_lock lock(mutex_);
  changed_.wait(lock, [this] { return !isWriting_; });
  text_.reset();  // an older text must not replace this one
  try {
    WriteFileOften(file_, text);
  } catch (const FileError& error) {
    LogWarning(error.what());
  }
}

void LateFile::Run() {
  std::unique_lock lock(mutex_);
  while (true) {
    changed_.wait(lock, [this] { return ends_ || text_; });
    if (!text_) return;
    const std::string text = *std::exchange(text_, std::nullopt);
    isWriting_ = true;
    lock.unlock();
    try {
      WriteFile(file_, text);
    } catch (const FileError&) {  // the owner has written the text elsewhere, or writes a newer one soon
    }
    lock.lock();
    isWriting_ = false;
    changed_.notify_one();
  }
}

}  // namespace engine
