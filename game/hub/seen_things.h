#pragma once
#include <algorithm>
#include <cstddef>

#include "game/account/player/vnt_player_data.h"

namespace Vantor::Hub {

// Tells whether a button is marked because things wait behind it. After a visit it is not marked again for the same
// things in this session, only for more of them.
class SeenThings {
 public:
  bool AreNews(std::size_t things) {  // things: a number that grows with each piece of news; 0: nothing waits
    const bool isSeen = by_.Get() == VNTPlayerData::Instance() && things <= seen_;
    seen_ = std::min(seen_, things);
    return things > 0 && !isSeen;
  }
  void Visit(std::size_t things) { by_ = VNTPlayerData::Instance(), seen_ = things; }

 private:
  Ref<const VNTPlayerData> by_;  // the player who has made the visit
  std::size_t seen_ = 0;  // number of things that waited at the visit and still do
};

}  // namespace Vantor::Hub
