#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"

namespace engine {

// Options that trade looks for speed.
struct DrawingQuality {
  static void Describe(TypeBuilder<DrawingQuality>& type);
  int Samples = 0;  // samples for each pixel, against jagged edges: 0 or 4
  bool ShapedShadows = false;  // figures throw their outline instead of a soft blob
  float Scale = 1;  // pixels drawn for each pixel of the screen, along each side of the picture
};

struct QualityLevel {
  static void Describe(TypeBuilder<QualityLevel>& type);
  std::string Name;
  DrawingQuality Drawing;
};

// The levels that the game may choose from, the cheapest first: assets/settings/quality.json.
class QualitySettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<QualitySettings>& type);
  std::vector<QualityLevel> Levels;
};

// The quality level in use. A change shows from the next frame on.
class Quality {
 public:
  int Count() const { return static_cast<int>(Levels().size()); }
  const std::string& NameOf(int level) const { return Levels().at(level).Name; }
  int Level() const { return level_; }
  void SetLevel(int level);  // clamped to the known levels
  float Resolution() const { return resolution_; }
  void SetResolution(float share);  // multiplies the pixels that a level draws along each side

 private:
  static const std::vector<QualityLevel>& Levels();
  int level_ = 1;  // the renderer begins with it
  float resolution_ = 1;
};
inline constinit Quality* quality = nullptr;

}  // namespace engine
