/*
 * Sets up posts with beams and single beams from a wall, and lets each beam warn, burn and rest.
 * The templates read the settings of a piece, adapt them to the side and hand them to
 * BeamObstacle::FinishSetup, which starts the cycle as a routine. Enter is the one place that
 * changes the state, and with it which of the two objects, warning or beam, is shown.
 */
#include "game/track/obstacles/beam_obstacle.h"

#include <algorithm>
#include <cmath>

#include "engine/errors/errors.h"
#include "engine/loop/time.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/collider_creators.h"
#include "game/track/parts/part_instance.h"

namespace Ostrel::Nembra::RunnerMode {

// The parameter only selects the overload. The table is static and so outlives the call.
EnumNames<BeamDirection> NamesOf(BeamDirection) {
  static constexpr std::pair<std::string_view, BeamDirection> names[] = {{"Left", BeamDirection::Left},
                                                                         {"Right", BeamDirection::Right}};
  return names;
}

void BeamSettings::Describe(TypeBuilder<BeamSettings>& type) {
  type.Field("Enabled", &BeamSettings::Enabled)
      .Field("Direction", &BeamSettings::Direction)
      .Field("BeamLength", &BeamSettings::BeamLength)
      .Field("ConstantBeam", &BeamSettings::ConstantBeam)
      .Field("ActivatingTime", &BeamSettings::ActivatingTime)
      .Field("Duration", &BeamSettings::Duration)
      .Field("Cooldown", &BeamSettings::Cooldown)
      .Field("StartingDelay", &BeamSettings::StartingDelay);
}

void BeamObstaclePartInitializationData::Describe(TypeBuilder<BeamObstaclePartInitializationData>& type) {
  type.Field("Height", &BeamObstaclePartInitializationData::Height)
      .Field("BottomBeamSettings", &BeamObstaclePartInitializationData::BottomBeamSettings)
      .Field("MiddleBeamSettings", &BeamObstaclePartInitializationData::MiddleBeamSettings)
      .Field("TopBeamSettings", &BeamObstaclePartInitializationData::TopBeamSettings);
}

void WallBeamObstaclePartInitializationData::Describe(TypeBuilder<WallBeamObstaclePartInitializationData>& type) {
  type.Field("BeamSettings", &WallBeamObstaclePartInitializationData::BeamSettings);
}

// ---- a beam ----

void BeamObstacle::Describe(TypeBuilder<BeamObstacle>& type) {
  type.Field("Warning", &BeamObstacle::Warning_).Field("Beam", &BeamObstacle::Beam_);
}

void BeamObstacle::CheckContent(const Reader& reader) const {
  // The other methods use both without a check.
  if (!Warning_ || !Beam_) reader.Complain("Warning and Beam are needed");
}

void BeamObstacle::FinishSetup(const BeamSettings& settings) {
  settings_ = settings;
  Beam_->SetLocalScale({settings.BeamLength, 1, 1});
  // A beam with a cycle starts in Cooldown with both objects hidden, so nothing shows during the
  // delay. A disabled beam stays that way.
  Enter(settings.Enabled && settings.ConstantBeam ? BeamStates::Active : BeamStates::Cooldown);
  // Ends the cycle of an earlier setup, which could otherwise go on in a beam that is now constant
  // or disabled.
  cycle_.Stop();
  if (settings.Enabled && !settings.ConstantBeam) StartRoutine(cycle_, WarnBurnAndRest());
}

// Repeats until the routine is stopped, but waits for the starting delay just once. With the
// default settings a round takes about 3 s.
Routine BeamObstacle::WarnBurnAndRest() {
  co_await Seconds{settings_.StartingDelay};
  while (true) {
    Enter(BeamStates::Activating);
    // Counts down frame by frame, since the pulse needs a new scale each time. With an
    // ActivatingTime of 0 the beam burns at once.
    for (float left = settings_.ActivatingTime; left > 0; left -= Time::Delta()) {
      Pulse(left);
      co_await NextFrame();
    }
    Enter(BeamStates::Active);
    co_await Seconds{settings_.Duration};
    Enter(BeamStates::Cooldown);
    co_await Seconds{settings_.Cooldown};
  }
}

// The warning pulses in thickness, so that players don't take it for a row of coins.
void BeamObstacle::Pulse(float secondsLeft) {
  constexpr float TimesASecond = 3;
  // PingPong runs from 0 to 1 and back, so the thickness stays between 1 and 2: with 1/6 s left it
  // is 2, with 1/3 s or nothing left it is 1.
  const float thickness = 1 + PingPong(2 * TimesASecond * secondsLeft, 1);
  Warning_->SetLocalScale({settings_.BeamLength, thickness, thickness});
}

void BeamObstacle::Enter(BeamStates state) {
  state_ = state;
  Warning_->SetActive(state == BeamStates::Activating);
  Beam_->SetActive(state == BeamStates::Active);
}

// ---- a post ----

void BeamObstacleWrapper::Beams::Describe(TypeBuilder<Beams>& type) {
  type.Field("Left", &Beams::Left).Field("Right", &Beams::Right);
}
void BeamObstacleWrapper::Describe(TypeBuilder<BeamObstacleWrapper>& type) {
  type.Field("Body", &BeamObstacleWrapper::Body)
      .Field("BottomBeams", &BeamObstacleWrapper::BottomBeams)
      .Field("MiddleBeams", &BeamObstacleWrapper::MiddleBeams)
      .Field("TopBeams", &BeamObstacleWrapper::TopBeams);
}
void BeamObstaclePartTemplate::Describe(TypeBuilder<BeamObstaclePartTemplate>& type) {
  type.Base<ObstaclePartTemplate>().Field("Beam", &BeamObstaclePartTemplate::Beam_);
}

void BeamObstaclePartTemplate::SetUpObstacleData(SceneObject& look, const PartInstance& part) const {
  const auto* const post = look.Find<BeamObstacleWrapper>();
  // The theme's look has no beams.
  if (!post || !post->Body) return ObstaclePartTemplate::SetUpObstacleData(look, part);
  const auto data = part.InitData.SpecificDataOrDefaults<BeamObstaclePartInitializationData>();

  constexpr float StepHeight = 1.5f;  // metres between two beams
  post->Body->SetUp(InstantiateForTheLand(), this);
  // A Height of 1 sinks the model by 2 steps, or 3 m; a Height of 3 leaves it in place.
  const int sunk = std::max(3 - data.Height, 0);  // steps of the model that lie below the road
  post->Body->Owner().SetLocalPosition(Up * (-StepHeight * static_cast<float>(sunk)));
  const std::pair<const BeamObstacleWrapper::Beams&, const BeamSettings&> levels[] = {
      {post->BottomBeams, data.BottomBeamSettings},
      {post->MiddleBeams, data.MiddleBeamSettings},
      {post->TopBeams, data.TopBeamSettings}};
  // Each level goes to both sides, and its Direction decides which of the two stays enabled.
  for (const auto& [beams, settings] : levels) {
    SetUp(beams.Left.Get(), settings, BeamDirection::Left);
    SetUp(beams.Right.Get(), settings, BeamDirection::Right);
  }
}

// Works on its own copy of the settings, so that switching off one side does not affect the other.
// A look may lack some of the beams.
void BeamObstaclePartTemplate::SetUp(BeamObstacle* beam, BeamSettings settings, BeamDirection side) const {
  if (!beam) return;
  settings.Enabled &= settings.Direction == side;
  beam->Owner().SetActive(settings.Enabled);
  beam->Obstacle::SetUp(Beam_.Instantiate(Name()), this);
  beam->FinishSetup(settings);
}

// ---- a beam from the wall ----

void WallBeamObstaclePartTemplate::LookInstanceComplete(SceneObject& look, PartInstance& part,
                                                        const std::vector<PartColliderCreator*>*,
                                                        TrackSegment& segment) const {
  BeamSettings settings = part.InitData.SpecificDataOrDefaults<WallBeamObstaclePartInitializationData>().BeamSettings;
  // A negative length turns both the box and the scaled beam to the left.
  if (settings.Direction == BeamDirection::Left) settings.BeamLength *= -1;
  const auto coverLanes = [](SceneObject& object, int lanes) {
    const Vec3 reach = Right * (VoxelMetrics::LaneWidth * static_cast<float>(lanes));
    // For -2 lanes of 3 m, reach is -6 m: the box is centred 3 m to the left and is 6 m wide. The
    // size needs the absolute value.
    TriggerBoxOn(object, reach / 2.0f, {std::abs(reach.x), 0.5f, 0.5f});
  };
  // The boxes are made in this method, so no collider creators are passed on.
  PartTemplate::LookInstanceComplete(look, part, nullptr, segment);
  // Also found while the beam rests, by guards who look for a free place.
  if (settings.Enabled) coverLanes(look, settings.BeamLength);
  SetUpObstacleData(look, part);
  auto* const beam = look.Find<BeamObstacle>();
  if (!beam) return;
  beam->FinishSetup(settings);
  // One lane is enough, since FinishSetup scales the beam by its length: at -2, a box of 3 m
  // becomes 6 m to the left.
  coverLanes(*beam->Beam(), 1);  // stretched with the beam
}

}  // namespace Ostrel::Nembra::RunnerMode
