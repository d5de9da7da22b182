#pragma once
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/text/date_time.h"
#include "game/analytics/analytics_event.h"

namespace Vantor::Analytics {

// The folder "analytics" in the data folder, written by a thread of its own:
//   events.jsonl     everything, a line of JSON each
//   events.1.jsonl   the 5 MB before it
//   unsent.jsonl     what is shared and has not arrived yet
class EventFiles {
 public:
  struct Line {
    const char* Kind;  // "event", or "property" of the player
    std::string Name;
    AnalyticsEvent::Parameters Parameters;
    bool IsShared;
    DateTime When = DateTime::UtcNow();
  };

  EventFiles();
  ~EventFiles();  // writes the last ones
  void Add(Line line);
  const std::filesystem::path& Folder() const { return folder_; }

  // What is to be sent next, in whole lines; empty when nothing is.
  std::string Letter();
  void HasArrived(const std::string& letter);
  void ShareNothing();  // also not what waits

 private:
  void Run();
  std::filesystem::path Unsent() const { return folder_ / "unsent.jsonl"; }
  void Write(const std::vector<Line>& lines) const;
  void Cut(std::size_t length) const;
  std::string NextLetter() const;

  std::filesystem::path folder_;
  std::mutex mutex_;
  std::condition_variable end_;
  std::vector<Line> lines_;
  std::string letter_;
  std::size_t arrived_ = 0;  // bytes
  bool sharesNothing_ = false, ends_ = false;
  bool hasFailed_ = false;  // which is told once
  std::thread thread_;  // last: it uses all of the above
};

}  // namespace Vantor::Analytics
