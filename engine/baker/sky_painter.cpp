/*
 * Paints a theme's sky into a picture, pixel by pixel. PaintSky turns a pixel into an angle, takes
 * its colour from Air and its alpha from the clouds, which Clouds lays out once and the workers
 * then only read. The colour is not changed by clouds; how much they cover is left to the alpha.
 * KeyOfSky joins the theme values that Air reads into one text.
 */
#include "engine/baker/sky_painter.h"

#include <cmath>

#include "engine/baker/cores.h"
#include "engine/baker/dice.h"
#include "engine/math/rgb.h"
#include "engine/rendering/sky_picture.h"
#include "engine/rendering/theme.h"

namespace engine::baker {
namespace {

using glm::smoothstep;

// All places are in degrees: to the right of north, and above the horizon.
const Vec2 Sun(-8.5f, 14);

struct Cloud {
  struct Disc {
    Vec2 At;
    float Radius;
  };
  // Lines up discs from end to end, larger in the middle. A cloud 15 long and 2.5 high gets 13 + 3
  // = 16 discs; fullness falls from 1 in the middle to 0.15 at the ends.
  Cloud(Dice& dice, Vec2 at, float length, float height, float density) : Base(at.y), Density(density) {
    const int count = static_cast<int>(length / height * 2.2f) + 3;
    for (int i = 0; i < count; ++i) {
      const float along = (static_cast<float>(i) + dice.Between(0.2f, 0.8f)) / static_cast<float>(count) * 2 - 1;
      const float fullness = 1 - along * along * 0.85f;
      const Vec2 middle(at.x + along * length / 2, at.y + dice.Between(0.05f, 0.55f) * height * fullness);
      const float radius = height * (0.35f + 0.65f * fullness) * dice.Between(0.6f, 1);
      Discs.push_back({middle, radius});
      // A disc has an effect out to about 1.18 radii, where height in At reaches -0.4, so a margin
      // of 1.3 cuts nothing off.
      Low = glm::min(Low, middle - radius * 1.3f);
      High = glm::max(High, middle + radius * 1.3f);
    }
    // Replaces the discs' own lower limit. At fades the cloud out at Base - 0.6, and the clouds
    // made here are at least 1 high, so this limit cuts off nothing that would show.
    Low.y = at.y - height;
  }

  // How much of this place the cloud covers, 0 to 1. It is shaded as if each disc were half a ball.
  float At(Vec2 at) const {
    if (at.x < Low.x || at.x > High.x || at.y < Low.y || at.y > High.y) return 0;
    Vec2 slope(0);
    float weights = 0, cover = 0;
    for (const Disc& disc : Discs) {
      const Vec2 from = (at - disc.At) / disc.Radius;
      const float height = 1 - glm::dot(from, from);
      if (height < -0.4f) continue;
      // The exponent lets the disc that bulges out furthest decide the slope, with a soft change
      // from one disc to the next.
      const float weight =
          std::exp(std::sqrt(std::max(height, 0.f)) * disc.Radius * 2.2f) * smoothstep(-0.4f, 0.2f, height);
      slope += from * weight;
      weights += weight;
      cover = std::max(cover, smoothstep(-0.25f, 0.45f, height));
    }
    // No disc reaches this place; the division by weights below needs more than 0.
    if (weights <= 0) return 0;
    cover *= smoothstep(Base - 0.6f, Base + 0.5f, at.y) * Density;
    // Lit from a point 6 degrees above the sun. The side turned away still keeps 0.35 of its
    // cover.
    const float light =
        glm::clamp(0.55f + 0.5f * glm::dot(slope / weights, glm::normalize(Sun - at + Vec2(0, 6))), 0.f, 1.f);
    return cover * glm::mix(0.35f, 1.f, light);
  }

  std::vector<Disc> Discs;
  Vec2 Low{1e9f}, High{-1e9f};
  float Base, Density;
};

std::vector<Cloud> Clouds() {
  // A fixed seed: the clouds are the same in every theme and on every run.
  Dice dice(5);
  std::vector<Cloud> clouds;
  const auto add = [&](float x, float y, float length, float height, float density) {
    clouds.emplace_back(dice, Vec2(x, y), length, height, density);
  };
  add(13, 9.5f, 15, 2.5f, 0.85f);  // the north is seen most
  add(-19, 20, 11, 1.8f, 0.75f);
  add(5, 15.5f, 8, 1, 0.55f);
  add(-4, 5.2f, 16, 1.5f, 0.55f);
  add(22, 3.8f, 20, 1.7f, 0.6f);
  add(-24, 5, 18, 1.8f, 0.6f);
  add(-30, 20, 16, 2.6f, 0.8f);
  add(32, 17, 16, 2.6f, 0.8f);
  for (float x = 52; x < 305; x += dice.Between(9, 17)) {
    // Brings places past the south back to the left half: 200 becomes -160. One at 176 becomes
    // -184, beyond the picture's edge, which PaintSky makes up for with its turns.
    add(x > 170 ? x - 360 : x, dice.Between(4, 22), dice.Between(8, 20), dice.Between(1, 2.6f),
        dice.Between(0.5f, 0.85f));
  }
  return clouds;
}

Vec3 Air(const Theme& theme, Vec2 at) {
  const Vec3 top = Rgb(theme.SkyTop), horizon = Rgb(theme.SkyHorizon);
  const Vec3 middle = glm::mix(glm::mix(top, Vec3(1), 0.62f), horizon, theme.SkyWarmth);
  float up = glm::clamp(at.y / 26, 0.f, 1.f);
  // Rises fast near the horizon and slowly higher up: 13 degrees gives up = 0.5, which becomes
  // 0.79. From 26 degrees on it stays 1.
  up = 1 - (1 - up) * (1 - up) * (1 - 0.35f * up);
  Vec3 colour = up < 0.45f ? glm::mix(horizon, middle, smoothstep(0.f, 0.45f, up))
                           : glm::mix(middle, top, smoothstep(0.45f, 1.f, up) * 0.55f + (up - 0.45f) / 0.55f * 0.45f);
  // The edges are reversed on purpose: no fog from 2.5 degrees up, full fog from -4 down. Mist is
  // mixed in afterwards and so covers the fog.
  colour = glm::mix(colour, Rgb(theme.Fog), smoothstep(2.5f, -4.f, at.y));
  colour = glm::mix(colour, Rgb(theme.Mist), smoothstep(-1.f, -7.f, at.y));

  const float far = glm::distance(at, Sun);
  // A wide, weak glow and a narrow one. At the sun they add up to 1.12, hence the clamp below.
  const float glow = std::exp(-far * far / 230) * 0.62f + std::exp(-far * far / 18) * 0.5f;
  colour = glm::mix(colour, Rgb(theme.SunGlow), glm::clamp(glow, 0.f, 1.f) * smoothstep(-12.f, 2.f, at.y));
  return glm::mix(colour, Rgb(theme.SunDisc), smoothstep(2.f, 1.2f, far) * 0.765f);
}

// Less than half a step of a byte, spread evenly, so that smooth gradients show no bands.
float Grain(int x, int y) {
  const float slope = 0.06711056f * static_cast<float>(x) + 0.00583715f * static_cast<float>(y);
  return (glm::fract(52.98292f * glm::fract(slope)) - 0.5f) / 255;
}

}  // namespace

Picture PaintSky(const Theme& theme) {
  const std::vector<Cloud> clouds = Clouds();
  Picture sky(SkyPicture::Width, SkyPicture::Height);
  OnAllCores([&](unsigned worker, unsigned workers) {
    // Workers take turns by row: with 4 of them, worker 1 paints rows 1, 5, 9 and so on. No two
    // write the same pixel, so no lock is needed.
    for (int y = static_cast<int>(worker); y < sky.Height; y += static_cast<int>(workers)) {
      for (int x = 0; x < sky.Width; ++x) {
        const Vec2 part((static_cast<float>(x) + 0.5f) / static_cast<float>(sky.Width),
                        (static_cast<float>(y) + 0.5f) / static_cast<float>(sky.Height));
        // The middle column is north and both side edges are south; row 0 is the highest.
        const Vec2 at((part.x - 0.5f) * 360, glm::mix(SkyPicture::Highest, SkyPicture::Lowest, part.y));
        float open = 1;
        for (const Cloud& cloud : clouds) {
          for (const float turn : {-360.f, 0.f, 360.f})  // a cloud may lie across the south, where the picture ends
            open *= 1 - cloud.At(at + Vec2(turn, 0));
        }
        const Vec3 colour = Air(theme, at) + Grain(x, y);
        const std::uint32_t bytes = Colour{colour.x, colour.y, colour.z, 1 - open}.Bytes();
        for (int i = 0; i < 4; ++i) sky.At(x, y)[i] = static_cast<std::uint8_t>(bytes >> i * 8);
      }
    }
  });
  return sky;
}

// A further theme value read by Air has to be added here too, or two different skies would share a
// key.
std::string KeyOfSky(const Theme& theme) {
  std::string key = SKY_SOURCE;
  for (const Colour& colour : {theme.SkyTop, theme.SkyHorizon, theme.Fog, theme.Mist, theme.SunGlow, theme.SunDisc})
    key += colour.Text();
  return key + std::to_string(theme.SkyWarmth) + ' ' + std::to_string(SkyPicture::Width);
}

}  // namespace engine::baker
