#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <utility>

namespace engine {

// How a movement spreads over its time. In: starts slowly; Out: ends slowly.
enum class Ease : std::uint8_t {
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  InBack,
  OutBack,
  InOutBack,  // the Back family swings beyond its start or goal
  OutElastic,
  OutBounce
};
std::span<const std::pair<std::string_view, Ease>> NamesOf(Ease);

// How far a movement has come at a share of its time: 0 at 0, 1 at 1.
float Eased(Ease ease, float share);

}  // namespace engine
