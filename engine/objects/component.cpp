/*
 * Holds the parts of Component that need its scene object, the world or the log, chiefly starting
 * and ending routines tied to the component through runs_.
 */
#include "engine/objects/component.h"

#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"

namespace engine {

std::size_t NextCastTarget() {
  static std::size_t next = 0;
  return next++;
}

const std::string& Component::Name() const { return owner_->Name(); }

void Component::SetEnabled(bool on) {
  enabled_ = on;
  world->Sync(*this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
  RoutineHandle handle;
  StartRoutine(handle, std::move(routine));
  return handle;
}

void Component::StartRoutine(RoutineHandle& handle, Routine routine) {
  // The old routine ends even when the new one is then refused because the object is inactive.
  handle.Stop();
  if (owner_->ActiveInScene() && !Destroyed()) {
    Run::Start(std::move(routine), *this, runs_, handle);
  } else {
    LogError(Name() + ": no routine starts on an inactive object", this);
  }
}

void Component::TakeFieldsOf(const Component& original) {
  CopyFields(*type_, type_->Self(*this), type_->Self(const_cast<Component&>(original)), Copier());
}

void Component::StopAllRoutines() { EndAll(runs_); }

}  // namespace engine
