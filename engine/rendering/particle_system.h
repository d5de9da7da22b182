#pragma once
#include <cstdint>
#include <vector>

#include "engine/math/bounds.h"
#include "engine/objects/component.h"
#include "engine/rendering/triangle_list.h"

namespace engine {

class Mesh;

enum class ParticleShape : std::uint8_t { Point, Ball, Box, Ring };
enum class ParticlePicture : std::uint8_t { Dot, Star, Shard, Smoke, Ball, Ring, Heart, Chip, FatStar, Arrow, Count };
enum class ParticleStop : std::uint8_t { Emission, Clear };  // whether the living may end in their own time

struct ParticleBurst {
  static void Describe(TypeBuilder<ParticleBurst>& type);
  float Time = 0;  // seconds after the start
  int Count = 10;
};

// Many small pictures that fly and fade. What it says of itself holds at once: after Play it is emitting, and its time
// is 0 until the next frame.
class ParticleSystem final : public Component {
 public:
  static void Describe(TypeBuilder<ParticleSystem>& type);

  // With all systems below it, unless told otherwise.
  void Play(bool withChildren = true);
  void Stop(ParticleStop how = ParticleStop::Emission, bool withChildren = true);
  void PlayOne() { Play(); }  // for wired events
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
  void SetShape(Vec3 position, Vec3 scale);  // from its object, metres
  void GrowTo(float metres) { EndSize_ = metres / Size_.y; }  // at the end of life
  void SetColour(Colour colour) { Colour_ = colour; }
  void TakeColours(const Mesh& mesh);  // what breaks flies apart in its own colours

  // Adds a quad for each particle, spread out along these directions of the looking camera.
  void Draw(TriangleList& list, const FlatBatch& look, Vec3 right, Vec3 up) const;
  Bounds WorldBounds() const;
  bool Glows() const { return Glows_; }

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;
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

  bool PlayOnStart_ = true;  // whenever it is switched on
  bool Loops_ = false;
  bool Unscaled_ = false;  // goes on in a pause
  bool FollowsObject_ = false;  // the living move with it
  float Duration_ = 1;  // seconds of emission; then it ends or begins again
  float Rate_ = 0;  // particles a second
  std::vector<ParticleBurst> Bursts_;
  int Most_ = 200;  // alive at once

  ParticleShape Shape_ = ParticleShape::Point;
  Vec3 ShapePosition_{0}, ShapeScale_{1};  // metres, its whole size
  Vec2 Lifetime_{1, 1};  // seconds, from … to, as in all pairs below
  Vec2 Speed_{1, 2};  // metres a second: outwards from a ball or ring, else upwards
  float Spread_ = 20;  // degrees that directions may differ
  Vec2 Size_{0.1f, 0.1f};  // metres
  float EndSize_ = 0;  // at the end of life, by the size at its start. What grows does so at once, what shrinks late
  float Stretch_ = 0;  // seconds of its way that it is drawn long: streaks
  bool Flat_ = false;  // lies on the ground, its upper edge ahead, instead of facing the camera
  Vec2 Angle_{0, 360};  // degrees at its start
  Vec2 Spin_{0, 0};  // degrees a second
  float Gravity_ = 0;  // 1 falls as everything does, below 0 rises
  float Drag_ = 0;  // part of the speed lost in a second
  ParticlePicture Picture_ = ParticlePicture::Dot;
  Colour Colour_, EndColour_{1, 1, 1, 0};  // it fades late
  std::vector<Colour> Colours_;  // each takes one of them, tinted by the two above
  bool Stone_ = false;  // dust and rubble: tinted by the theme's stone as well
  bool Glows_ = false;  // adds its light to what is behind

  bool emitting_ = false;
  float time_ = 0, owed_ = 0;  // owed: parts of a particle
  std::vector<Particle> particles_;
};

}  // namespace engine
