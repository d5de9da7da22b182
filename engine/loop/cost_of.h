#pragma once
#include <string_view>

#include "engine/loop/time.h"

namespace engine {

double ProcessorSeconds();  // processor time of this thread so far: other programs do not count

// Measures how long its scope takes and hands the time to `tell`, the listener of a measurement. Costs next to nothing
// without a listener.
//   const CostOf cost("drawing");
class CostOf {
 public:
  explicit CostOf(std::string_view part) : part_(part), begin_(tell ? Time::Wall() : 0) {}
  ~CostOf() {
    if (tell && begin_ > 0) tell(part_, Time::Wall() - begin_);
  }
  CostOf(const CostOf&) = delete;

  inline static constinit void (*tell)(std::string_view part, double seconds) = nullptr;

 private:
  std::string_view part_;
  double begin_;
};

}  // namespace engine
