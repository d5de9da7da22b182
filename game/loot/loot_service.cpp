/*
 * Moves eggs from the inventory into the nest and answers questions about their state. The service
 * observes both the nest and the bag, and a change of the bag leads to FillNest, which lays eggs
 * in rounds until nothing more fits or is accepted. The static helpers keep no state; they derive
 * status, remaining time and order from a nest's slots, so the hub's views agree with each other.
 */
#include "game/loot/loot_service.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"
#include "game/server_clock.h"

namespace Vantor::LootHub {

// The nest and the inventory must be registered before this step, since both are resolved here.
Routine InitializeLootServiceBootStep::Run() {
  auto& services = Services();
  const std::shared_ptr<LootService> eggs =
      MakeOwned<LootService>(services.Resolve<UnlockablesSystem>(), services.Resolve<InventorySystem>());
  services.Register(eggs);
  co_return;
}

// ---- filling the nest ----

LootService::LootService(UnlockablesSystem& nest, InventorySystem& bag) : nest_(&nest), bag_(&bag) {
  nest.Observe(this, &LootService::FollowNest);
  bag.Observe(this, &LootService::FollowBag);
  Log("Loot service initialized");
}
const std::string& LootService::Name() const {
  static const std::string name = "Eggs";
  return name;
}

// Refreshes a full nest as well, because it displays the number of waiting eggs.
void LootService::FollowBag(InventorySystem& bag) {
  // One item may hold several equal eggs, so counts are summed: items of 2 and 3 make 5, to be
  // compared with the length of the waiting list.
  std::int64_t eggs = 0;
  for (const ItemPtr& item : bag.Items())
    if (item->Category() == "loot") eggs += item->Count();
  if (CanFill()) {
    FillNest();
  } else if (eggs != std::ssize(nest_->Waiting())) {
    nest_->RefreshIfReachable();
  }
}

std::ptrdiff_t LootService::FreeSlots() const {
  const std::vector<Unlockable>& slots = nest_->Slots();
  // Looks at the active slots alone, which must not outnumber the slots. With 5 slots, 3 of them
  // active and one egg laid, this gives 2 where GetOpenSlotCount gives 4.
  return std::count_if(slots.begin(), slots.begin() + nest_->ActiveSlots(),
                       [](const Unlockable& slot) { return slot.Id.empty(); });
}
std::ptrdiff_t LootService::GetOpenSlotCount() const { return std::ranges::count(nest_->Slots(), "", &Unlockable::Id); }
std::ptrdiff_t LootService::LootItems() const {
  return std::ranges::count_if(bag_->Items(), [](const ItemPtr& item) { return item->Category() == "loot"; });
}

// Calls during a run of this routine are covered by its next round. An egg that the nest refuses stays in the
// inventory.
Task<> LootService::FillNest() {
  constexpr double PauseAfterProblem = 30;  // seconds
  if (isFilling_ || !CanFill()) co_return;
  // Lives in the coroutine's frame, so it lasts across the waits and ends with the routine on
  // every path.
  const Busy busy(isFilling_);
  HasNewEggs = true;
  for (bool goesOn = true; goesOn && CanFill();) {
    std::exception_ptr problem;
    try {
      Log(Format("avaliable slots: {0}, loot items: {1}", FreeSlots(), LootItems()));
      const int laid = co_await nest_->LayEggs();
      Log(Format("Eggscount: {0}", laid));
      // Stops when nothing was laid; otherwise refused eggs would keep the loop asking forever.
      goesOn = laid > 0;
    } catch (const Cancelled&) {
      // Cancelling must end the routine and not be retried like a problem.
      throw;
    } catch (const std::exception&) {
      problem = std::current_exception();
    }
    if (!problem) continue;
    // Handled outside the catch block, because C++ allows no co_await inside a handler. goesOn is
    // still true here, so the next round tries again after the pause.
    LogException(problem, "Moving eggs into the nest", this);
    co_await RealSeconds(PauseAfterProblem);
  }
}

// ---- eggs ----

bool LootService::HasEggs(const UnlockablesSystem& nest) {
  const auto isEgg = [](const Unlockable& slot) { return !slot.Id.empty(); };
  return !nest.Waiting().empty() || std::ranges::any_of(nest.Slots(), isEgg);
}

EnumNames<SlotStatus> NamesOf(SlotStatus) {
  using enum SlotStatus;
  static constexpr std::pair<std::string_view, SlotStatus> names[] = {
      {"Empty", Empty}, {"Occupied", Occupied}, {"Unlocking", Unlocking}, {"Ready", Ready}, {"Locked", Locked}};
  return names;
}

SlotStatus LootService::StatusOf(const Unlockable& egg) {
  if (egg.Id.empty()) return SlotStatus::Empty;
  // A completion time of 0 means that warming has not begun. This has to be tested before the
  // remaining time, which is then the full wait.
  if (egg.CompleteTime == 0) return SlotStatus::Occupied;
  // An egg is ready as soon as the nest allows the claim or the clock reaches its time, whichever
  // comes first.
  return egg.CanClaim || GetRemainingTime(egg) == 0 ? SlotStatus::Ready : SlotStatus::Unlocking;
}
bool LootService::HasAny(const UnlockablesSystem& nest, SlotStatus status) {
  return std::ranges::count(nest.Slots(), status, &LootService::StatusOf) > 0;
}

std::int64_t LootService::GetRemainingTime(const Unlockable& egg) {
  if (egg.CompleteTime == 0) return egg.WaitTime;
  // An egg due at 1000 has 60 left at 940, and 0 rather than -10 at 1010.
  return std::max<std::int64_t>(0, egg.CompleteTime - Progression::ServerClock::CurrentTime());
}

const Unlockable* LootService::GetClosestUnlockableToOpen(const UnlockablesSystem& nest) {
  const Unlockable* closest = nullptr;
  for (const Unlockable& egg : nest.Slots()) {
    // Eggs not yet warming are skipped, as their full wait is no countdown.
    if (egg.Id.empty() || egg.CompleteTime == 0) continue;
    // On a tie the earlier slot wins. The result points into the nest's slots, so it must not be
    // kept across a change of them.
    if (!closest || GetRemainingTime(egg) < GetRemainingTime(*closest)) closest = &egg;
  }
  return closest;
}

std::vector<Unlockable> LootService::SlotsInOrder(const UnlockablesSystem& nest) {
  std::vector<Unlockable> slots = nest.Slots();
  // False sorts before true, so eggs precede empty slots and shorter waits come first: 300, empty,
  // 60 becomes 60, 300, empty. Equal waits keep the nest's order, so eggs do not swap places
  // between calls.
  std::ranges::stable_sort(slots, {}, [](const Unlockable& slot) { return std::pair(slot.Id.empty(), slot.WaitTime); });
  return slots;
}

}  // namespace Vantor::LootHub
