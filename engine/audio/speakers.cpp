/*
 * Opens an SDL sound device whose own thread asks source_ for samples. Find tries the real device
 * first and then SDL's dummy driver. SDL opens a device paused, so the callback does not run
 * before Begin has set the source.
 */
#include "engine/audio/speakers.h"

#include <SDL.h>

#include <cstdlib>
#include <filesystem>
#include <utility>

#include "engine/log/log.h"

namespace engine {

std::unique_ptr<Speakers> Speakers::Find() {
  // Without a sound card ALSA would write a dozen lines of errors, so only PulseAudio is tried.
  if (!std::filesystem::exists("/proc/asound/card0")) setenv("SDL_AUDIODRIVER", "pulseaudio", 0);
  std::unique_ptr<Speakers> speakers(new Speakers);
  if (speakers->Open(nullptr)) return speakers;
  Log("There is no sound device: the game plays in silence.");
  return speakers->Open("dummy") ? std::move(speakers) : nullptr;
}

bool Speakers::Open(const char* driver) {
  if (SDL_AudioInit(driver) != 0) return false;
  SDL_AudioSpec wanted{}, got{};
  wanted.freq = 48000;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;
  wanted.userdata = this;
  wanted.callback = [](void* self, Uint8* bytes, int count) {
    // SDL counts bytes: 8192 of them are 2048 floats, or 1024 for each ear.
    static_cast<Speakers*>(self)->source_({reinterpret_cast<float*>(bytes), count / sizeof(float)});
  };
  // Only the rate may differ from what was wanted, so the callback can rely on floats in stereo.
  device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, &got, SDL_AUDIO_ALLOW_FREQUENCY_CHANGE);
  if (device_ == 0) {
    // Undoes SDL_AudioInit, so that Open can be called again with another driver.
    SDL_AudioQuit();
    return false;
  }
  rate_ = got.freq;
  return true;
}

Speakers::~Speakers() {
  if (device_ == 0) return;
  SDL_CloseAudioDevice(device_);  // waits for its thread
  SDL_AudioQuit();
}

void Speakers::Begin(Source source) {
  // Must be set before the device runs, because calling an empty std::function throws.
  source_ = std::move(source);
  SetPaused(false);
}
void Speakers::SetPaused(bool paused) { SDL_PauseAudioDevice(device_, paused); }

}  // namespace engine
