/*
 * Keeps a column of icons in step with the runner's active powers. In each frame with a runner the
 * tray fetches the powers, switches the widgets of timed abilities, adds an icon for an unexpired
 * power that has none, and destroys icons whose power is gone or has expired. What remains decides
 * the column's scale and whether it fades. An icon shares ownership of its power and updates
 * itself from it: Rests helps to choose the tint, Left the height of the glow.
 */
#include "game/run/hud/runner_hud_powers_tray.h"

#include <algorithm>
#include <cmath>

#include "engine/data/assets.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "game/perks/perks_deck.h"
#include "game/powers/active_powers.h"
#include "game/powers/powers_table.h"
#include "game/run/hud/ui_timer_widget.h"
#include "game/runner/powers/shield_effects.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::UI {

// ---- one icon ----

void PowersTrayIcon::Describe(TypeBuilder<PowersTrayIcon>& type) {
  type.Field("PowerIcon", &PowersTrayIcon::PowerIcon_)
      .Field("FillGlowImage", &PowersTrayIcon::FillGlowImage_)
      .Field("FallbackIcon", &PowersTrayIcon::FallbackIcon_)
      .Field("ChargeCountBadge", &PowersTrayIcon::ChargeCountBadge_)
      .Field("ChargeCountText", &PowersTrayIcon::ChargeCountText_);
}

template <class T>
static const T* FindIn(const Power& power) {
  // InstanceData is keyed by type. A missing entry gives null, and so does one holding another
  // type, because any_cast on a pointer does not throw.
  const auto found = power.InstanceData.find(typeid(T));
  return found == power.InstanceData.end() ? nullptr : std::any_cast<T>(&found->second);
}

// The picture of its card comes first, by which the player knows a perk.
static Sprite* PictureOf(const PowersTableEntry& row) {
  const Perks::PerksDeck* const deck = IRunnerGameLifetime::ActiveInstance()->CurrentPerksDeck();
  const auto card = deck ? deck->FindCard(row.ID) : nullptr;
  const std::string cardIcon = card ? card->DisplayData.PerkIconImageAssetLocation : "";
  // An empty location or a picture that is not found leads on to the next candidate. With null,
  // Initialize takes the icon's own FallbackIcon_.
  for (const std::string& icon : {cardIcon, row.FallbackIcon}) {
    if (Sprite* const picture = icon.empty() ? nullptr : assets->Find<Sprite>(icon)) return picture;
  }
  return nullptr;
}

// Must run before the first OnUpdate moves the glow, since both values describe its full position
// and all later heights are derived from them.
void PowersTrayIcon::OnCreate() {
  const auto& glow = FillGlowImage_->Rectangle();
  fillGlowY_ = glow.AnchoredPosition().y;
  fillGlowHeight_ = glow.Height();
}

void PowersTrayIcon::Initialize(std::shared_ptr<const Power> power) {
  power_ = std::move(power);
  // The hidden icon stays in the tray's list with its power. Otherwise the tray would create a new
  // one in the next frame.
  if (power_->Row().IgnorePowerTray) return Owner().SetActive(false);
  Sprite* const own = PictureOf(power_->Row());
  PowerIcon_->SetSprite(own ? own : FallbackIcon_);
  ChargeCountBadge_->SetActive(power_->Charges() != nullptr);
  OnUpdate();
}

bool PowersTrayIcon::Rests() const {
  const auto* const given = FindIn<Powers::ShieldGiven>(*power_);
  // The shield is held weakly. One that no longer exists counts as used up, like one that is
  // inactive.
  const auto shield = given ? given->Shield.lock() : nullptr;
  return power_->CooldownState() || (given && !(shield && shield->IsActive()));
}

// Share of the glow that is visible, about 0 to 1. It falls while the power works and rises while
// it rests.
float PowersTrayIcon::Left() const {
  if (const auto* const given = FindIn<Powers::ShieldGiven>(*power_); given && Rests()) {
    const auto shield = given->Shield.lock();
    // A recharge of 10 s with 4 s to go gives 1 - 4/10 = 0.6. The lower limit of 1 s prevents a
    // division by zero.
    return shield ? 1 - shield->CooldownRemaining() / std::max(shield->RechargeCooldownDuration(), 1.f) : 0;
  }
  // Other timers know one falling share. A cycling one has two phases: with 2 s of 8 s left, the
  // active phase gives 0.25 and the cooldown 0.75.
  const auto* const phases = dynamic_cast<const ICyclingTimer*>(&power_->Timer());
  if (!phases) return power_->Timer().PercentRemaining();
  const auto share = [](float part, float whole) { return whole > 0 ? part / whole : 0; };
  return phases->IsOnCooldown() ? 1 - share(phases->TimeUntilCooldownEnds(), phases->CooldownDuration())
                                : share(phases->TimeUntilCooldownStarts(), phases->ActiveDuration());
}

void PowersTrayIcon::OnUpdate() {
  if (!power_) return;
  if (const IUsageTimer* const charges = power_->Charges()) {
    const int left = charges->NumUsesRemaining();
    // The text is set only when the count changes. chargesShown_ starts at -1, so even a first
    // count of 0 is written.
    if (std::exchange(chargesShown_, left) != left) ChargeCountText_->SetText(Format("{0}", left));
  }
  const bool rests = Rests() || power_->IsWaiting();
  // Tint and punch belong to the change, not to the state. As showsRest_ starts false, a new power
  // that works at once is not punched, but one that returns from its rest is.
  if (std::exchange(showsRest_, rests) != rests) {
    const Colour tint = rests ? Colour{0.5f, 0.6f, 0.8f} : Colour{};
    PowerIcon_->SetColour(tint);
    FillGlowImage_->SetColour(tint);
    if (!rests) PunchScale(PowerIcon_->Owner(), Vec3(0.4f), 0.6f, 3);
  }
  auto& glow = FillGlowImage_->Rectangle();
  // With a full position of 5 and a height of 100, the glow lies at 5 for a share of 1, at -50 for
  // 0.5 and at -105 for 0. The clamp keeps it within these ends.
  const float y = std::lerp(-(fillGlowY_ + fillGlowHeight_), fillGlowY_, std::clamp(Left(), 0.f, 1.f));
  glow.SetAnchoredPosition({glow.AnchoredPosition().x, y});
}

// ---- the tray ----

void RunnerHUDPowersTray::Describe(TypeBuilder<RunnerHUDPowersTray>& type) {
  type.Field("Container", &RunnerHUDPowersTray::Container_)
      .Field("IconPrefab", &RunnerHUDPowersTray::IconPrefab_)
      .Field("AbilityTimers", &RunnerHUDPowersTray::AbilityTimers_)
      .Field("AbilityTimerTemplate", &RunnerHUDPowersTray::AbilityTimerTemplate_)
      .Field("InactiveTrayTimeBeforeHide", &RunnerHUDPowersTray::InactiveTrayTimeBeforeHide_)
      .Field("TrayFadeDuration", &RunnerHUDPowersTray::TrayFadeDuration_);
}

void RunnerHUDPowersTray::OnStart() {
  Container_->Owner().DestroyChildren();  // removes the template's samples
  // Matches trayIsVisible_, which starts false, so that the first SetTrayVisible(true) fades the
  // column in.
  Container_->SetAlpha(0);
}

void RunnerHUDPowersTray::OnUpdate() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner || !runner->ActivePowers()) return;
  runner->ActivePowers()->GetAllActivePowers(powers_);
  bool show = ShowAbilities();
  for (const auto& power : powers_) {
    // A new icon shows the tray even for an endless power, which then stays until the inactive
    // time has passed. Without the check for expiry, an expired power still in the list would get
    // an icon and lose it again in each frame.
    if (!power->HasExpired() && CreatePowerTrayIconIfNoneExists(power)) show = true;
  }
  std::erase_if(icons_, [&](const Ref<PowersTrayIcon>& icon) {
    const Power& power = icon->Shown();
    // Comparing addresses is reliable because the icon keeps its power alive, so no new power can
    // take the same address.
    const bool isOver = std::ranges::none_of(powers_, [&](const auto& p) { return p.get() == &power; });
    if (isOver || power.HasExpired()) {
      Destroy(&icon->Owner());
      return true;
    }
    return false;
  });
  int shown = 0;
  for (const Ref<PowersTrayIcon>& icon : icons_) {
    show |= icon->Shown().Row().DurationMode != ExpirationMode::Endless;
    shown += icon->Owner().ActiveItself() ? 1 : 0;
  }
  timeInactive_ = show ? 0 : timeInactive_ + Time::Delta();
  SceneObject& column = Container_->Owner();
  // The scale moves by at most 2 per second, so going from 1 to 0.7 takes 0.15 s.
  column.SetLocalScale(Vec3(MoveTowards(column.LocalScale().x, SizeOf(shown), 2 * Time::Delta())));
  // Until the inactive time is exceeded, neither branch applies and the tray stays as it is.
  if (show || timeInactive_ > InactiveTrayTimeBeforeHide_) SetTrayVisible(show);
}

// A long column would cover gifts in the right lane, so its icons shrink.
float RunnerHUDPowersTray::SizeOf(int icons) const {
  constexpr int MostLarge = 2, MostMedium = 6;
  // Up to 2 icons keep their full size, 3 to 6 get 0.7. Beyond that the scale falls with the
  // number, 0.6 for 7 and 0.35 for 12, so that the column grows no longer than with 6.
  return icons > MostLarge ? 0.7f * MostMedium / static_cast<float>(std::max(icons, MostMedium)) : 1;
}

bool RunnerHUDPowersTray::ShowAbilities() {
  const auto& timers = AbilityTimers_->CurrentTimerList();
  // A widget belongs to the timer with the same index. This holds as long as new timers are
  // appended and none is removed or moved.
  while (abilities_.size() < timers.size()) {
    const auto& timer = timers[abilities_.size()];
    abilities_.push_back(&Instantiate(*AbilityTimerTemplate_, &Container_->Owner()));
    abilities_.back()->Setup(timer, AbilityTimers_->GetTypeConfig(timer->AbilityType));
  }
  bool isAnyActive = false;
  for (const Ref<UI_TimerWidget>& ability : abilities_) {
    const bool isActive = ability->Timer()->State() == AbilityTimersScriptable::TimerState::Active;
    if (ability->Owner().ActiveItself() != isActive) ability->Owner().SetActive(isActive);
    isAnyActive |= isActive;
  }
  return isAnyActive;
}

// Returns true only if an icon was made, which OnUpdate takes as a reason to show the tray.
bool RunnerHUDPowersTray::CreatePowerTrayIconIfNoneExists(const std::shared_ptr<Power>& power) {
  if (std::ranges::any_of(icons_, [&](const auto& icon) { return &icon->Shown() == power.get(); })) return false;
  icons_.push_back(&Instantiate(*IconPrefab_, &Container_->Owner()));
  icons_.back()->Initialize(power);
  return true;
}

void RunnerHUDPowersTray::SetTrayVisible(bool visible) {
  // OnUpdate calls this in many frames with the same value. Without this line the fade would start
  // again each time.
  if (std::exchange(trayIsVisible_, visible) == visible) return;
  fading_.Kill();
  fading_ = FadeTo(*Container_, visible ? 1 : 0, TrayFadeDuration_);
}

}  // namespace Vantor::UI
