/*
 * Draws numbers by subtracting two entries of a table of 55 and storing the result in place of the
 * first, so each draw changes later ones. The constructor fills and stirs the table from the seed;
 * Unit, Below and Between scale what Draw returns. FreshSeed asks the system's random source or,
 * after RepeatFreshSeeds(true), one shared generator with a fixed seed.
 */
#include "engine/math/random.h"

#include <cstdlib>
#include <limits>
#include <optional>
#include <random>

#include "engine/math/fresh_seeds.h"

namespace engine {
namespace {

constexpr std::int32_t Big = std::numeric_limits<std::int32_t>::max(), SeedConstant = 161803398;

// Wraps on overflow, as the generator's sequence requires.
std::int32_t Minus(std::int32_t a, std::int32_t b) {
  return static_cast<std::int32_t>(static_cast<std::uint32_t>(a) - static_cast<std::uint32_t>(b));
}
std::int32_t MinusWithin(std::int32_t a, std::int32_t b) {
  const std::int32_t result = Minus(a, b);
  return result < 0 ? result + Big : result;
}

}  // namespace

Random::Random(std::int32_t seed) : table_{} {
  // The lowest integer has no positive counterpart, so std::abs would overflow on it.
  std::int32_t last = SeedConstant - (seed == std::numeric_limits<std::int32_t>::min() ? Big : std::abs(seed));
  std::int32_t next = 1;
  table_[55] = last;
  for (int i = 1; i < 55; ++i) {
    // 21 and 55 share no factor, so i from 1 to 54 reaches each place from 1 to 54 exactly once.
    std::int32_t& place = table_[21 * i % 55];
    place = next;
    next = MinusWithin(last, next);
    last = place;
  }
  for (int pass = 0; pass < 4; ++pass) {
    for (int i = 1; i < 56; ++i) table_[i] = MinusWithin(table_[i], table_[1 + (i + 30) % 55]);
  }
}

static std::optional<Random> repeated;

void RepeatFreshSeeds(bool on) {
  // Switching on again starts the sequence over.
  repeated.reset();
  if (on) repeated.emplace(1);
}

std::int32_t Random::FreshSeed() {
  return repeated ? repeated->Draw() : static_cast<std::int32_t>(std::random_device()());
}

std::int32_t Random::Draw() {
  if (++at_ == 56) at_ = 1;
  if (++other_ == 56) other_ = 1;
  std::int32_t draw = Minus(table_[at_], table_[other_]);
  // Big itself is never returned, which keeps Unit below 1.
  if (draw == Big) {
    --draw;
  } else if (draw < 0) {
    draw += Big;
  }
  return table_[at_] = draw;
}

double Random::Unit() { return Draw() * (1.0 / Big); }

std::int32_t Random::Below(std::int32_t maximum) { return static_cast<std::int32_t>(Unit() * maximum); }

std::int32_t Random::Between(std::int32_t low, std::int32_t high) {
  const std::int64_t range = std::int64_t{high} - low;
  if (range <= Big)
    return static_cast<std::int32_t>(static_cast<std::int64_t>(Unit() * static_cast<double>(range)) + low);
  // One draw has too few steps for this range. The second draw's parity gives the first a sign,
  // and the sum below shifts the result to 0 to below 1.
  double draw = Draw();
  if (Draw() % 2 == 0) draw = -draw;
  draw = (draw + (Big - 1)) / (2.0 * Big - 1);
  return static_cast<std::int32_t>(static_cast<std::int64_t>(draw * static_cast<double>(range)) + low);
}

}  // namespace engine
