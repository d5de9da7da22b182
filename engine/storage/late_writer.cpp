/*
 * Passes texts from callers to one worker thread through a single slot: Write fills it, Run
 * empties it and calls the function with the mutex released, so Write need not wait for that call.
 */
#include "engine/storage/late_writer.h"

#include <utility>

namespace engine {

LateWriter::LateWriter(std::function<void(const std::string& text)> write)
    : write_(std::move(write)), thread_([this] { Run(); }) {}
LateWriter::~LateWriter() {
  {
    const std::scoped_lock lock(mutex_);
    ends_ = true;
  }
  changed_.notify_one();
  thread_.join();
}

void LateWriter::Write(std::string text) {
  {
    const std::scoped_lock lock(mutex_);
    text_ = std::move(text);
  }
  changed_.notify_one();
}

std::unique_lock<std::mutex> LateWriter::Stop() {
  std::unique_lock lock(mutex_);
  changed_.wait(lock, [this] { return !isWriting_; });
  text_.reset();
  return lock;
}

void LateWriter::Run() {
  std::unique_lock lock(mutex_);
  while (true) {
    changed_.wait(lock, [this] { return ends_ || text_; });
    // Without a text only ends_ can have ended the wait, so a last text is still written first.
    if (!text_) return;
    const std::string text = *std::exchange(text_, std::nullopt);
    isWriting_ = true;
    lock.unlock();
    write_(text);
    lock.lock();
    isWriting_ = false;
    changed_.notify_one();
  }
}

}  // namespace engine
