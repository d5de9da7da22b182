#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/animator_controller.h"

namespace engine {

// Goes through the states of one controller. It knows no joints: it tells which clips show by how much.
class AnimatorMachine {
 public:
  // A state that shows. The latest covers those before it by the share that it has come in.
  struct Voice {
    int State = 0;
    float Time = 0;  // passes of its clip
    float Share = 1;  // 0 to 1
    float FadeSeconds = 0;
  };
  struct Layer {
    float Weight = 1;
    bool InTransition = false;  // the last voice is where it goes, the one before where it comes from
    std::vector<Voice> Voices;  // the latest last
  };

  // What happened on the way, for those who listen.
  struct Occurrence {
    enum class Kind : std::uint8_t { Enter, Update, Exit, ClipEvent };
    Kind What;
    int Layer, State;
    AnimatorStateInfo Info;
    const std::string* Call = nullptr;  // of a clip event
  };

  explicit AnimatorMachine(const AnimatorController& controller);

  void Advance(float seconds);
  void Restart();  // first states, first values
  std::vector<Occurrence> TakeOccurrences();

  const AnimatorController& Controller() const { return *controller_; }
  const std::vector<Layer>& Layers() const { return layers_; }
  void SetWeight(int layer, float weight);

  int FindState(int layer, int hash) const;  // by full path or last part; -1: none
  void Play(int layer, int state, float normalizedTime);
  void CrossFade(int layer, int state, float seconds, float normalizedTime);

  AnimatorStateInfo Current(int layer) const;
  AnimatorStateInfo Next(int layer) const;
  AnimatorTransitionInfo Transition(int layer) const;

  // By hash; null: unknown. Integers may be hashes, which a float cannot hold.
  const double* Value(int parameter) const;
  double* Value(int parameter) { return const_cast<double*>(std::as_const(*this).Value(parameter)); }

 private:
  using State = AnimatorController::State;
  const State& StateOf(int layer, int state) const { return structure_->Layers[layer].States[state]; }
  float SpeedOf(const State& state) const;
  float LengthOf(const State& state) const;
  AnimatorStateInfo Info(int layer, const Voice& voice) const;
  void Tell(Occurrence::Kind what, int layer, const Voice& voice, const std::string* call = nullptr);
  void Advance(int layer, float seconds);
  void TellPassedEvents(int layer, const Voice& voice, float before);
  bool Holds(const AnimatorController::Transition& transition, const State& target, const Voice& voice, float before,
             bool looping) const;
  bool TakeTransition(int layer, const Voice& voice, float before, bool requestsOnly);
  void Enter(int layer, int state, float fadeSeconds, float normalizedTime, bool asTransition);

  Ref<const AnimatorController> controller_;
  const AnimatorController* structure_;
  std::vector<double> values_;
  std::vector<Layer> layers_;
  std::vector<Occurrence> occurrences_;
  int request_ = -1;  // place of the request parameter
};

}  // namespace engine
