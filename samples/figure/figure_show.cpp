/*
 * Stages an endless show in which the figure stays in place and the road moves. The routine
 * Perform chooses cameras, clips and the moment to stop, while OnUpdate eases the speed, moves the
 * road and lets its hurdles and gates set off jumps and slides. The run itself begins when a clip
 * calls StartRunning, which sets goal_. The state of a jump lies in height_ and rising_, both 0 on
 * the ground.
 */
#include "samples/figure/figure_show.h"

#include "engine/loop/time.h"
#include "engine/objects/world.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/renderer.h"
#include "engine/tweens/tween.h"

namespace samples {

using namespace engine;

void FigureShow::Describe(TypeBuilder<FigureShow>& type) {
  type.Field("Theme", &FigureShow::Theme_)
      .Field("Road", &FigureShow::Road_)
      .Field("Dust", &FigureShow::Dust_)
      .Field("Cameras", &FigureShow::Cameras_)
      .Field("Speed", &FigureShow::Speed_)
      .Field("RoadLength", &FigureShow::RoadLength_)
      .Field("JumpSpeed", &FigureShow::JumpSpeed_)
      .Field("Gravity", &FigureShow::Gravity_)
      .Operation("ANIM_IntroRunStart", &FigureShow::StartRunning)
      .Operation("ANIM_LeftFootDown", &FigureShow::PuffLeft)
      .Operation("ANIM_RightFootDown", &FigureShow::PuffRight);
}

void FigureShow::OnStart() {
  renderer->SetTheme(Theme_);
  animator_ = Owner().Find<Animator>();
  StartRoutine(Perform());
}

Routine FigureShow::Perform() {
  while (true) {
    Look(0);
    animator_->CrossFade(TextHash("IdleBase"), 0.3f);
    co_await Seconds(1.2);
    animator_->Play("IdleA");  // a wave; its transition leads back to standing
    co_await Seconds(2.6);
    Look(1);
    animator_->Play("RunStartIntro");
    co_await Seconds(7);
    Look(2);
    co_await Seconds(12);
    Look(1);
    co_await Seconds(3);
    Look(0);
    goal_ = 0;
    // Waits out the slowing down and any jump or slide, so that the celebration does not cut into
    // them. From 9 to 1.5 metres a second takes 1.5 s.
    co_await Until([this] { return speed_ < 1.5f && height_ <= 0 && !sliding_.Running(); });
    animator_->CrossFade(TextHash("UI_Celebration"), 0.2f);
    co_await Seconds(2.2);
  }
}

void FigureShow::Look(int camera) {
  for (int i = 0; i < static_cast<int>(Cameras_.size()); ++i) Cameras_[i]->Priority = i == camera ? 10 : 0;
}

void FigureShow::OnUpdate() {
  // He speeds up faster than he slows down: 0 to 9 takes about 0.64 s, 9 to 0 takes 1.8 s.
  speed_ = MoveTowards(speed_, goal_, (goal_ > speed_ ? 14 : 5) * Time::Delta());
  animator_->SetFloat("RunSpeed", speed_);
  MoveRoad();
  MeetObstacles();
  Fly();
}

void FigureShow::MoveRoad() {
  Road_->EachChild([&](SceneObject& piece) {
    Vec3 place = piece.LocalPosition();
    place.z -= speed_ * Time::Delta();
    // Adding the length, instead of setting a fixed place, keeps the gaps between pieces: -24.1
    // becomes 83.9.
    if (place.z < -24) place.z += RoadLength_;
    piece.SetLocalPosition(place);
  });
}

// Jumps over hurdles and slides under gates.
void FigureShow::MeetObstacles() {
  // One move at a time: whatever comes within reach during a jump or slide is ignored.
  if (height_ > 0 || rising_ > 0 || sliding_.Running()) return;
  Road_->EachChild([&](SceneObject& piece) {
    const float ahead = piece.LocalPosition().z, passed = speed_ * Time::Delta();
    // The window is as long as this frame's way, so a piece at steady speed is met in one frame
    // only. At 9 metres a second and 1/60 s, a hurdle counts between 2.55 and 2.7 m ahead.
    const auto reaches = [&](float metres) { return ahead <= metres && ahead > metres - passed; };
    if (piece.Tag() == "Hurdle" && reaches(speed_ * 0.3f)) Jump(JumpSpeed_, "JumpStart");
    if (piece.Tag() == "Gate" && reaches(speed_ * 0.32f)) StartRoutine(sliding_, Slide());
  });
}

void FigureShow::Jump(float speed, const char* state) {
  rising_ = speed;
  flipped_ = false;
  ++jumps_;
  animator_->Play(state);
}

// Every other jump has a flip on top.
void FigureShow::Fly() {
  if (height_ <= 0 && rising_ <= 0) return;
  const bool rose = rising_ > 0;
  rising_ -= Gravity_ * Time::Delta();
  height_ += rising_ * Time::Delta();
  // Jumps are counted from 1, so the second, fourth and so on get a new push of 0.85 * 7.6 = 6.46
  // just before the top. Without flipped_ the push would come again when that rise slows down too.
  if (rose && rising_ <= 1.5f && jumps_ % 2 == 0 && !flipped_) {
    rising_ = JumpSpeed_ * 0.85f;
    flipped_ = true;
    animator_->Play("DoubleJump");
  } else if (rose && rising_ <= 0) {
    animator_->Play("Fall");
  }
  if (height_ <= 0) {
    // Both must be 0, or Fly would go on and MeetObstacles would start no further move.
    height_ = rising_ = 0;
    animator_->Play(flipped_ ? "HighFallEnd" : "FallEnd");
  }
  Owner().SetLocalPosition({0, height_, 0});
}

// Its handle, sliding_, keeps running during the wait, which holds back other moves for 0.75 s.
Routine FigureShow::Slide() {
  animator_->Play("SlideBegin");
  co_await Seconds(0.75);
  animator_->Play("SlideEnd");
}

void FigureShow::OnLateUpdate() {
  // The higher he is, the wider and paler the blob: at 1 m the factor is 0.625, the radius 0.99
  // and the strength 0.44.
  const float near = 1 / (1 + height_ * 0.6f);
  renderer->DrawBlob({.Ground = {0, 0, 0}, .Radius = 0.62f / near, .Strength = 0.7f * near});
}

void FigureShow::Puff(const char* foot) {
  const SceneObject* joint = animator_->Joint(foot);
  if (!joint || speed_ < 4) return;
  for (int i = 0; i < 3; ++i) {
    // As a child of the road, the dust is carried back by MoveRoad like any piece.
    SceneObject& dust = world->Create("Dust", Road_.Get());
    const float side = static_cast<float>(i - 1);
    dust.SetPosition({joint->Position().x + side * 0.1f, 0.08f, joint->Position().z - 0.1f});
    dust.SetLocalScale(Vec3(0.06f));
    dust.Add<MeshRenderer>([&](MeshRenderer& renderer) { renderer.Mesh = Dust_; });
    MoveLocalTo(dust, 1, 0.28f - side * side * 0.1f, 0.4f);
    Sequence puff = StartSequence(&dust);
    puff.Append(ScaleTo(dust, 0.2f - 0.04f * side, 0.12f)).Append(ScaleTo(dust, 0, 0.3f).SetEase(Ease::InQuad));
    // Each puff removes itself once it has shrunk, so footsteps do not fill the road with objects.
    puff.OnComplete([&dust] { Destroy(&dust); });
  }
}

}  // namespace samples
