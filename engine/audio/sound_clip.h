#pragma once
#include <cstdint>
#include <vector>

#include "engine/data/data_asset.h"

namespace engine {

// A sound, ready to be played: one channel of samples between -32768 and 32767.
class SoundClip : public DataAsset {
 public:
  float Length() const;  // seconds
};

}  // namespace engine
