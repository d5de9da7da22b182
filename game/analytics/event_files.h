#pragma once
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/text/date_time.h"
#include "game/analytics/analytics_event.h"

namespace Vantor::Analytics {

// Writes events to files in the folder "analytics" of the data folder, on a thread of its own:
//   events.jsonl     all events, one line of JSON each
//   events.1.jsonl   the 5 MB before those
//   unsent.jsonl     shared events that have not arrived yet
class EventFiles {
 public:
  struct Line {
    const char* Kind;  // "event", or "property" for a property of the player
    std::string Name;
    AnalyticsEvent::Parameters Parameters;
    bool IsShared;
    DateTime When = DateTime::UtcNow();
  };

  EventFiles();
  ~EventFiles();  // writes the remaining lines first
  void Add(Line line);
  const std::filesystem::path& Folder() const { return folder_; }

  // The next lines to send; empty if there are none.
  std::string NextBatch();
  void MarkAsSent(const std::string& batch);
  void ShareNothing();  // drops the shared events that wait to be sent, too

 private:
  void Run();
  std::filesystem::path Unsent() const { return folder_ / "unsent.jsonl"; }
  void Write(const std::vector<Line>& lines) const;
  void Cut(std::size_t length) const;
  std::string ReadBatch() const;

  std::filesystem::path folder_;
  std::mutex mutex_;
  std::condition_variable end_;
  std::vector<Line> lines_;
  std::string batch_;
  std::size_t sent_ = 0;  // bytes of unsent.jsonl
  bool sharesNothing_ = false, ends_ = false;
  bool hasFailed_ = false;  // an error is logged only once
  std::thread thread_;  // last: it uses all of the above
};

}  // namespace Vantor::Analytics
