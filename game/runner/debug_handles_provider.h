/*
 * Finds the helper object through which a tool moves runners of a given class. A provider names
 * its class in GetPawnSubclass, RegisterProvider stores it under that class, and GetProvider looks
 * it up by the class of the pawn at run time. The registry is reached through a global pointer
 * that starts as null, so it must point to a map before either call.
 */
#pragma once
#include <map>
#include <memory>
#include <typeindex>

#include "engine/data/kinds.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {

// Lets an animation tool move one class of runners by hand.
class IRunnerPawnDebugHandlesProvider {
 public:
  virtual ~IRunnerPawnDebugHandlesProvider() = default;
  virtual std::type_index GetPawnSubclass() const = 0;  // the class of runners that it serves
  // From here on a provider overrides just what its runners support; callers must expect the
  // exception from the rest.
  virtual void SetPositionImmediate(IRunnerPawn&, Vec3 /*worldPosition*/) { throw Missing(); }
  virtual float GetPercentileAlongSegment(const IRunnerPawn&) const { throw Missing(); }
  virtual float GetYVelocity(const IRunnerPawn&) const { throw Missing(); }  // metres a second
  virtual void SetYVelocity(IRunnerPawn&, float) { throw Missing(); }

  using Registry = std::map<std::type_index, std::shared_ptr<IRunnerPawnDebugHandlesProvider>>;
  static void RegisterProvider(std::shared_ptr<IRunnerPawnDebugHandlesProvider> provider);
  static IRunnerPawnDebugHandlesProvider* GetProvider(const IRunnerPawn& pawn);  // null if there is none for its class

 private:
  static NotImplemented Missing() { return NotImplemented("This runner cannot be moved by hand"); }
};

// Set at compile time, so it is null, not indeterminate, for code that runs during static
// initialisation. It does not own the map.
inline constinit IRunnerPawnDebugHandlesProvider::Registry* debugHandlesProviders = nullptr;

inline void IRunnerPawnDebugHandlesProvider::RegisterProvider(
    std::shared_ptr<IRunnerPawnDebugHandlesProvider> provider) {
  // Read before the move below, which may empty the pointer.
  const std::type_index served = provider->GetPawnSubclass();
  // A second provider for the same class replaces the first, and pointers that GetProvider gave
  // out for the first do not keep it alive.
  debugHandlesProviders->insert_or_assign(served, std::move(provider));
}

inline IRunnerPawnDebugHandlesProvider* IRunnerPawnDebugHandlesProvider::GetProvider(const IRunnerPawn& pawn) {
  // Matches the exact class only: a provider for a base class is not found for a runner of a
  // derived one.
  const auto found = debugHandlesProviders->find(typeid(pawn));
  // The registry keeps ownership, so the caller must not delete the result.
  if (found != debugHandlesProviders->end()) return found->second.get();
  LogError(Format("[PawnDebugHandles] Missing expected provider for Type '{0}'.", NameOfClass(typeid(pawn))));
  LogError(
      " An engineer must create a provider (a script) for each implementation of IRunnerPawn in order to use the "
      "animation tool. To fix this error, register an IRunnerPawnDebugHandlesProvider.");
  return nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
