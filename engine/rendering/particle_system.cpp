/*
 * Simulates and draws small pictures that live for a short time. Play starts the emission; after
 * that, each late update moves the particles, removes the old ones and emits new ones from bursts
 * and a steady rate. Emit gives a particle its random start values, and Draw derives size, colour
 * and corners from them and its age. With FollowsObject_ particles are kept in the object's space
 * and converted when they are drawn or measured; otherwise they are in world space from birth.
 */
#include "engine/rendering/particle_system.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/mesh.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/theme.h"

namespace engine {

// Only the parameter's type matters: it selects the overload for the enum.
static EnumNames<ParticleShape> NamesOf(ParticleShape) {
  static constexpr std::pair<std::string_view, ParticleShape> names[] = {{"Point", ParticleShape::Point},
                                                                         {"Ball", ParticleShape::Ball},
                                                                         {"Box", ParticleShape::Box},
                                                                         {"Ring", ParticleShape::Ring}};
  return names;
}
static EnumNames<ParticlePicture> NamesOf(ParticlePicture) {
  static constexpr std::pair<std::string_view, ParticlePicture> names[] = {
      {"Dot", ParticlePicture::Dot},     {"Star", ParticlePicture::Star}, {"Shard", ParticlePicture::Shard},
      {"Smoke", ParticlePicture::Smoke}, {"Ball", ParticlePicture::Ball}, {"Ring", ParticlePicture::Ring},
      {"Heart", ParticlePicture::Heart}, {"Chip", ParticlePicture::Chip}, {"FatStar", ParticlePicture::FatStar},
      {"Arrow", ParticlePicture::Arrow}, {"Coin", ParticlePicture::Coin}};
  return names;
}

void ParticleBurst::Describe(TypeBuilder<ParticleBurst>& type) {
  type.Field("Time", &ParticleBurst::Time).Field("Count", &ParticleBurst::Count);
}

void ParticleSystem::Describe(TypeBuilder<ParticleSystem>& type) {
  type.Field("PlayOnStart", &ParticleSystem::PlayOnStart_)
      .Field("Loops", &ParticleSystem::Loops_)
      .Field("Unscaled", &ParticleSystem::Unscaled_)
      .Field("FollowsObject", &ParticleSystem::FollowsObject_)
      .Field("Duration", &ParticleSystem::Duration_)
      .Field("Rate", &ParticleSystem::Rate_)
      .Field("Bursts", &ParticleSystem::Bursts_)
      .Field("Most", &ParticleSystem::Most_)
      .Field("Shape", &ParticleSystem::Shape_)
      .Field("ShapePosition", &ParticleSystem::ShapePosition_)
      .Field("ShapeScale", &ParticleSystem::ShapeScale_)
      .Field("Lifetime", &ParticleSystem::Lifetime_)
      .Field("Speed", &ParticleSystem::Speed_)
      .Field("Spread", &ParticleSystem::Spread_)
      .Field("Size", &ParticleSystem::Size_)
      .Field("EndSize", &ParticleSystem::EndSize_)
      .Field("Stretch", &ParticleSystem::Stretch_)
      .Field("Flat", &ParticleSystem::Flat_)
      .Field("Angle", &ParticleSystem::Angle_)
      .Field("Spin", &ParticleSystem::Spin_)
      .Field("Gravity", &ParticleSystem::Gravity_)
      .Field("Drag", &ParticleSystem::Drag_)
      .Field("Picture", &ParticleSystem::Picture_)
      .Field("Colour", &ParticleSystem::Colour_)
      .Field("EndColour", &ParticleSystem::EndColour_)
      .Field("Colours", &ParticleSystem::Colours_)
      .Field("Stone", &ParticleSystem::Stone_)
      .Field("Glows", &ParticleSystem::Glows_)
      .Operation("Play", &ParticleSystem::PlayOne)
      .Operation("Stop", &ParticleSystem::StopEmitting);
}

void ParticleSystem::OnEnable() {
  renderer->Add(*this);
  // Starts just this system, since those below decide by their own PlayOnStart_ when they are
  // enabled.
  if (PlayOnStart_) Play(false);
}
void ParticleSystem::OnDisable() {
  renderer->Remove(*this);
  Stop(ParticleStop::Clear, false);
}

// Goes through the tree itself, since effects play all the time and a list of their systems would be allocated each
// time.
template <class F>
static void EachSystemIn(const SceneObject& object, F& call) {
  // An inactive object hides its whole branch, also when it is the one the search starts from.
  if (!object.ActiveItself()) return;
  for (Component* const component : object.Components()) {
    auto* const system = component->Destroyed() ? nullptr : As<ParticleSystem>(*component);
    if (system) call(*system);
  }
  object.EachChild([&](const SceneObject& child) { EachSystemIn(child, call); });
}

template <class F>
void ParticleSystem::EachSystem(bool withChildren, F call) {
  withChildren ? EachSystemIn(Owner(), call) : call(*this);
}

void ParticleSystem::Play(bool withChildren) {
  EachSystem(withChildren, [](ParticleSystem& system) {
    // A system that is already emitting keeps its time, so repeated calls do not fire its first
    // bursts again. Otherwise the time restarts, while particles from before stay.
    if (system.emitting_) return;
    system.emitting_ = true;
    system.time_ = system.owed_ = 0;
  });
}

void ParticleSystem::Stop(ParticleStop how, bool withChildren) {
  EachSystem(withChildren, [how](ParticleSystem& system) {
    system.emitting_ = false;
    // Living particles stay in the list, where Advance moves and ages them even without emission.
    if (how == ParticleStop::Emission) return;
    system.particles_.clear();
    system.time_ = 0;
  });
}

bool ParticleSystem::IsAlive(bool withChildren) const {
  if (IsPlaying()) return true;
  const auto all = withChildren ? Owner().FindAllInChildren<ParticleSystem>() : std::vector<ParticleSystem*>();
  return std::any_of(all.begin(), all.end(), [](const ParticleSystem* system) { return system->IsPlaying(); });
}

void ParticleSystem::SetFirstBurst(int count) {
  // Makes sure that there is a burst to change; a new one has the default time.
  if (Bursts_.empty()) Bursts_.emplace_back();
  Bursts_[0].Count = count;
}

void ParticleSystem::SetShape(Vec3 position, Vec3 scale) {
  ShapePosition_ = position;
  ShapeScale_ = scale;
}

void ParticleSystem::TakeColours(const Mesh& mesh) {
  static constexpr std::size_t Samples = 12;
  const std::vector<MeshVertex>& vertices = mesh.Geometry().Vertices;
  Colours_.clear();
  for (std::size_t i = 0; i < Samples && !vertices.empty(); ++i) {
    // Picks vertices at even distances through the list: of 30, the first picks are 0, 2, 5 and 7.
    // With fewer than 12 some are taken repeatedly. An empty mesh leaves no colours, and Emit then
    // uses the material's colour alone.
    const std::uint8_t* const colour = vertices[i * vertices.size() / Samples].Colour;
    Colours_.push_back({colour[0] / 255.f, colour[1] / 255.f, colour[2] / 255.f, 1});
  }
}

static Colour DustColour() {  // a little lighter than the stone it comes from
  const Shades* const stone = renderer->Theme() ? renderer->Theme()->Find("stone") : nullptr;
  return stone ? Lerp(stone->Light, {}, 0.35f) : Colour();
}

void ParticleSystem::Emit(int count) {
  const auto between = [](Vec2 range) { return glm::mix(range.x, range.y, renderer->RandomShare()); };
  // Without FollowsObject_ the particles are placed in the world now, so they stay behind when the
  // object moves on.
  const Mat4 place = FollowsObject_ ? Mat4(1) : Owner().ToWorld();
  const Colour material = Stone_ ? DustColour() : Colour();
  // Never exceeds the room that is left below Most_. When nothing is left the count is zero or
  // negative, and the loop does not run.
  count = std::min(count, Most_ - LiveCount());
  for (int i = 0; i < count; ++i) {
    const Vec3 random = Vec3(renderer->RandomShare(), renderer->RandomShare(), renderer->RandomShare()) * 2.f - 1.f;
    Vec3 from{0}, way = Flat_ ? Forward : Up;
    // Halved to between -0.5 and 0.5, so ShapeScale_ is the full length of the box's edges. Ball
    // and ring likewise have a diameter of 1 before scaling.
    if (Shape_ == ParticleShape::Box) from = random / 2.f;
    if (Shape_ == ParticleShape::Ball) {
      way = Normalized(random);
      from = way / 2.f * renderer->RandomShare();
    }
    if (Shape_ == ParticleShape::Ring) {  // the particles of one burst are spread evenly
      // A burst of 4 starts at 0, 90, 180 and 270 degrees, each shifted by at most 18. A single
      // particle gets the full random range instead, or a steady rate would emit them all near the
      // same spot.
      const float part = (static_cast<float>(i) + random.x * (count > 1 ? 0.2f : 1)) / static_cast<float>(count);
      way = AngleAxis(part * 360, Up) * Right;
      from = way / 2.f;
    }
    const Vec3 aside(renderer->RandomShare() * 2 - 1, renderer->RandomShare() * 2 - 1, renderer->RandomShare() * 2 - 1);
    // The tangent turns the angle into a sideways length: 45 degrees give 1. It grows without
    // limit towards 90, hence the cap at 85.
    way = Normalized(way + aside * std::tan(std::min(Spread_, 85.f) * ToRadians));
    const auto any = static_cast<std::size_t>(renderer->RandomShare() * static_cast<float>(Colours_.size()));
    const Colour own = Colours_.empty() ? material : material * Colours_[any];
    // The lifetime is kept above zero because Draw divides by it.
    particles_.push_back({TransformPoint(place, ShapePosition_ + from * ShapeScale_),
                          TransformDirection(place, way) * between(Speed_), 0, std::max(between(Lifetime_), 0.01f),
                          between(Size_), between(Angle_), between(Spin_), own});
  }
}

void ParticleSystem::OnLateUpdate() {
  if (IsPlaying()) Advance(Unscaled_ ? Time::UnscaledDelta() : Time::Delta());
}

void ParticleSystem::Advance(float seconds) {
  if (seconds <= 0) return;
  // Drag takes a share of the speed and stops at zero, so a long step cannot turn the motion
  // round: a drag of 3 over half a second would otherwise give -0.5.
  const float slower = std::max(1 - Drag_ * seconds, 0.f), falls = Gravity_ * 9.81f * seconds;
  for (Particle& p : particles_) {
    p.Age += seconds;
    p.Velocity = p.Velocity * slower - Vec3(0, falls, 0);
    p.Position += p.Velocity * seconds;
    p.Angle += p.Spin * seconds;
  }
  // Removal comes before emission, which frees room below Most_, and new particles are first moved
  // in the next step.
  std::erase_if(particles_, [](const Particle& p) { return p.Age >= p.Lifetime; });
  if (!emitting_) return;

  const float before = time_;
  time_ += seconds;
  for (const ParticleBurst& burst : Bursts_) {
    // The step includes its start but not its end, so a burst on the border between two steps
    // fires once. One at time 0 fires in the first step after Play.
    if (burst.Time < time_ && (burst.Time >= before)) Emit(burst.Count);
  }
  // Fractions are carried over: a rate of 25 and steps of 0.1 seconds owe 2.5, so 2 are emitted,
  // and 3 in the next step. Only the part of the step before Duration_ counts.
  owed_ += Rate_ * std::max(std::min(time_, Duration_) - before, 0.f);
  const int whole = static_cast<int>(owed_);
  owed_ -= static_cast<float>(whole);
  Emit(whole);
  if (time_ < Duration_) return;
  if (Loops_) {
    // Keeps what the step went beyond the end: with a duration of 1, time 1.03 becomes 0.03. The
    // lower limit keeps the time above 0, so that a burst at 0 fires below even when the loop ends
    // exactly; the next step begins later and does not repeat it.
    time_ = std::max(std::fmod(time_, std::max(Duration_, 0.01f)), 1e-4f);
    for (const ParticleBurst& burst : Bursts_) {
      if (burst.Time < time_) Emit(burst.Count);
    }
  } else {
    // Ends the emission only; the living particles grow old as usual.
    emitting_ = false;
  }
}

Bounds ParticleSystem::WorldBounds() const {
  // Begins at the object, so there is a valid box even without particles.
  Bounds all{Owner().Position(), Zero};
  for (const Particle& p : particles_) all.Encapsulate(FollowsObject_ ? Owner().WorldPoint(p.Position) : p.Position);
  // The particles were added as points, so their size needs a margin.
  all.Extents += Vec3(std::max(Size_.x, Size_.y));
  return all;
}

void ParticleSystem::Draw(TriangleList& list, const FlatBatch& look, Vec3 right, Vec3 up) const {
  constexpr auto Pictures = static_cast<float>(ParticlePicture::Count);
  const float left = static_cast<float>(Picture_) / Pictures;
  // Must come before Flat_ replaces the two directions, as it is the axis along which the camera
  // looks.
  const Vec3 towards = Cross(right, up);
  // Bodies are a little darker below, round ones also on the right: the sun stands on the left. Balls of anything but
  // stone are sparks, flames and bubbles, which shine.
  const bool isRound = Picture_ == ParticlePicture::Ball;
  const bool isBody = !Glows_ && !Flat_ && Stretch_ <= 0 && (Stone_ || !isRound);
  const float middle = isBody && !isRound ? 0.92f : 1;
  const Vec3 towardsTheSun = !isBody ? Vec3(0) : isRound ? up * 0.2f - right * 0.1f : up * 0.055f;
  // Flat particles lie in the plane of the object's right and forward directions, whatever the
  // camera's rotation.
  if (Flat_) {
    right = Owner().Right();
    up = Owner().Forward();
  }
  for (const Particle& p : particles_) {
    const float age = p.Age / p.Lifetime, late = age * age;
    // Growth is quick at first, shrinking starts slowly. At half the lifetime an EndSize_ of 3
    // gives 2.5 times the size (0.75 of the way), an EndSize_ of 0 still 0.75 times. The result is
    // half an edge, kept above zero because the light below is divided by it.
    const float size = std::max(p.Size * glm::mix(1.f, EndSize_, EndSize_ > 1 ? age * (2 - age) : late), 1e-4f) / 2;
    const float sine = std::sin(p.Angle * ToRadians) * size, cosine = std::cos(p.Angle * ToRadians) * size;
    Vec3 x = right * cosine + up * sine, y = up * cosine - right * sine;
    if (Stretch_ > 0) {
      const Vec3 way = FollowsObject_ ? TransformDirection(Owner().ToWorld(), p.Velocity) : p.Velocity;
      // The length follows the speed: at speed 4 a Stretch_ of 0.1 gives a quad 0.4 long. The
      // width stands across both the motion and the view, and the particle's angle has no effect.
      y = way * (Stretch_ / 2);
      x = Normalized(Cross(way, towards)) * size;
    }
    const Vec3 at = FollowsObject_ ? Owner().WorldPoint(p.Position) : p.Position;
    const Colour colour = Lerp(Colour_, EndColour_, late) * p.Own;
    const auto corner = [&](Vec3 from, Vec2 uv) {
      // Dividing by the size makes the shade the same for small and big particles. An upright body
      // that is not round gets 0.975 at its upper corners and 0.865 at the lower ones. The corner
      // is already turned, so the light stays above while the particle spins.
      const float light = middle + Dot(from, towardsTheSun) / size;
      return FlatVertex{at + from, {left + uv.x / Pictures, uv.y}, (colour * Colour{light, light, light, 1}).Bytes()};
    };
    if (Picture_ != ParticlePicture::Ring) {
      list.AddQuad(look, {corner(y - x, {0, 0}), corner(x + y, {1, 0}), corner(x - y, {1, 1}), corner(-x - y, {0, 1})});
      continue;
    }
    constexpr int Sides = 12;  // most pixels of a big ring lie in its empty middle: those are left out
    const auto on = [&](int side, float far) {
      const float turn = static_cast<float>(side) * 360 / Sides * ToRadians;
      const Vec2 way = Vec2(std::sin(turn), std::cos(turn)) * far;
      return corner(x * way.x + y * way.y, {0.5f + way.x / 2, 0.5f - way.y / 2});
    };
    // Draws a band between 0.7 and 1 of the radius. The picture is empty within 0.72, so the hole
    // cuts nothing off; in the middle of a side the outer edge comes in to 0.966, just where the
    // picture fades out at 0.97.
    for (int side = 0; side < Sides; ++side)
      list.AddQuad(look, {on(side, 1), on(side + 1, 1), on(side + 1, 0.7f), on(side, 0.7f)});
  }
}

}  // namespace engine
