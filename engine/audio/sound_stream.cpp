/*
 * Keeps an OpenAL voice supplied from a baked file through a small set of buffers that go round.
 * Feed takes back the buffers that have been played and fills at most one of them with the next
 * piece. Two positions are kept in frames: next_ is where the file is read, first_ is where the
 * voice's oldest buffer begins.
 */
#include "engine/audio/sound_stream.h"

#include <AL/al.h>

#include <algorithm>

namespace engine {

SoundStream::SoundStream(const SoundClip& clip, unsigned voice, bool loops)
    : file_(clip.BakedFile(), std::ios::binary | std::ios::ate), voice_(voice), loops_(loops) {
  const auto size = static_cast<std::size_t>(file_.tellg());
  file_.seekg(0);
  kind_ = SoundClip::ReadKind(file_);
  // The header takes one byte: 400001 bytes in stereo are 100000 frames of 4 bytes.
  frames_ = (size - 1) / kind_.FrameSize();
  alGenBuffers(Pieces, buffers_.data());
  free_.assign(buffers_.begin(), buffers_.end());
  // Two pieces give the voice a second of sound to start with; later calls of Feed fill the other
  // buffers.
  Add();
  Add();
}

SoundStream::~SoundStream() { alDeleteBuffers(Pieces, buffers_.data()); }

// Reads at most one piece of half a second in each frame: that is faster than it plays, and no frame waits longer.
void SoundStream::Feed(bool loops) {
  loops_ = loops;
  ALint played = 0;
  alGetSourcei(voice_, AL_BUFFERS_PROCESSED, &played);
  for (; played > 0; --played) {
    ALuint buffer = 0;
    ALint size = 0;
    alSourceUnqueueBuffers(voice_, 1, &buffer);
    alGetBufferi(buffer, AL_SIZE, &size);
    // A buffer may run across the end of a loop: from 95000 of 100000 frames, 11025 more lead to
    // 6025.
    first_ = (first_ + static_cast<std::size_t>(size) / kind_.FrameSize()) % frames_;
    free_.push_back(buffer);
  }
  if (!free_.empty()) Add();
}

void SoundStream::Add() {
  std::array<std::int16_t, 2 * Pcm::Rate / PiecesASecond> piece{};
  const auto wanted = static_cast<std::size_t>(kind_.OwnRate() / PiecesASecond);
  std::size_t count = 0;
  // At the end of a loop the piece is filled up from the start, so no gap is heard. Without a loop
  // the last piece is just shorter.
  while (count < wanted && HasMore()) {
    if (next_ == frames_) next_ = 0;
    const std::size_t more = std::min(wanted - count, frames_ - next_);
    file_.clear();  // after a failed read the piece stays silent, and the next ones play
    file_.seekg(static_cast<std::streamoff>(1 + next_ * kind_.FrameSize()));
    file_.read(reinterpret_cast<char*>(piece.data()) + count * kind_.FrameSize(),
               static_cast<std::streamsize>(more * kind_.FrameSize()));
    next_ += more;
    count += more;
  }
  // Returns before a buffer is taken, so that it stays in free_.
  if (count == 0) return;
  const ALuint buffer = free_.back();
  free_.pop_back();
  alBufferData(buffer, kind_.Channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, piece.data(),
               static_cast<ALsizei>(count * kind_.FrameSize()), kind_.OwnRate());
  alSourceQueueBuffers(voice_, 1, &buffer);
}

}  // namespace engine
