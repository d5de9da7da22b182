/*
 * Moves joints through the states of a controller. AnimatorMachine keeps the states and
 * parameters, while Body adds what is needed to show them: the pose, the bound clips and the
 * behaviours. Ready makes the Body on first use, so queries work before the first frame. Each
 * frame Advance moves the machine on and Show mixes the clips of its voices layer by layer;
 * RaiseEvents later hands what occurred to operations and behaviours. A new controller replaces
 * the machine within an existing Body, and the clips are bound again at the next Show.
 */
#include "engine/animation/animator.h"

#include <algorithm>

#include "engine/animation/animator_machine.h"
#include "engine/animation/joint_pose.h"
#include "engine/log/log.h"

namespace engine {

void Animator::Describe(TypeBuilder<Animator>& type) {
  type.Base<Animated>()
      .Field("Controller", &Animator::controller_)
      .Field("Speed", &Animator::Speed)
      .Field("FiresEvents", &Animator::FiresEvents)
      .Operation("Play", &Animator::PlayNamed)
      .Operation("SetTrigger", &Animator::SetNamedTrigger);
}

// Holds all that hangs on a controller. Layer and state numbers index Own, Overlay and the
// controller's structure alike, so these must agree.
struct Animator::Body {
  struct Clip {
    Ref<AnimationClip> What;
    std::vector<int> Joints;
  };
  using Clips = std::vector<std::vector<Clip>>;  // the clips of each state, by layer and state

  Body(SceneObject& owner, const AnimatorController& controller) : Pose(owner) { Use(controller); }

  void Use(const AnimatorController& controller) {
    Machine = std::make_unique<AnimatorMachine>(controller);
    // Empty lists make the next Show bind the clips of the new controller.
    Own.clear();
    Overlay.clear();
    Behaviours.clear();
    BehaviourStates.clear();
    const auto& layers = controller.Structure().Layers;
    for (int layer = 0; layer < static_cast<int>(layers.size()); ++layer) {
      for (int state = 0; state < static_cast<int>(layers[layer].States.size()); ++state) {
        for (const auto& behaviour : layers[layer].States[state].Behaviours) {
          // Null entries are left out of both lists, so that Behaviours[i] still belongs to
          // BehaviourStates[i].
          if (!behaviour) continue;
          Value<std::unique_ptr<StateBehaviour>>::Copy(Behaviours.emplace_back(), behaviour, Copier());
          BehaviourStates.emplace_back(layer, state);
        }
      }
    }
  }

  Clips Bind(const AnimatorController& controller) {
    Clips clips;
    for (const auto& layer : controller.Structure().Layers) {
      auto& states = clips.emplace_back();
      for (const auto& state : layer.States) {
        AnimationClip* clip = controller.ClipOf(state);
        // A state without a clip gets an entry, too; otherwise later states would be found under
        // the wrong number.
        states.push_back({clip, clip ? Pose.Bind(*clip) : std::vector<int>()});
      }
    }
    return clips;
  }

  void Mix(const Clips& clips, int layer, const AnimatorMachine::Voice& voice, float weight) {
    const Clip& clip = clips[layer][voice.State];
    if (clip.What) Pose.Mix(*clip.What, clip.Joints, clip.What->ShareAt(voice.Time), weight);
  }

  // Joints are searched when the first pose is shown: other components may create them in OnCreate.
  void Show(const AnimatorController* overlay) {
    if (Own.empty()) Own = Bind(Machine->Controller());
    if (overlay && Overlay.empty()) Overlay = Bind(*overlay);
    Pose.Reset();
    const auto& layers = Machine->Layers();
    for (int i = 0; i < static_cast<int>(layers.size()); ++i) {
      if (layers[i].Weight <= 0) continue;
      float left = 1;  // weight that is left for the earlier states, which the later ones cover
      // Newest first: with shares 1 and 0.25 the newer voice gets 0.25 and the older one 0.75 of
      // the layer. An overlay weight of 0.4 splits the 0.25 into 0.15 for the own clip and 0.1 for
      // the overlay's.
      for (auto voice = layers[i].Voices.rbegin(); voice != layers[i].Voices.rend(); ++voice) {
        const float weight = left * voice->Share;
        left -= weight;
        Mix(Own, i, *voice, weight * (overlay ? 1 - OverlayWeight : 1));
        if (overlay) Mix(Overlay, i, *voice, weight * OverlayWeight);
      }
      Pose.EndLayer(layers[i].Weight);
    }
    Pose.Show();
  }

  JointPose Pose;
  std::unique_ptr<AnimatorMachine> Machine;
  Clips Own, Overlay;
  float OverlayWeight = 0;
  std::vector<std::unique_ptr<StateBehaviour>> Behaviours;
  std::vector<std::pair<int, int>> BehaviourStates;  // the layer and state that each behaviour belongs to
};

Animator::Animator() = default;
Animator::~Animator() = default;

Animator::Body* Animator::Ready() const {
  if (!body_ && controller_) body_ = std::make_unique<Body>(Owner(), *controller_);
  return body_.get();
}

void Animator::SetController(Ref<AnimatorController> controller) {
  // Setting the same controller again leaves its current states and the overlay as they are.
  if (controller == controller_ && body_) return;
  controller_ = controller;
  overlay_ = nullptr;
  if (body_ && controller_) {
    body_->Use(*controller_);  // the joints keep their rest pose
  } else {
    // Reached without a controller, or before there is a body, which Ready then makes on demand.
    body_.reset();
  }
}

void Animator::SetOverlay(Ref<AnimatorController> overlay, float weight) {
  Body* body = Ready();
  if (!body) return;
  // Compared by address: sharing one Structure guarantees equal layer and state numbers, on which
  // Show relies when it mixes both sets of clips by the same voice.
  if (overlay && &overlay->Structure() != &controller_->Structure()) overlay = nullptr;
  // A mere change of weight keeps the bindings, so blending an overlay in does not search the
  // joints each time.
  if (overlay != overlay_) body->Overlay.clear();
  overlay_ = overlay;
  body->OverlayWeight = std::clamp(weight, 0.f, 1.f);
}

// ---- the frame ----

void Animator::OnEnable() {
  Animated::OnEnable();
  if (startsAnew_ && body_) body_->Machine->Restart();
  startsAnew_ = false;
  Advance(0);  // shows the first pose at once: otherwise the template's own would be visible for a frame
}
void Animator::OnDisable() {
  Animated::OnDisable();
  // Switching off the component alone keeps its states for the next OnEnable; an object that is
  // inactive in the scene makes it start anew.
  startsAnew_ = !Owner().ActiveInScene();
}

void Animator::OnRenew(const Component& original) {
  const auto& first = static_cast<const Animator&>(original);
  Speed = first.Speed;
  FiresEvents = first.FiresEvents;
  SetController(first.controller_);
  // SetController returns early for an unchanged controller, so the overlay is ended here and the
  // restart is left to OnEnable.
  overlay_ = nullptr;
  startsAnew_ = true;
}

void Animator::Advance(float seconds) {
  Body* body = Ready();
  if (!body) return;
  body->Machine->Advance(seconds * Speed);
  body->Show(overlay_.Get());
}

void Animator::RaiseEvents() {
  if (!body_) return;
  using Kind = AnimatorMachine::Occurrence::Kind;
  const Ref<Animator> self = this;
  const Body* const body = body_.get();
  for (const auto& what : body->Machine->TakeOccurrences()) {
    // A call may destroy this animator or drop its body; the remaining occurrences are then given
    // up.
    if (!self || body_.get() != body) return;
    // Checked for each occurrence, so a handler that clears the flag silences the rest. It holds
    // back the behaviours, too, not just clip events.
    if (!FiresEvents) continue;
    if (what.What == Kind::ClipEvent) {
      CallOperations(Owner(), *what.Call);
      continue;
    }
    for (std::size_t i = 0; self && i < body_->Behaviours.size(); ++i) {
      if (body_->BehaviourStates[i] != std::pair(what.Layer, what.State)) continue;
      StateBehaviour& behaviour = *body_->Behaviours[i];
      try {
        if (what.What == Kind::Enter) behaviour.OnStateEnter(*this, what.Info, what.Layer);
        if (what.What == Kind::Update) behaviour.OnStateUpdate(*this, what.Info, what.Layer);
        if (what.What == Kind::Exit) behaviour.OnStateExit(*this, what.Info, what.Layer);
      } catch (...) {
        // Logged here, so that one failing behaviour does not keep the next ones from being
        // called.
        LogException(std::current_exception(), Name() + " (Animator)", this);
      }
    }
  }
}

// ---- states ----

int Animator::LayerIndex(std::string_view name) const {
  if (!Ready()) return -1;
  const auto& layers = controller_->Structure().Layers;
  for (std::size_t i = 0; i < layers.size(); ++i) {
    if (layers[i].Name == name) return static_cast<int>(i);
  }
  return -1;
}
void Animator::SetLayerWeight(int layer, float weight) {
  if (Body* body = Ready()) body->Machine->SetWeight(layer, weight);
}

AnimatorStateInfo Animator::CurrentState(int layer) const {
  const Body* body = Ready();
  return body ? body->Machine->Current(layer) : AnimatorStateInfo();
}
AnimatorStateInfo Animator::NextState(int layer) const {
  const Body* body = Ready();
  return body ? body->Machine->Next(layer) : AnimatorStateInfo();
}
AnimatorTransitionInfo Animator::CurrentTransition(int layer) const {
  const Body* body = Ready();
  return body ? body->Machine->Transition(layer) : AnimatorTransitionInfo();
}
// Without a controller the info is a default one, whose ToHash is 0, so the answer is false.
bool Animator::InTransition(int layer) const { return CurrentTransition(layer).ToHash != 0; }
bool Animator::HasState(int state, int layer) const {
  const Body* body = Ready();
  return body && body->Machine->FindState(layer, state) >= 0;
}

void Animator::Play(int state, int layer, float normalizedTime) {
  Body* body = Ready();
  // Stays -1 without a body, so the check below covers a missing controller as well as an unknown
  // state.
  const int found = body ? body->Machine->FindState(layer, state) : -1;
  if (found >= 0) body->Machine->Play(layer, found, normalizedTime);
}
void Animator::CrossFade(int state, float seconds, int layer, float normalizedTime) {
  Body* body = Ready();
  const int found = body ? body->Machine->FindState(layer, state) : -1;
  if (found >= 0) body->Machine->CrossFade(layer, found, seconds, normalizedTime);
}

// ---- parameters ----

double Animator::Get(int parameter) const {
  const Body* body = Ready();
  // A unique_ptr does not pass on constness, so as_const is needed to read through the const
  // Value.
  const double* value = body ? std::as_const(*body->Machine).Value(parameter) : nullptr;
  return value ? *value : 0;
}
// Every kind of parameter goes through a double: a bool as 0 or 1, a trigger as 1. An unknown one
// is ignored here and read as 0 by Get.
void Animator::Set(int parameter, double to) {
  Body* body = Ready();
  if (double* value = body ? body->Machine->Value(parameter) : nullptr) *value = to;
}
bool Animator::GetBool(int parameter) const { return Get(parameter) != 0; }
// The fraction is cut off: 2.9 gives 2 and -2.9 gives -2.
int Animator::GetInteger(int parameter) const { return static_cast<int>(Get(parameter)); }
float Animator::GetFloat(int parameter) const { return static_cast<float>(Get(parameter)); }
void Animator::SetBool(int parameter, bool value) { Set(parameter, value); }
void Animator::SetInteger(int parameter, int value) { Set(parameter, value); }
void Animator::SetFloat(int parameter, float value) { Set(parameter, value); }
void Animator::SetTrigger(int parameter) { Set(parameter, 1); }
void Animator::ResetTrigger(int parameter) { Set(parameter, 0); }

const std::vector<std::unique_ptr<StateBehaviour>>& Animator::Behaviours() const {
  // One shared empty list, so that there is something to refer to without a controller.
  static const std::vector<std::unique_ptr<StateBehaviour>> none;
  const Body* body = Ready();
  return body ? body->Behaviours : none;
}
SceneObject* Animator::Joint(std::string_view name) const { return FindJoint(Owner(), name); }

}  // namespace engine
