#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/animator_controller.h"

namespace engine {

// Runs the states of one controller. It knows no joints, only which clips show and with which weight.
class AnimatorMachine {
 public:
  // A state that shows. Each covers those before it by its share.
  struct Voice {
    int State = 0;
    float Time = 0;  // passes of its clip
    float Share = 1;  // 0 to 1
    float FadeSeconds = 0;
  };
  struct Layer {
    float Weight = 1;
    bool InTransition = false;  // the last voice is the target, the one before it the source
    std::vector<Voice> Voices;  // the latest last
  };

  // An event for state behaviours and for listeners of clip events.
  struct Occurrence {
    enum class Kind : std::uint8_t { Enter, Update, Exit, ClipEvent };
    Kind What;
    int Layer, State;
    AnimatorStateInfo Info;
    const std::string* Call = nullptr;  // name of the clip event; null for other kinds
  };

  explicit AnimatorMachine(const AnimatorController& controller);

  void Advance(float seconds);
  void Restart();  // back to the first states and initial values
  std::vector<Occurrence> TakeOccurrences();

  const AnimatorController& Controller() const { return *controller_; }
  const std::vector<Layer>& Layers() const { return layers_; }
  void SetWeight(int layer, float weight);

  int FindState(int layer, int hash) const;  // finds a state by the hash of its full path or last part; -1: none
  void Play(int layer, int state, float normalizedTime);
  void CrossFade(int layer, int state, float seconds, float normalizedTime);

  AnimatorStateInfo Current(int layer) const;
  AnimatorStateInfo Next(int layer) const;
  AnimatorTransitionInfo Transition(int layer) const;

  // The value of the parameter with this hash; null when there is none. A double, since integers may be hashes, which a
  // float cannot hold.
  const double* Value(int parameter) const;
  double* Value(int parameter) { return const_cast<double*>(std::as_const(*this).Value(parameter)); }

 private:
  using State = AnimatorController::State;
  const State& StateOf(int layer, int state) const { return structure_->Layers[layer].States[state]; }
  float SpeedOf(const State& state) const;
  float LengthOf(const State& state) const;
  AnimatorStateInfo Info(int layer, const Voice& voice) const;
  void AddOccurrence(Occurrence::Kind what, int layer, const Voice& voice, const std::string* call = nullptr);
  void Advance(int layer, float seconds);
  void AddPassedEvents(int layer, const Voice& voice, float before);
  bool Holds(const AnimatorController::Transition& transition, const State& target, const Voice& voice, float before,
             bool looping) const;
  bool TakeTransition(int layer, const Voice& voice, float before, bool requestsOnly);
  void Enter(int layer, int state, float fadeSeconds, float normalizedTime, bool asTransition);

  Ref<const AnimatorController> controller_;
  const AnimatorController* structure_;
  std::vector<double> values_;
  std::vector<Layer> layers_;
  std::vector<Occurrence> occurrences_;
  int requestParameter_ = -1;  // its index; -1: there is none
};

}  // namespace engine
