/*
 * Decides which ethereal surfaces are visible, and for how long. Showing a kind adds a reason with
 * its own countdown and puts the kind into shown_, which also settles the state of surfaces that
 * register later. OnUpdate counts the reasons down, passes the longest-lasting one to the shaders
 * and drops those that have expired. Kinds are not tied to their reasons: all of them stay shown
 * until no reason is left.
 */
#include "game/track/obstacles/ethereal/ethereal_manager.h"

#include <algorithm>
#include <limits>

#include "engine/errors/errors.h"
#include "engine/rendering/renderer.h"
#include "game/track/runner/runner_pawn_status.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<EtherealPartsType> NamesOf(EtherealPartsType) {
  using enum EtherealPartsType;
  static constexpr std::pair<std::string_view, EtherealPartsType> names[] = {
      {"All", All}, {"OnlyBridges", OnlyBridges}, {"OnlyRamps", OnlyRamps}};
  return names;
}

// Subtracting a finite amount from infinity leaves infinity, so an endless reason can be ticked
// like the others.
constexpr float Endlessly = std::numeric_limits<float>::infinity();

// ---- reasons ----

EtherealManager::ExpirationInfo::ExpirationInfo(ExpirationMode mode, float duration, float warningThreshold)
    : mode_(mode),
      remaining_(mode == ExpirationMode::Endless ? Endlessly : duration),
      warningThreshold_(warningThreshold) {
  using enum ExpirationMode;
  // A mode without a rule for counting down is refused here, so that Tick does not count it as
  // time.
  if (mode == Time || mode == Distance || mode == Endless) return;
  throw NotImplemented("No corresponding case exists for " + std::string(NameOfEnum(mode)) +
                       " duration. Make sure a case is provided for each ExpirationMode entry");
}

void EtherealManager::ExpirationInfo::Tick(const CountdownStats& stats) {
  // Distance reasons shrink by the way covered, the others by the time passed: 100 left and a
  // Distance of 0.5 give 99.5.
  remaining_ -= mode_ == ExpirationMode::Distance ? stats.Distance : stats.DeltaTime;
}

float EtherealManager::ExpirationInfo::PercentWarningStateRemaining() const {
  // Below 1 the warning phase has begun: 3 left at a threshold of 2 gives 1.5, 1 left gives 0.5. A
  // threshold of zero or less means no warning, and the check also avoids dividing by zero.
  return warningThreshold_ > 0 ? remaining_ / warningThreshold_ : Endlessly;
}

// ---- surfaces ----

bool EtherealManager::Is(const IEtherealSurface& surface, EtherealPartsType kind) {
  // For a bridge IsRamp() is false, so it matches OnlyBridges, where the right side is false too,
  // but not OnlyRamps.
  return kind == EtherealPartsType::All || surface.IsRamp() == (kind == EtherealPartsType::OnlyRamps);
}

bool EtherealManager::IsShown(const IEtherealSurface& surface) const {
  return std::ranges::any_of(shown_, [&](EtherealPartsType kind) { return Is(surface, kind); });
}

void EtherealManager::RegisterEtherealSurface(IEtherealSurface& surface) {
  UnregisterEtherealSurface(surface);  // a surface counts once
  surfaces_.push_back(&surface);
  // A surface that appears while its kind is shown must become visible at once, because Show skips
  // kinds that are already in shown_.
  IsShown(surface) ? surface.Show() : surface.Hide();
}

void EtherealManager::ShowEtherealSurfaces(ExpirationMode mode, float duration, float warningThreshold) {
  Show(EtherealPartsType::All, std::make_shared<ExpirationInfo>(mode, duration, warningThreshold));
}
void EtherealManager::ShowEtherealSurfacesOnlyBridges(ExpirationMode mode, float duration, float warningThreshold) {
  Show(EtherealPartsType::OnlyBridges, std::make_shared<ExpirationInfo>(mode, duration, warningThreshold));
}
void EtherealManager::ShowEtherealSurfacesOnlyRamps(ExpirationMode mode, float duration, float warningThreshold) {
  Show(EtherealPartsType::OnlyRamps, std::make_shared<ExpirationInfo>(mode, duration, warningThreshold));
}

void EtherealManager::Show(EtherealPartsType kind, const Reason& reason) {
  RemoveEndlessExpiration(reason);  // a reason counts once
  reasons_.push_back(reason);
  // If the kind was shown already, its surfaces are visible, and the new reason only prolongs
  // that.
  if (!shown_.insert(kind).second) return;
  for (IEtherealSurface* surface : surfaces_) {
    if (Is(*surface, kind)) surface->Show();
  }
}

// Surfaces near the runner stay, so that none vanishes below or right before his feet.
void EtherealManager::Hide(EtherealPartsType kind) {
  // The kind is erased before the loop so that IsShown below asks only about the kinds that
  // remain. OnUpdate calls this in every update without reasons, and then it ends here.
  if (shown_.erase(kind) == 0) return;
  const float kept = kind == EtherealPartsType::All ? 32 : 48;  // metres
  for (IEtherealSurface* surface : surfaces_) {
    if (!Is(*surface, kind) || IsShown(*surface)) continue;
    if (!IsUnderThreshold(runner_->Center(), kept * kept, surface->Position())) surface->Hide();
  }
}

// Height is ignored: an offset of (3, 50, 4) counts as 25, which is under 32 * 32 = 1024. Squared
// values save the square root.
bool EtherealManager::IsUnderThreshold(Vec3 runnerPosition, float squaredThreshold, Vec3 etherealPosition) {
  const Vec3 away = etherealPosition - runnerPosition;
  return away.x * away.x + away.z * away.z < squaredThreshold;
}

void EtherealManager::OnUpdate() {
  // Ticking comes first, so that the shaders and the removal below both work with this update's
  // remaining values.
  for (const Reason& reason : reasons_) reason->Tick(runner_->CountdownStats());
  if (!reasons_.empty()) SetShaderValues();
  std::erase_if(reasons_, [](const Reason& reason) { return reason->HasExpired(); });
  if (!reasons_.empty()) return;
  // Surfaces that stay near the runner stop blinking.
  if (!shown_.empty()) renderer->Globals.SetFloat("TimeLeft_", 0);
  using enum EtherealPartsType;
  // All comes last: while it is in shown_, the first two calls hide nothing, and the shorter
  // distance of All then applies to every surface.
  for (const EtherealPartsType kind : {OnlyBridges, OnlyRamps, All}) Hide(kind);
}

// Surfaces blink as the reason with the largest share of time left says, because they stay until the last reason ends.
void EtherealManager::SetShaderValues() const {
  // Needs at least one reason, which OnUpdate checks before the call. Shares make seconds and
  // metres comparable: 40 m at a threshold of 10 (4) wins over 3 s at a threshold of 2 (1.5).
  const ExpirationInfo& last = **std::ranges::max_element(
      reasons_, {}, [](const Reason& reason) { return reason->PercentWarningStateRemaining(); });
  ShaderValues& globals = renderer->Globals;
  globals.SetFloat("TimeLeft_", last.RemainingDuration());
  globals.SetFloat("FlashThreshold_", last.WarningThreshold());
  globals.SetVector("PlayerPosition_", Vec4(runner_->Center(), 0));
}

}  // namespace Ostrel::Nembra::RunnerMode
