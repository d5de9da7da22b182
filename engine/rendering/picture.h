#pragma once
#include <cstdint>
#include <filesystem>
#include <span>
#include <vector>

namespace engine {

// Pixels in memory, row by row from the top: red, green, blue, alpha; alpha does not darken the colours.
struct Picture {
  int Width = 0, Height = 0;
  std::vector<std::uint8_t> Pixels;  // 4 bytes each

  Picture() = default;
  Picture(int width, int height) : Width(width), Height(height), Pixels(std::size_t(width) * height * 4) {}
  bool Empty() const { return Pixels.empty(); }
  std::uint8_t* At(int x, int y) { return &Pixels[(std::size_t(y) * Width + x) * 4]; }
  const std::uint8_t* At(int x, int y) const { return &Pixels[(std::size_t(y) * Width + x) * 4]; }
};

// Throw FormatError or NotFound with the file's name. `width` is in pixels: SVG files are drawn at this width, or at
// their own if it is 0; other pictures are halved as long as they stay at least as wide.
Picture LoadPicture(const std::filesystem::path& file, int width = 0);
Picture DecodePicture(std::span<const std::uint8_t> bytes);  // PNG or JPEG
void SavePng(const std::filesystem::path& file, const Picture& picture);

}  // namespace engine
