#pragma once
#include <cstdint>
#include <vector>

#include "engine/objects/object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

class Cinematic;
class CinematicBindingTarget;

enum class CinematicStatus : std::uint8_t { Stopped, Paused, Playing };

struct CinematicContext {
  GameCore::CinematicStatus CinematicStatus = GameCore::CinematicStatus::Stopped;
  Ref<Cinematic> CinematicSender;
};

// Something that a cinematic may control while it plays: a camera, a pawn, a prop.
class ICinematicParticipant {
 public:
  virtual ~ICinematicParticipant() = default;
  virtual std::vector<CinematicBindingTarget*> BindingTargets() const = 0;  // what a cinematic may control
  virtual std::vector<ICinematicParticipant*> AdditionalParticipants() const = 0;  // take part whenever this one does
  virtual void CinematicStateChanged(const CinematicContext& context) = 0;
  virtual void StartCinematicBindingControl(CinematicBindingTarget& targetBound) = 0;
  virtual void StopCinematicBindingControl(CinematicBindingTarget& targetBound) = 0;
};

}  // namespace Ostrel::Nembra::GameCore
