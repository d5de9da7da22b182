/*
 * Keeps events in files without making the game wait for the disk. Callers only change members
 * under the mutex; once a second the thread takes these over and works on the files with the mutex
 * released. A batch is the beginning of unsent.jsonl and is handed out unchanged until MarkAsSent
 * leaves its length in sent_. The next round cuts that many bytes off the front, which stays
 * correct because new lines are only appended.
 */
#include "game/analytics/event_files.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"

namespace Vantor::Analytics {

namespace fs = std::filesystem;

static constexpr std::size_t FullFile = 5'000'000, FullBatch = 60'000;  // bytes

EventFiles::EventFiles() : folder_(DataFolder() / "analytics"), thread_([this] { Run(); }) {}

EventFiles::~EventFiles() {
  {
    const std::scoped_lock lock(mutex_);
    ends_ = true;
  }
  end_.notify_one();
  thread_.join();
}

// Does not wake the thread, which looks once a second: waking it would take most of this call's time.
void EventFiles::Add(Line line) {
  const std::scoped_lock lock(mutex_);
  lines_.push_back(std::move(line));
}

std::string EventFiles::NextBatch() {
  const std::scoped_lock lock(mutex_);
  return batch_;
}

void EventFiles::MarkAsSent(const std::string& batch) {
  const std::scoped_lock lock(mutex_);
  // Without this check, sent_ would cut bytes that belong to other lines.
  if (batch_ != batch) return;  // dropped by ShareNothing meanwhile
  sent_ = batch.size();
  batch_.clear();
}

void EventFiles::ShareNothing() {
  const std::scoped_lock lock(mutex_);
  sharesNothing_ = true;
  batch_.clear();
  for (Line& line : lines_) line.IsShared = false;
}

// ---- on the thread ----

void EventFiles::Run() {
  std::unique_lock lock(mutex_);
  for (bool isLast = false; !isLast;) {
    // Read under the same lock that takes the lines, so the round that sees ends_ also writes
    // everything added before it.
    isLast = ends_;
    const std::vector<Line> lines = std::exchange(lines_, {});
    const std::size_t sent = std::exchange(sent_, 0);
    // needsBatch is taken together with sent_. If a batch is marked as sent during this round, its
    // bytes are still in the file, and reading now would send them again.
    const bool sharesNothing = std::exchange(sharesNothing_, false), needsBatch = batch_.empty();
    lock.unlock();
    std::string batch;
    try {
      if (sharesNothing) fs::remove(Unsent());
      Cut(sent);
      Write(lines);
      if (needsBatch) batch = ReadBatch();
    } catch (const std::exception& error) {  // these lines are lost
      if (!std::exchange(hasFailed_, true)) LogWarning(std::string("Events cannot be kept. ") + error.what());
    }
    lock.lock();
    // ShareNothing may have been called while the files were read; the batch then holds lines that
    // must not be sent.
    if (needsBatch && !sharesNothing_) batch_ = std::move(batch);
    if (!isLast) end_.wait_for(lock, std::chrono::seconds(1), [this] { return ends_; });
  }
}

static std::string InJson(const EventFiles::Line& line) {
  nlohmann::ordered_json json = {{"time", line.When.ToString("yyyy-MM-ddTHH:mm:ssZ")}, {line.Kind, line.Name}};
  for (const auto& [name, value] : line.Parameters) json["parameters"][name] = value;
  // Line breaks inside values are escaped, so "\n" only ever ends a line. Invalid UTF-8 is
  // replaced, as it would otherwise throw.
  return json.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace) + "\n";
}

static std::size_t SizeOf(const fs::path& file) {
  std::error_code missing;
  const auto size = fs::file_size(file, missing);
  return missing ? 0 : size;
}

// True if a full disk has cut off the last line.
static bool EndsInsideLine(const fs::path& file) {
  std::ifstream end(file, std::ios::ate);
  return end && end.tellg() > 0 && end.seekg(-1, std::ios::end).get() != '\n';
}

static void Append(const fs::path& file, const std::string& text) {
  if (text.empty()) return;
  MakeFolder(file.parent_path());
  const bool isTorn = EndsInsideLine(file);
  std::ofstream end(file, std::ios::app);
  if (isTorn) end << '\n';
  if (!(end << text << std::flush)) throw FileError("Cannot write to " + file.string());
}

void EventFiles::Write(const std::vector<Line>& lines) const {
  std::string all, shared;
  for (const Line& line : lines) {
    const std::string text = InJson(line);
    all += text;
    // A line longer than a batch would never fit into one and would block all lines behind it, so
    // it stays in events.jsonl only.
    if (line.IsShared && text.size() <= FullBatch) shared += text;
  }
  const fs::path file = folder_ / "events.jsonl";
  // With 4,999,900 bytes in the file and 200 new ones, the file is renamed first and the new lines
  // start an empty one.
  if (SizeOf(file) + all.size() > FullFile && fs::exists(file)) fs::rename(file, folder_ / "events.1.jsonl");
  Append(file, all);
  if (SizeOf(Unsent()) + shared.size() <= FullFile) Append(Unsent(), shared);  // full: no answer for a long time
}

void EventFiles::Cut(std::size_t length) const {
  if (length == 0) return;
  const std::string rest = ReadFile(Unsent()).value_or("").erase(0, length);
  if (rest.empty()) {
    fs::remove(Unsent());
  } else {
    WriteFile(Unsent(), rest);
  }
}

std::string EventFiles::ReadBatch() const {
  std::string text(FullBatch, 0);
  std::ifstream file(Unsent());
  file.read(text.data(), static_cast<std::streamsize>(text.size()));
  text.resize(static_cast<std::size_t>(file.gcount()));
  // Drops a line that the batch size has cut: "a\nb\nc" becomes "a\nb\n". Without a line break,
  // rfind gives npos, npos + 1 is 0, and the result is empty.
  return text.erase(text.rfind('\n') + 1);
}

}  // namespace Vantor::Analytics
