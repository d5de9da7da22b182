#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <span>

namespace engine {

// The sound device. It asks for the next samples from a thread of its own.
class Speakers {
 public:
  using Source = std::function<void(std::span<float> samples)>;  // fills `samples`, left and right in turn

  // Silent until Begin. A machine without a sound card gets a device that takes the sound and drops it. Null when there
  // is not even that.
  static std::unique_ptr<Speakers> Find();
  ~Speakers();
  Speakers(const Speakers&) = delete;
  Speakers& operator=(const Speakers&) = delete;

  int Rate() const { return rate_; }  // samples a second
  void Begin(Source source);
  void SetPaused(bool paused);

 private:
  Speakers() = default;
  bool Open(const char* driver);

  std::uint32_t device_ = 0;
  int rate_ = 0;
  Source source_;
};

}  // namespace engine
