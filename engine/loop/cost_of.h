#pragma once
#include <string_view>

#include "engine/loop/time.h"

namespace engine {

double ProcessorSeconds();  // that this thread has taken: what else the machine does takes none of them

// Tells whoever measures what a part of the frame took, when its scope ends. While nobody does, it costs nothing that
// can be seen.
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
