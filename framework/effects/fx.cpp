/*
 * Runs an effect through its stages with a state machine: waiting, playing, stopping and back to
 * waiting, where finished_ is raised. Play, Stop and StopImmediately go to the current state,
 * which ignores what does not suit it. While playing, OnUpdate moves on when the active stage's
 * end condition is met; a gentle stop adds a temporary last stage that waits for live particles.
 * The state objects are shared by all effects, so whatever belongs to one effect lives in FX.
 * Callbacks can stop or replay the effect in the middle of a step, hence the checks with
 * StillPlays.
 */
#include "framework/effects/fx.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/objects/world.h"
#include "engine/text/format.h"
#include "framework/effects/fx_pool_collection.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"

namespace Ostrel::Nembra::GameCore {

#ifdef FX_VERBOSE
static constexpr bool LogsStates = true;
#else
static constexpr bool LogsStates = false;  // compile with FX_VERBOSE to log each change of an effect's state
#endif

// ---- states, shared by all effects ----

class FX::FXState : public State<FX> {
 public:
  using State<FX>::State;
  virtual void Play(FX&) {}
  virtual void Stop(FX&) {}
  virtual void StopImmediately(FX&) {}
};

class FX::FXWaitingState final : public FXState {
 public:
  FXWaitingState() : FXState("FXWaitingState") {}
  void Enter(FX& fx) override;
  void Play(FX& fx) override;
};

class FX::FXPlayingState final : public FXState {
 public:
  FXPlayingState() : FXState("FXPlayingState") {}
  void Enter(FX& fx) override;
  void Update(FX& fx, float deltaTime) override;
  void Stop(FX& fx) override;
  void StopImmediately(FX& fx) override;
};

// Not an FXState, so Current gives null while stopping, and Play and Stop are ignored.
class FX::FXStoppingState final : public State<FX> {
 public:
  FXStoppingState() : State<FX>("FXStoppingState") {}
  void Enter(FX& fx) override;
  void Update(FX& fx, float deltaTime) override;
  void Exit(FX& fx) override;
};

struct FX::States {
  FXWaitingState Waiting;
  FXPlayingState Playing;
  FXStoppingState Stopping;
};
FX::States& FX::AllStates() {
  static States states;
  return states;
}

void FX::FXWaitingState::Enter(FX& fx) {
  // Both flags are settled before the event, since a listener may play the effect again at once.
  const bool isSilent = std::exchange(fx.skipFinished_, false);
  fx.shouldStopImmediately_ = false;
  if (!isSilent) fx.finished_();  // the pool may deactivate the effect and lend it out again inside this call
}
void FX::FXWaitingState::Play(FX& fx) { fx.stateMachine_->ChangeState(&AllStates().Playing); }

void FX::FXPlayingState::Enter(FX& fx) {
  // The new number tells this play from a former one, even if the effect is stopped and played
  // again inside a callback.
  const int play = ++fx.play_;
  if (fx.fxSubStates_.empty()) {
    LogWarning("Tried to play an FX " + fx.Name() + " that has no states. Add at least one state", &fx);
    // Goes the usual way through stopping, so that finished_ is still raised.
    return fx.StopImmediately();
  }
  fx.extensionCollection_.PlayExtensions();
  if (fx.StillPlays(play)) fx.PlaySubStateAtIndex(0);
}

void FX::FXPlayingState::Update(FX& fx, float deltaTime) {
  const int play = fx.play_, stage = fx.activeSubStateIndex_;
  if (!fx.ActiveSubState().CheckIfEndConditionIsMet(deltaTime)) return;
  if (!fx.StillPlays(play) || stage != fx.activeSubStateIndex_) return;  // the condition itself has changed the stage
  fx.ActiveSubState().Stop();
  if (!fx.StillPlays(play)) return;
  // Of three stages, index 1 leads to 2, and index 2 to 3, which is past the end: the effect stops
  // or starts over at 0.
  int next = fx.activeSubStateIndex_ + 1;
  if (next >= static_cast<int>(fx.fxSubStates_.size())) {
    // Skips EndPlay, as the stage is stopped already.
    if (!fx.RestartOnFinished_) return fx.stateMachine_->ChangeState(&AllStates().Stopping);
    next = 0;
  }
  fx.PlaySubStateAtIndex(next);
}

void FX::FXPlayingState::Stop(FX& fx) { fx.EndPlay(false); }
void FX::FXPlayingState::StopImmediately(FX& fx) { fx.EndPlay(true); }

void FX::EndPlay(bool immediately) {
  // Set before the return, so a StopImmediately made while the stage is being stopped still turns
  // a gentle end into an immediate one.
  shouldStopImmediately_ |= immediately;
  if (ending_) return;
  {
    // The block clears ending_ before the change of state, which may reach the pool and a new
    // play.
    const Busy ending(ending_);
    if (!fxSubStates_.empty()) ActiveSubState().Stop();
  }
  stateMachine_->ChangeState(&AllStates().Stopping);
}

// Live particles may finish: a stage of its own waits for them.
void FX::FXStoppingState::Enter(FX& fx) {
  std::vector<ParticleSystem*>& dying = fx.particleSystems_;
  dying.clear();
  fx.Owner().FindAllInChildren(dying);
  // The test also acts: it clears particles that must vanish, and leaves in the list just those
  // that may finish.
  std::erase_if(dying, [&](ParticleSystem* system) {
    if (!system->IsPlaying()) return true;
    if (!fx.ClearParticlesOnStop_ && !fx.shouldStopImmediately_) return false;
    system->Stop(ParticleStop::Clear);
    return true;
  });
  fx.extensionCollection_.StopExtensions();
  if (fx.shouldStopImmediately_) return fx.stateMachine_->ChangeState(&AllStates().Waiting);

  if (!fx.stoppingStage_) {
    fx.stoppingStage_ = &world->Create("Stopping", &fx.Owner()).Add<FXSubState>();
    fx.stoppingStage_->SetEndCondition(FXStateEndCondition::ParticleCountZero);
  }
  FXSubState& last = *fx.stoppingStage_;
  // The stage is reused, so the systems of the former stop must go first.
  last.ForgetParticleSystems();
  for (ParticleSystem* system : dying) last.AddParticleSystemToStopOnPlay(*system);
  for (const auto& system : fx.PlayOnStop_) {
    if (system) last.AddParticleSystemToPlay(*system);
  }
  last.Play();
  // Until Exit removes it, the effect has one stage more: three stages become four, and the active
  // index is 3.
  fx.fxSubStates_.emplace_back(&last);
  fx.activeSubStateIndex_ = static_cast<int>(fx.fxSubStates_.size()) - 1;
}
void FX::FXStoppingState::Update(FX& fx, float deltaTime) {
  if (fx.ActiveSubState().CheckIfEndConditionIsMet(deltaTime)) fx.stateMachine_->ChangeState(&AllStates().Waiting);
}
void FX::FXStoppingState::Exit(FX& fx) {
  // An immediate stop has added no stage, so the last one is the effect's own and must stay.
  if (fx.shouldStopImmediately_) return;
  fx.fxSubStates_.pop_back();
  fx.activeSubStateIndex_ = 0;
}

// ---- the effect ----

void FX::Describe(TypeBuilder<FX>& type) {
  type.Field("PlayOnStart", &FX::PlayOnStart_)
      .Field("ClearParticlesOnStop", &FX::ClearParticlesOnStop_)
      .Field("PlayOnStop", &FX::PlayOnStop_)
      .Field("RestartOnFinished", &FX::RestartOnFinished_)
      .Operation("Play", &FX::Play)
      .Operation("Stop", &FX::Stop)
      .Operation("StopImmediately", &FX::StopImmediately);
}

FX& FX::Spawn(const FX& fxTemplate) { return *Services().FXPoolCollection().Get(fxTemplate); }
FX& FX::SpawnAndPlay(const FX& fxTemplate) {
  FX& fx = Spawn(fxTemplate);
  fx.Play();
  return fx;
}
FX& FX::SpawnAndPlayAt(const FX& fxTemplate, Vec3 worldPosition) {
  FX& fx = Spawn(fxTemplate);
  // Moved before Play, because extensions such as ImpulseSource read the position when they start.
  fx.Owner().SetPosition(worldPosition);
  fx.Play();
  return fx;
}

void FX::OnCreate() {
  // The first entry into waiting is no finish.
  skipFinished_ = true;
  fxSubStates_.clear();
  for (FXSubState* stage : Owner().FindAllInChildren<FXSubState>()) fxSubStates_.emplace_back(stage);
  // Stages play in the order of their scene objects under the parent. Equal indices under
  // different parents keep the order in which they were found.
  std::stable_sort(fxSubStates_.begin(), fxSubStates_.end(),
                   [](const auto& a, const auto& b) { return a->Owner().SiblingIndex() < b->Owner().SiblingIndex(); });
  extensionCollection_.GatherFXExtensions(Owner());
  stateMachine_ = std::make_unique<StateMachine<FX>>(this, &AllStates().Waiting);
  if constexpr (LogsStates) {
    stateMachine_->OnStateChange.Add([this](const IState<FX>* state) {
      if (state != stateMachine_->CurrentState()) return;  // a later change was complete first, and is logged already
      Log(Format("[FX] {0}: {1}", Name(), state->DisplayName()), this);
    });
  }
}
void FX::OnStart() {
  if (PlayOnStart_) Play();
}
void FX::OnRenew(const Component& original) {
  // A user of the pooled copy may have changed this setting, so it is taken from the original
  // again.
  ClearParticlesOnStop_ = static_cast<const FX&>(original).ClearParticlesOnStop_;
  StartAgain();
  if (!stateMachine_) return;
  skipFinished_ = !ReadyToPlay();  // listeners of its former use must not be called
  stateMachine_->ChangeState(&AllStates().Waiting);
}
void FX::OnUpdate() { stateMachine_->Update(Time::Delta()); }

bool FX::ReadyToPlay() const { return stateMachine_ && stateMachine_->CurrentState() == &AllStates().Waiting; }
bool FX::IsPlaying() const { return stateMachine_ && stateMachine_->CurrentState() == &AllStates().Playing; }
bool FX::IsStopping() const { return stateMachine_ && stateMachine_->CurrentState() == &AllStates().Stopping; }

// Also null before OnCreate has built the state machine, so an early Play does nothing.
FX::FXState* FX::Current() const {
  if (ReadyToPlay()) return &AllStates().Waiting;
  return IsPlaying() ? &AllStates().Playing : nullptr;
}
void FX::Play() {
  if (FXState* state = Current()) state->Play(*this);
}
void FX::Stop() {
  if (FXState* state = Current()) state->Stop(*this);
}
void FX::StopImmediately() {
  if (FXState* state = Current()) state->StopImmediately(*this);
}

// ---- stages ----

FXSubState& FX::ActiveSubState() const {
  if (activeSubStateIndex_ < 0 || activeSubStateIndex_ >= static_cast<int>(fxSubStates_.size())) {
    throw OutOfRange(Name() + " has no active stage", "index");
  }
  return *fxSubStates_[activeSubStateIndex_];
}
// Only moves the index: nothing is stopped or played. An unknown stage gives -1, and
// ActiveSubState then throws until another stage is chosen.
void FX::SetActiveSubState(const FXSubState& subState) {
  const auto found =
      std::find_if(fxSubStates_.begin(), fxSubStates_.end(), [&](const auto& s) { return s.Get() == &subState; });
  activeSubStateIndex_ = found == fxSubStates_.end() ? -1 : static_cast<int>(found - fxSubStates_.begin());
}
// Does not stop the former stage; that is up to the caller. The index is set first, because Play
// may call back and ask for the active stage.
void FX::PlaySubStateAtIndex(int index) {
  activeSubStateIndex_ = index;
  ActiveSubState().Play();
}
void FX::GoToFirstState() {
  ActiveSubState().Stop();
  PlaySubStateAtIndex(0);
}
void FX::GoToLastState(float duration) {
  ActiveSubState().Stop();
  const int last = static_cast<int>(fxSubStates_.size()) - 1;
  if (duration != 0) fxSubStates_[last]->SetCustomDuration(duration);
  PlaySubStateAtIndex(last);
}

static auto FindStage(const std::vector<Ref<FXSubState>>& stages, std::string_view name) {
  // Empty references are skipped, and of equal names the first wins.
  return std::find_if(stages.begin(), stages.end(), [=](const auto& stage) { return stage && stage->Name() == name; });
}
// Adds to the conditions that the stage already has, and throws if no stage has the name.
void FX::SetConditionToAdvance(std::string_view subStateName, std::function<bool()> condition) {
  const auto stage = FindStage(fxSubStates_, subStateName);
  if (stage == fxSubStates_.end()) {
    throw InvalidArgument("No " + Name() + " fx state exists with name " + std::string(subStateName));
  }
  (*stage)->AdvanceNextSubState.Add(std::move(condition));
}
bool FX::HasSubstate(std::string_view stateName) const {
  return FindStage(fxSubStates_, stateName) != fxSubStates_.end();
}

}  // namespace Ostrel::Nembra::GameCore
