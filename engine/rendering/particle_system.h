#pragma once
#include <cstdint>
#include <vector>

#include "engine/math/bounds.h"
#include "engine/objects/component.h"
#include "engine/rendering/triangle_list.h"

namespace engine {

class Mesh;

enum class ParticleShape : std::uint8_t { Point, Ball, Box, Ring };
enum class ParticlePicture : std::uint8_t {
  Dot,
  Star,
  Shard,
  Smoke,
  Ball,
  Ring,
  Heart,
  Chip,
  FatStar,
  Arrow,
  Coin,
  Count
};
enum class ParticleStop : std::uint8_t { Emission, Clear };  // Emission lets live particles finish, Clear removes them

struct ParticleBurst {
  static void Describe(TypeBuilder<ParticleBurst>& type);
  float Time = 0;  // seconds after the start
  int Count = 10;
};

// Many small pictures that fly and fade. Its state changes at once: right after Play it is emitting, while its time
// stays 0 until the late update.
class ParticleSystem final : public Component {
 public:
  static void Describe(TypeBuilder<ParticleSystem>& type);

  // Play and Stop also apply to all systems below the object, unless `withChildren` is false.
  void Play(bool withChildren = true);
  void Stop(ParticleStop how = ParticleStop::Emission, bool withChildren = true);
  void PlayOne() { Play(); }  // called by events that a file wires
  void StopEmitting() { Stop(); }

  bool IsEmitting() const { return emitting_; }
  bool IsPlaying() const { return emitting_ || !particles_.empty(); }
  bool IsAlive(bool withChildren = true) const;
  int LiveCount() const { return static_cast<int>(particles_.size()); }
  float PlaybackTime() const { return time_; }  // seconds; exactly 0 when it has not begun

  float Duration() const { return Duration_; }
  void SetDuration(float seconds) { Duration_ = seconds; }
  void SetLifetime(float seconds) { Lifetime_ = {seconds, seconds}; }
  int FirstBurst() const { return Bursts_.empty() ? 0 : Bursts_[0].Count; }
  void SetFirstBurst(int count);
  void SetShape(Vec3 position, Vec3 scale);  // offset from the object, and size of the shape, in metres
  void GrowTo(float metres) { EndSize_ = metres / Size_.y; }  // size of the particles at the end of their life
  void SetColour(Colour colour) { Colour_ = colour; }
  void TakeColours(const Mesh& mesh);  // the particles of something that breaks apart get its colours

  // Adds a quad for each particle. `right` and `up` are the axes of the camera that looks at them.
  void Draw(TriangleList& list, const FlatBatch& look, Vec3 right, Vec3 up) const;
  Bounds WorldBounds() const;
  bool Glows() const { return Glows_; }

  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;  // an effect begins in the frame that starts it
  void OnRenew(const Component& original) override { TakeFieldsOf(original); }

 private:
  struct Particle {
    Vec3 Position, Velocity;
    float Age, Lifetime, Size, Angle, Spin;
    Colour Own;
  };
  void Emit(int count);
  void Advance(float seconds);
  template <class F>
  void EachSystem(bool withChildren, F call);

  bool PlayOnStart_ = true;  // whenever it is enabled
  bool Loops_ = false;
  bool Unscaled_ = false;  // goes on in a pause
  bool FollowsObject_ = false;  // live particles move with it
  float Duration_ = 1;  // seconds of emission; then it ends or begins again
  float Rate_ = 0;  // particles a second
  std::vector<ParticleBurst> Bursts_;
  int Most_ = 200;  // most particles alive at once

  ParticleShape Shape_ = ParticleShape::Point;
  Vec3 ShapePosition_{0}, ShapeScale_{1};  // metres; the second is the whole size
  Vec2 Lifetime_{1, 1};  // seconds, from … to, as in all pairs below
  Vec2 Speed_{1, 2};  // metres a second: outwards from a ball or ring, else upwards
  float Spread_ = 20;  // degrees that directions may differ
  Vec2 Size_{0.1f, 0.1f};  // metres
  // Size at the end of life, as a multiple of the first one. Growing begins at once, shrinking late.
  float EndSize_ = 0;
  float Stretch_ = 0;  // seconds of flight by whose length a particle is drawn out into a streak
  bool Flat_ = false;  // lies on the ground, its upper edge ahead, instead of facing the camera
  Vec2 Angle_{0, 360};  // degrees at its start
  Vec2 Spin_{0, 0};  // degrees a second
  float Gravity_ = 0;  // 1 falls as everything does, below 0 rises
  float Drag_ = 0;  // part of the speed lost in a second
  ParticlePicture Picture_ = ParticlePicture::Dot;
  Colour Colour_, EndColour_{1, 1, 1, 0};  // the fading comes late
  std::vector<Colour> Colours_;  // each particle takes one of them, tinted by Colour and EndColour
  bool Stone_ = false;  // dust and rubble: tinted by the theme's stone as well
  bool Glows_ = false;  // adds its light to what is behind

  bool emitting_ = false;
  float time_ = 0, owed_ = 0;  // owed_: fraction of a particle that is left for the next frame
  std::vector<Particle> particles_;
};

}  // namespace engine
