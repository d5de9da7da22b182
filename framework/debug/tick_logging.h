#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/collections/ordered_map.h"
#include "framework/collections/ordered_ring_buffer.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// The messages of each category in each of the latest frames. A category is recorded from its first message on.
class LogsRecorder {
 public:
  enum Category { Default, UI, Animation, Camera, Rendering, Profiling, Debugging, Gameplay, Network, IO };
  static constexpr int MaxMissedFrames = 64;  // after more frames without a message no empty entries are added

  void Log(std::uint64_t frame, int category, std::string_view text);

  // The oldest first, without the current frame.
  std::vector<std::string> GetAllLogsOfCategorySorted(int category) const;
  std::string GetLogEntry(int category, int negativeFrameIndex) const;  // -1 is the newest
  std::vector<int> Categories() const;
  std::string RawData(int category) const;  // the messages of the current frame so far
  // Raised before these join the history, and once more for each frame without a message.
  Event<> WillFlushLogs;
  void Clear() { categories_.Clear(); }

  static int HistoryCapacity();  // frames; the preference "PollingHistoryCapacity"

 private:
  struct Entry {
    std::string ThisFrame;
    OrderedRingBuffer<std::string> History{HistoryCapacity()};
  };
  void SaveLogs();

  OrderedMap<int, Entry> categories_;
  std::uint64_t frame_ = 0;
};

// One recorder for rendered frames and one for physics steps, which are counted separately.
inline constinit LogsRecorder* updateLogs = nullptr;
inline constinit LogsRecorder* fixedStepLogs = nullptr;

// Tells code without a component of its own when a frame or a physics step begins. Exists from the first call of
// Instance() on.
class ComponentUpdatePublisher final : public Component {
 public:
  static ComponentUpdatePublisher& Instance();
  Event<> UpdateEvent, FixedStepEvent;
  std::uint64_t Steps() const { return steps_; }  // number of physics steps so far
  void OnUpdate() override { UpdateEvent(); }
  void OnPhysicsStep() override;

 private:
  std::uint64_t steps_ = 0;
  inline static constinit Ref<ComponentUpdatePublisher> instance_;
};

class FixedStepCallbackHelper final : public Component {
 public:
  std::function<void()> FixedStepCallback;  // called at each physics step; may be empty
  void OnPhysicsStep() override {
    if (FixedStepCallback) FixedStepCallback();
  }
};

// These functions do nothing unless the build defines PER_FRAME_LOGGING.
namespace TickLogging {
#ifdef PER_FRAME_LOGGING
// Adds the message to the recorder for frames, or to that for physics steps; by default to that of the present moment.
void Log(int category, std::string_view message);
void Log(int category, std::string_view message, bool isFixedStep);
#else
inline void Log(int, std::string_view) {}
inline void Log(int, std::string_view, bool) {}
#endif
inline void LogGameplay(std::string_view message) { Log(LogsRecorder::Gameplay, message); }
}  // namespace TickLogging

}  // namespace Ostrel::Nembra::Utilities
