#pragma once
#include <cstdint>

namespace engine {

// A picture that the driver draws, and that any thread reads without calling the driver: its memory is a file that both
// share. Only for software renderers.
class SharedPicture {
 public:
  static bool Works();  // whether the driver of the current context can share its memory
  SharedPicture(int width, int height, std::uint32_t depth);  // `depth`: a renderbuffer of the same size; 0: none
  ~SharedPicture();  // may run only when nothing is drawn into the picture any more
  SharedPicture(const SharedPicture&) = delete;
  SharedPicture& operator=(const SharedPicture&) = delete;

  int Width() const { return width_; }
  int Height() const { return height_; }
  std::uint32_t Frame() const { return frame_; }  // the framebuffer that draws into it
  void Read(std::uint32_t* to, int pitch) const;  // its upper row first, each pixel 0xAARRGGBB; pitch in pixels

 private:
  int width_, height_;
  int file_;
  std::uint32_t memory_ = 0, texture_ = 0, frame_ = 0;
};

}  // namespace engine
