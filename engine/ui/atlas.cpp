#include "engine/ui/atlas.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <functional>
#include <numeric>
#include <utility>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/ui/text/font.h"

namespace engine {

namespace {

constexpr int Gap = 1;  // pixels between pieces, so that none bleeds into the next
constexpr int LargeSide = 400;  // pixels: pictures as wide or high as this get a texture of their own
constexpr int LargePixelsKept = 3 << 20;  // room for a loading picture, or for what the popups of a run show

std::uint64_t Quarters(float pixels) { return static_cast<std::uint64_t>(std::lround(pixels * 4)); }

// Coverage of each pixel by a rounded rectangle, `margin` pixels away from the edges of the picture.
std::vector<float> Rounded(int size, float margin, float radius, unsigned corners) {
  std::vector<float> coverage(static_cast<std::size_t>(size) * size);
  const float half = static_cast<float>(size) / 2;
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      const Vec2 p = Vec2(x + 0.5f, y + 0.5f) - half;
      const int corner = p.y < 0 ? (p.x < 0 ? 0 : 1) : (p.x < 0 ? 3 : 2);
      const float r = corners >> corner & 1 ? radius : 0;
      const Vec2 out = glm::abs(p) - Vec2(half - margin - r);
      const float distance = glm::length(glm::max(out, Vec2(0))) + std::min(std::max(out.x, out.y), 0.f) - r;
      coverage[static_cast<std::size_t>(y) * size + x] = std::clamp(0.5f - distance, 0.f, 1.f);
    }
  }
  return coverage;
}

void Blur(std::vector<float>& pixels, int size, float sigma) {
  const int reach = static_cast<int>(std::ceil(sigma * 2.5f));
  std::vector<float> weights(reach + 1), row(size);
  float sum = 0;
  for (int i = 0; i <= reach; ++i) {
    weights[i] = std::exp(-0.5f * static_cast<float>(i * i) / (sigma * sigma));
    sum += i ? 2 * weights[i] : weights[i];
  }
  for (const bool vertical : {false, true}) {
    const int step = vertical ? size : 1, next = vertical ? 1 : size;
    for (int line = 0; line < size; ++line) {
      float* first = &pixels[static_cast<std::size_t>(line) * next];
      for (int i = 0; i < size; ++i) row[i] = first[static_cast<std::size_t>(i) * step];
      for (int i = 0; i < size; ++i) {
        float blurred = 0;
        for (int k = -reach; k <= reach; ++k) {
          if (i + k >= 0 && i + k < size) blurred += row[i + k] * weights[std::abs(k)];
        }
        first[static_cast<std::size_t>(i) * step] = blurred / sum;
      }
    }
  }
}

// The pixels that a part of a picture touches, and one more on each side.
Picture CutOut(Picture picture, Rect& part) {
  if (part == Atlas::Whole) return picture;
  const Vec2 whole(picture.Width, picture.Height);
  const Vec2 from = glm::max(glm::floor(part.Min * whole) - 1.f, Vec2(0)),
             to = glm::min(glm::ceil(part.Max * whole) + 1.f, whole);
  part = {from / whole, to / whole};
  Picture cut(static_cast<int>(to.x - from.x), static_cast<int>(to.y - from.y));
  for (int y = 0; y < cut.Height; ++y)
    std::copy_n(picture.At(static_cast<int>(from.x), static_cast<int>(from.y) + y), std::size_t(cut.Width) * 4,
                cut.At(0, y));
  return cut;
}

}  // namespace

// Searches the lowest shelf that is high enough. A new shelf is better than one much too high, while the page has room.
bool Atlas::FindRoom(Page& page, int width, int height, int& x, int& y) {
  if (width > page.Texture->Width()) return false;
  Shelf* best = nullptr;
  int top = 0;
  for (Shelf& shelf : page.Shelves) {
    top = shelf.Y + shelf.Height;
    const bool fits = shelf.Height >= height && shelf.End + width <= page.Texture->Width();
    if (fits && (!best || shelf.Height < best->Height)) best = &shelf;
  }
  const bool hasSpace = top + height <= page.Texture->Height();
  if (!best && !hasSpace) return false;
  if (!best || (hasSpace && best->Height > height + height / 3 + 4)) {
    best = &page.Shelves.emplace_back(Shelf{top, height, 0});
  }
  x = best->End;
  y = best->Y;
  best->End += width;
  return true;
}

AtlasPiece Atlas::Add(const Picture& picture) {
  return Add(picture.Width, picture.Height, PixelFormat::Colour, picture.Pixels);
}

AtlasPiece Atlas::AddWhite(int width, int height, std::span<const std::uint8_t> coverage) {
  return Add(width, height, PixelFormat::Coverage, coverage);
}

AtlasPiece Atlas::Add(int ownWidth, int ownHeight, PixelFormat format, std::span<const std::uint8_t> pixels) {
  if (pixels.empty()) return {};
  const int width = ownWidth + Gap, height = ownHeight + Gap;
  if (std::max(width, height) > PageSize) {
    LogError("A picture of the interface is too large to be drawn: " + std::to_string(ownWidth) + " x " +
             std::to_string(ownHeight) + " pixels");
    return {};
  }
  int x = 0, y = 0;
  auto page = std::ranges::find_if(
      pages_, [&](Page& p) { return p.Texture->Format() == format && FindRoom(p, width, height, x, y); });
  if (page == pages_.end()) {
    const int pageWidth = format == PixelFormat::Colour ? PageSize : 2 * PageSize;
    pages_.push_back({std::make_unique<Texture>(pageWidth, PageSize, format), {}});
    page = pages_.end() - 1;
    FindRoom(*page, width, height, x, y);
  }
  page->Texture->Update(x, y, ownWidth, ownHeight, pixels);
  const Vec2 size(ownWidth, ownHeight), whole(page->Texture->Width(), PageSize);
  return {page->Texture.get(), Rect::At(Vec2(x, y) / whole, size / whole), size};
}

const GlyphPiece& Atlas::Glyph(const Font& font, std::uint32_t glyph, float pixels, int quarter, float grow) {
  const Key key{static_cast<std::uint64_t>(font.InstanceId()) << 32 | glyph,
                Quarters(pixels) << 32 | Quarters(grow) << 8 | quarter};
  const auto [place, added] = glyphs_.try_emplace(key);
  if (added) {
    const GlyphPicture drawn = font.Draw(glyph, pixels, static_cast<float>(quarter) / 4, grow);
    place->second = {AddWhite(drawn.Width, drawn.Height, drawn.Coverage), Vec2(drawn.Left, drawn.Top)};
  }
  return place->second;
}

static std::vector<std::uint8_t> BytesOf(const std::vector<float>& coverage) {
  std::vector<std::uint8_t> bytes(coverage.size());
  std::transform(coverage.begin(), coverage.end(), bytes.begin(),
                 [](float c) { return static_cast<std::uint8_t>(c * 255 + 0.5f); });
  return bytes;
}

const AtlasPiece& Atlas::RoundedRect(float radius, unsigned corners, float blur) {
  const auto [place, added] = shapes_.try_emplace({Quarters(radius) << 8 | corners, Quarters(blur)});
  if (added) {
    const float margin = blur;
    const int size = 2 * static_cast<int>(std::ceil(margin + std::max(radius, 1.f) + blur)) + 2;
    std::vector<float> coverage = Rounded(size, margin, radius, corners);
    if (blur > 0) Blur(coverage, size, blur / 2);
    place->second = AddWhite(size, size, BytesOf(coverage));
  }
  return place->second;
}

const AtlasPiece& Atlas::RoundedOutline(float radius, float width) {
  const auto [place, added] = shapes_.try_emplace({Quarters(radius) << 8, Quarters(width) << 20});
  if (added) {
    const int size = 2 * static_cast<int>(std::ceil(std::max(radius, width))) + 2;
    std::vector<float> coverage = Rounded(size, 0, radius, 15);
    const std::vector<float> hole = Rounded(size, width, std::max(radius - width, 0.f), 15);
    std::ranges::transform(coverage, hole, coverage.begin(), std::minus());
    place->second = AddWhite(size, size, BytesOf(coverage));
  }
  return place->second;
}

const AtlasPiece& Atlas::LipBelow(float radius, unsigned corners, int height) {
  const auto [place, added] =
      shapes_.try_emplace({Quarters(radius) << 8 | corners, static_cast<std::uint64_t>(height) << 40});
  if (added) {
    const int size = 2 * static_cast<int>(std::ceil(std::max(radius, 1.f))) + 2, below = size / 2;
    const std::vector<float> face = Rounded(size, 0, radius, corners);
    const auto covered = [&](int x, int y) {
      return y < 0 || y >= size ? 0.f : face[static_cast<std::size_t>(y) * size + x];
    };
    std::vector<std::uint8_t> bytes;
    for (int y = size - below; y < size + height; ++y) {
      // Reaches below the soft edge of the face, so that nothing shows through between the two.
      for (int x = 0; x < size; ++x) {
        bytes.push_back(covered(x, y) < 1 ? static_cast<std::uint8_t>(covered(x, y - height) * 255 + 0.5f) : 0);
      }
    }
    place->second = AddWhite(size, below + height, bytes);
  }
  return place->second;
}

const AtlasPiece& Atlas::File(std::int32_t spriteId, const std::filesystem::path& file, int width, const Rect& seen) {
  // Rounded up, so that one picture serves all similar widths.
  if (!file.native().ends_with(".svg")) width = std::bit_ceil(static_cast<unsigned>(width));
  const Key key{static_cast<std::uint64_t>(spriteId) << 32, ~static_cast<std::uint64_t>(width)};
  const auto [place, added] = shapes_.try_emplace(key);
  // The whole picture when the rest is small: rays that turn would otherwise be read twice.
  Rect part = seen.Width() * seen.Height() < 0.7f ? seen : Whole;
  if (!added) {
    const auto large = std::ranges::find(large_, place->second.Page, [](const auto& l) { return l.Texture.get(); });
    if (large == large_.end()) return place->second;
    large->Seen = Time::Frame();
    if (large->Part == Whole || large->Part.Intersection(seen) == seen) return place->second;
    large->File = {};  // frees the key but not the texture, which this frame may still draw
    part = Whole;  // the visible part moves, so more of it will be needed
  }
  try {
    Picture picture = LoadPicture(file, width);
    if (std::max(picture.Width, picture.Height) < LargeSide) {
      place->second = Add(picture);
    } else {
      MakeRoomForLargePicture();
      const Vec2 size(picture.Width, picture.Height);
      auto texture = std::make_unique<Texture>(CutOut(std::move(picture), part));
      // Texture coordinates of the whole picture: those outside of the part lie below 0 or above 1.
      place->second = {texture.get(), {-part.Min / part.Size(), (Vec2(1) - part.Min) / part.Size()}, size};
      large_.push_back({std::move(texture), key, part, Time::Frame()});
    }
  } catch (const std::exception& error) {
    place->second = {};  // the former texture may be freed at any time
    LogError(error.what());
  }
  return place->second;
}

// Frees the pictures that were not shown for the longest time. Those of the latest frame stay: this frame may be about
// to draw them.
void Atlas::MakeRoomForLargePicture() {
  const auto pixels = [](int sum, const LargePicture& large) {
    return sum + large.Texture->Width() * large.Texture->Height();
  };
  while (std::accumulate(large_.begin(), large_.end(), 0, pixels) >= LargePixelsKept) {
    const auto oldest = std::ranges::min_element(large_, {}, &LargePicture::Seen);
    if (oldest->Seen + 1 >= Time::Frame()) return;
    shapes_.erase(oldest->File);
    large_.erase(oldest);
  }
}

void Atlas::Clear() {
  pages_.clear();
  large_.clear();
  glyphs_.clear();
  shapes_.clear();
  ++version_;
}

}  // namespace engine
