/*
 * Answers the questions that decide whether a lesson may begin or go on. The free functions read
 * the account, the screens and the current run afresh at each call and keep nothing, while the
 * classes compare such values with what the data gives them. A button press or a game event can
 * pass between two questions, so those two conditions listen, remember the result and drop it in
 * TearDownExpression. Functions that return a Number give a default one where a level or currency
 * cannot be found.
 */
#include "game/tutorial/lessons/preconditions.h"

#include <algorithm>
#include <array>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/physics/queries.h"
#include "engine/rendering/camera.h"
#include "engine/scenes/scenes.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/characters/characters_system.h"
#include "game/gear/gear_helper.h"
#include "game/hub/black_board.h"
#include "game/layer_masks.h"
#include "game/loot/loot_service.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pet_controller.h"
#include "game/quests/daily_quests_service.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/shop/shop_service.h"
#include "game/shop/store_items.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/tutorial/ftue_manager.h"
#include "game/tutorial/lessons/road_action_target.h"
#include "game/ui/framework/ui_manager.h"
#include "services/backend/inventory_system.h"
#include "services/backend/stats_system.h"
#include "services/backend/unlockables_system.h"

namespace Vantor::FTUE {

// ---- the account ----

// Lessons begin after the start of the game, which has loaded the player and registered all services.
static VNTPlayerData& Player() { return *VNTPlayerData::Instance(); }
static const FTUEManager& Manager() { return Services().Resolve<FTUEManager>(); }

static int PublicStat(std::string_view name) {
  return static_cast<int>(AmountOf(Services().Resolve<StatsSystem>().PublicStats(), name));
}

Number AccountLevelNow() {
  // Find instead of Resolve: without a registered level service the result is a default Number.
  const auto* const levels = ServiceLocator::Find<AccountLevel::AccountLevelService>();
  return levels ? Number(levels->PlayerLevel()) : Number();
}
Number PetsCount() { return static_cast<int>(Player().Backpack().Pets().size()); }
Number QuestsClaimed() { return PublicStat("QuestClaimed"); }
Number QuestsCompleted() { return PublicStat("CompletedQuests"); }
Number RevivesUsed() { return PublicStat("RevivesUsed"); }
// Looks the currency up in the economy's wallet first, so that an unlisted currency gives a
// warning and a default Number instead of an amount. The type only supplies the condition's name
// for that warning.
static Number InPurse(const std::string& currency, const std::type_info& condition) {
  if (Lookup(Services().Resolve<EconomySystem>().Wallet(), currency))
    return Player().Wallet().GetCurrencyAmount(currency);
  LogWarning("[FTUECondition] " + engine::NameOfClass(condition) + " Couldn't find " + currency +
             " in player's wallet, returning false");
  return {};
}
Number CoinsInPurse() { return InPurse("coins", typeid(FTUECoinCurrencyCountPrecondition)); }
Number GemsInPurse() { return InPurse("gems", typeid(FTUEGemCurrencyCountPrecondition)); }
Number ReviveCoinsInPurse() { return InPurse("reviveCoin", typeid(FTUESaveMeCurrencyCountPreCondition)); }

static std::optional<Characters::CharacterInstance> RunnerOf(const std::string& id) {
  return Characters::CharactersSystem::Instance().TryGetCharacterInstance(id);
}
Number LevelOfRunner(const std::string& runnerId) {
  const auto runner = RunnerOf(runnerId);
  return runner ? Number(runner->Level()) : Number();
}
Number ShardsOf(const std::string& runnerId) {
  const auto runner = RunnerOf(runnerId);
  // An unknown runner and one without a shard currency both end up as "NotFound", which InPurse
  // then reports like any other currency that the wallet does not list.
  const auto currency = runner ? runner->Config().ShardCurrency : std::nullopt;
  return InPurse(currency.value_or("NotFound"), typeid(FTUECharacterShardCurrencyCountPrecondition));
}

Number UnhatchedEggs() {
  // Slots with an empty id are skipped even if their category is "Egg": of {"", Egg}, {"a", Egg}
  // and {"b", Other} only the second counts, which gives 1.
  return static_cast<int>(
      std::ranges::count_if(Services().Resolve<UnlockablesSystem>().Slots(),
                            [](const Unlockable& egg) { return !egg.Id.empty() && egg.Category == "Egg"; }));
}

bool CanLevelUpAccount() { return Player().CanLevelUp(); }
bool CanUpgradeCharacter() {
  const auto runner = Player().GetCurrentRunnerInfo();
  return runner && Player().CanAffordLevelOf(*runner);
}
// A player who wears gear already needs no lesson about it.
bool HasGearToTry() {
  using GearSystem::GearHelper;
  const auto runner = Player().GetCurrentRunnerInfo();
  // The runner is tested first because the other terms dereference it. He needs at least one slot
  // and the player at least one owned piece; a single equipped piece makes the answer false.
  return runner && GearHelper::GetNumGearSlots(*runner) > 0 && !GearHelper::GetOwnedGear().empty() &&
         GearHelper::GetAllEquippedGear(*runner).empty();
}
static bool HasEgg(LootHub::SlotStatus status) {
  return LootHub::LootService::HasAny(Services().Resolve<UnlockablesSystem>(), status);
}
bool HasEggToWarm() { return HasEgg(LootHub::SlotStatus::Occupied); }
bool HasEggToHatch() { return HasEgg(LootHub::SlotStatus::Ready); }
bool HasClaimedFreeBundle() { return PublicStat("CollectedFreeBundle") > 0; }
// Only wares with a button of their own count; lessons cannot point at the free chest that comes after several paid
// ones.
bool HasFreeWareToTake() {
  const auto& shop = Services().Resolve<Shop::ShopService>();
  return std::ranges::any_of(shop.Purchaser().Store().Wares(), [&](const Ware& ware) {
    return Shop::IsItFree(ware) && !Shop::IsCumulativeChest(ware) && shop.IsWaiting(ware);
  });
}
bool HasRunSinceLesson() { return Manager().HasRunSinceLesson(); }
bool HasQuestRewardToCollect() { return Services().Resolve<Quests::DailyQuestsService>().ShouldShowCallToAction(); }
bool HasQuestMilestoneToCollect() {
  // Unlike HasQuestRewardToCollect, this answers false when the quest service is not registered.
  const auto* const quests = ServiceLocator::Find<Quests::DailyQuestsService>();
  return quests && quests->HasCumulativeQuestRewards();
}
bool IsActiveRunner(const std::string& runnerId) { return Player().CurrentRunnerId() == runnerId; }
bool IsActivePet(const std::string& petId) {
  const auto pet = Player().Backpack().GetEquippedPet();
  return pet && pet->Item()->Id() == petId;
}
bool HasInventoryItem(const std::string& itemId) {
  return std::ranges::any_of(Services().Resolve<InventorySystem>().Items(),
                             [&](const ItemPtr& item) { return item->Id() == itemId; });
}

void FTUETriggerPlayerMinimumPlayerRuns::Describe(TypeBuilder<FTUETriggerPlayerMinimumPlayerRuns>& type) {
  type.Field("MinimumRequiredRuns", &FTUETriggerPlayerMinimumPlayerRuns::MinimumRequiredRuns_);
}
bool FTUETriggerPlayerMinimumPlayerRuns::Resolve() {
  // The pointer tells a missing stat from a count of 0: with a minimum of 0 a stored 0 is enough,
  // while a missing stat is logged as an error and fails. With a minimum of 3, a count of 2 fails
  // and 3 passes.
  const std::int64_t* const runs = Lookup(Services().Resolve<StatsSystem>().PublicStats(), "NumberOfRuns");
  if (runs) return static_cast<float>(*runs) >= MinimumRequiredRuns_;
  LogError(
      "FTUETriggerPlayerMinimumPlayerRuns couldn't resolve condition properly because players stats service didn't "
      "have stat definition for NumberOfRuns");
  return false;
}

// ---- lessons, screens and the run ----

static FTUEBaseActionTarget* ReadyTarget(const std::string& id) {
  // An inactive target is treated like an unregistered one, so callers only have to test for null.
  FTUEBaseActionTarget* const target = Manager().GetRegisteredActionTarget(id);
  return target && target->ActiveAndEnabled() ? target : nullptr;
}
bool IsTargetReady(const std::string& targetId) { return ReadyTarget(targetId) != nullptr; }
bool IsButtonActive(const std::string& targetId) {
  // The cast gives null for a missing target as well as for one that is not a button, so both
  // answer false.
  const auto* const button = dynamic_cast<FTUEButtonActionTarget*>(ReadyTarget(targetId));
  return button && button->LinkedButton().IsInteractable();
}
bool HasLearnt(const std::string& lesson) { return FTUEManager::SequenceAlreadyCompleted(lesson); }

void FTUETriggerFocusedUIPrecondition::Describe(TypeBuilder<FTUETriggerFocusedUIPrecondition>& type) {
  type.Field("ActiveUIViewId", &FTUETriggerFocusedUIPrecondition::ActiveUIViewId_);
}
bool FTUETriggerFocusedUIPrecondition::Resolve() {
  const auto& views = Services().Resolve<UI::UIManager>();
  const auto* const view = views.GetView(ActiveUIViewId_);
  // A view that is still in the course of showing does not count yet, nor does one while the
  // manager loads another.
  return view && view->HasFocus() && view->Shown() && !view->IsShowing() && !views.IsLoadingAnother(ActiveUIViewId_);
}

// A true answer means that ActiveInstance() is not null; RunsFreely and PetInRun dereference it on
// that ground.
bool IsInRun() { return Manager().InRun() && IRunnerGameLifetime::ActiveInstance(); }
bool IsSceneLoaded(const std::string& scene) { return scenes->IsLoaded(scene); }

void FTUETriggerActiveGameContextPrecondition::Describe(TypeBuilder<FTUETriggerActiveGameContextPrecondition>& type) {
  type.Field("ExpectedState", &FTUETriggerActiveGameContextPrecondition::ExpectedState_);
}
bool FTUETriggerActiveGameContextPrecondition::Resolve() {
  return GameState::Instance()->CurrentGameState() == ExpectedState_;
}

// Whether the runner's lane has neither obstacles, holes nor guards for so many metres ahead of him and behind him.
static bool IsLaneFree(const SceneObject& runner, float ahead, float behind = 0) {
  constexpr float Deepest = -1, Highest = 3;  // metres from the runner's feet; holes begin below the road
  // The box reaches from behind to ahead, so its centre moves by half the difference and its half
  // length is half the sum. With 16 ahead and 10 behind, the centre lies 3 metres before the
  // runner and the half length is 13, which covers -10 to 16. In height it covers -1 to 3 around a
  // centre at 1.
  const Vec3 middle = runner.Position() + runner.Forward() * ((ahead - behind) / 2) + Up * ((Deepest + Highest) / 2);
  // 0.4 to each side covers 80 % of the lane's width, which keeps a margin to the neighbouring
  // lanes.
  const Vec3 extents{VoxelMetrics::LaneWidth * 0.4f, (Highest - Deepest) / 2, (ahead + behind) / 2};
  // Room for one hit is enough, since only its presence matters.
  std::array<ColliderRef, 1> found;
  return OverlapBox(middle, extents, runner.Rotation(), found, LayerMasks::Obstacles).empty();
}

// Works in two zones of distance to the block. From 60 down to 36 metres the runner must be on the
// ground with a free lane; below 36 and down to 31 it is enough that he is alive. So 61 and 30
// give false, 33 gives true, and 50 depends on the lane.
bool HasTimeForWordsAboutSign() {
  // Metres to the block between the ways.
  constexpr float SignIsRead = 60, Latest = 36;  // from Latest on the words wait no longer for a free lane
  constexpr float TooNear = 31;  // which are run before the words are read and a way is chosen
  const auto* const block = dynamic_cast<FTUERoadActionTarget*>(ReadyTarget("Fork"));
  // Without a ready block the distance is 0, which the next line rejects as too near.
  const float metres = block ? block->MetresAhead() : 0;
  if (metres < TooNear || metres > SignIsRead) return false;
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  if (runner.Health().IsDead()) return false;
  if (metres < Latest) return true;  // without the words, newcomers run into the block
  // The search stops this far before the block, at the sign: with the block 50 metres ahead, 41
  // metres of the lane are examined.
  constexpr float BlockBehindSign = 9;  // metres
  // A newcomer cannot read and dodge at once.
  return runner.IsGrounded() && IsLaneFree(runner.Owner(), metres - BlockBehindSign);
}

// False while the camera turns in a bend or after it: a lesson that stops the game would keep that view.
static bool IsRoadStraight(const RunnerPawnExtension& runner) {
  constexpr float Most = 3;  // degrees
  // Takes out the slope of both directions, so that a camera that looks down at the runner is
  // compared by its heading alone.
  const auto level = [](Vec3 direction) { return ProjectOnPlane(direction, Up); };
  return Angle(level(Camera::Main()->Owner().Forward()), level(runner.Owner().Forward())) < Most;
}
bool RunsFreely() {
  constexpr float Ahead = 16;  // metres; a lesson that waits for this begins some metres later
  constexpr float Behind = 10;  // metres to the camera; a banner between would fill the picture of a stopped game
  // Must come first, because the lines below dereference the run and its runner.
  if (!IsInRun()) return false;
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  // The time scale has to be exactly 1, so a pause, slow motion or a change still under way gives
  // false. The physics query stands last and runs only if all the cheaper tests have passed.
  return runner.IsGrounded() && !runner.IsSliding() && !runner.HasInvincibilityOfType(InvincibilityType::NoDamage) &&
         !runner.Health().IsDead() && !IRunnerGameLifetime::ActiveInstance()->InPerkChoiceMoment() &&
         Time::Scale() == 1 && IsRoadStraight(runner) && IsLaneFree(runner.Owner(), Ahead, Behind);
}
static const Pets::ActivePetSystem* PetInRun() {
  // Null means either no run or no pet in it; callers need not tell the two apart.
  return IsInRun() ? IRunnerGameLifetime::ActiveInstance()->ActivePet() : nullptr;
}
bool IsPetReady() {
  const auto* const pet = PetInRun();
  // The lesson stops the game's time, so a pet that still flies in would hang in the air.
  return pet && pet->CanActivatePet() && pet->ActivePet()->HasArrived();
}
bool IsPetHelping() { return PetInRun() && PetInRun()->IsActivated(); }
bool IsLastCauseOfDeath(const std::string& cause) {
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  return run && run->RunnerLastCauseOfDeath() == cause;
}
bool RunsOn(const std::string& orchestrator) {
  const auto& arguments = BlackBoard::ExplorationScoutRunnerArguments;
  // Without arguments or with a null configuration, no name matches.
  return arguments && arguments->TrackOrchestratorConfiguration &&
         arguments->TrackOrchestratorConfiguration->Name() == orchestrator;
}

// ---- buttons and game events ----

void FTUEActionTargetClickedPrecondition::Describe(TypeBuilder<FTUEActionTargetClickedPrecondition>& type) {
  type.Field("Id", &FTUEActionTargetClickedPrecondition::Id_);
}
void FTUEActionTargetClickedPrecondition::SetupExpression() {
  // Removes the listener of an earlier setup, so that the button is not listened to twice and an
  // old press does not count.
  TearDownExpression();
  Resolve();  // a press counts from now on, also if the condition is asked only later
}
bool FTUEActionTargetClickedPrecondition::Resolve() {
  // Once a button is found, further calls only report the flag. Until then each call searches
  // again, so a target that is registered or becomes interactable later is still picked up. The
  // flag is also asked by itself, so that a press stays valid when button_ holds nothing.
  if (button_ || *wasClicked_) return *wasClicked_;
  const auto* const target = Services().Resolve<FTUEManager>().GetRegisteredActionTarget(Id_);
  Button* const button = target ? target->Owner().FindInChildren<Button>() : nullptr;
  if (!button || !button->IsInteractable()) return false;
  button_ = button;
  // The callback captures the flag's pointer and not this, so a press is recorded without touching
  // the condition. The call that adds the listener still returns false.
  listener_ = button->Clicked.Add([wasClicked = wasClicked_] { *wasClicked = true; });
  return false;
}
// Also forgets the press, so the result has to be read before this call.
void FTUEActionTargetClickedPrecondition::TearDownExpression() {
  if (button_) button_->Clicked.Remove(listener_);
  button_ = nullptr;
  *wasClicked_ = false;
}

EnumNames<FTUEGameEventPrecondition::EvaluationMode> NamesOf(FTUEGameEventPrecondition::EvaluationMode) {
  using enum FTUEGameEventPrecondition::EvaluationMode;
  static constexpr std::pair<std::string_view, FTUEGameEventPrecondition::EvaluationMode> names[] = {
      {"none", None}, {"changed", Changed}, {"total", Total}};
  return names;
}

void FTUEGameEventPrecondition::Describe(TypeBuilder<FTUEGameEventPrecondition>& type) {
  type.Field("GameEvent", &FTUEGameEventPrecondition::GameEvent_)
      .Field("EvaluationMode", &FTUEGameEventPrecondition::EvaluationMode_)
      .Field("Value", &FTUEGameEventPrecondition::Value_);
}

std::string FTUEGameEventPrecondition::GetDisplayName() const {
  const std::string name = "wait for GameEvent " + GameEvent_;
  switch (EvaluationMode_) {
    case EvaluationMode::None: return name;
    case EvaluationMode::Changed: return name + Format(" with delta value {0}", Value_);
    case EvaluationMode::Total: return name + Format(" with total value {0}", Value_);
  }
  // Reached only by a value outside the enum.
  return name;
}

void FTUEGameEventPrecondition::SetupExpression() {
  TearDownExpression();
  // The id is kept because StopListening needs the same one.
  listensFor_ = GameEventSystem::GetEventId(GameEvent_);
  GameEventSystem::ListenFor(listensFor_, this, &FTUEGameEventPrecondition::OnEvent);
}
void FTUEGameEventPrecondition::TearDownExpression() {
  isMet_ = false;
  // Leaving -1 behind makes a second call harmless: the listener is removed once, and a condition
  // that was never set up removes nothing. The event system may already be gone by then, hence the
  // question whether it is available.
  const int event = std::exchange(listensFor_, -1);
  if (event >= 0 && GameEventSystem::IsAvailable()) GameEventSystem::StopListening(event, this);
}

// With None, the first event fulfils the condition until it is torn down. Changed and Total judge
// each event anew, so the latest one decides: with Changed and a value of 5, a change of 7 gives
// true and a following change of 2 gives false. With these two modes, an event without a value
// gives false.
void FTUEGameEventPrecondition::OnEvent(const IGameEventData* data) {
  const auto* const value = dynamic_cast<const IGameEventData::IValueProvider*>(data);
  switch (EvaluationMode_) {
    case EvaluationMode::None: isMet_ = true; break;
    case EvaluationMode::Changed: isMet_ = value && value->ValueChange() >= Value_; break;
    case EvaluationMode::Total: isMet_ = value && value->Total() >= Value_; break;
  }
}

}  // namespace Vantor::FTUE
