#include <array>
#include <cstdio>
#include <map>
#include <set>

#include "engine/math/fresh_seeds.h"
#include "engine/physics/queries.h"
#include "engine/text/numbers.h"
#include "engine/ui/button.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/random/random_utilities.h"
#include "from_environment.h"
#include "game/characters/characters_system.h"
#include "game/coin_meter.h"
#include "game/gear/gear_helper.h"
#include "game/guards/enemy_director.h"
#include "game/layer_masks.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/perks/choice/perk_option_widget.h"
#include "game/pets/active_pet_system.h"
#include "game/powers/power_ids.h"
#include "game/powers/powers_table.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "run/flow/whole_run.h"
#include "services/local/catalogue.h"
#include "track/player/road_player.h"

// What each thing brings: plays the same road with the thing and without it. Both runs are equal, frame by frame, until
// the thing does something. scripts/worth starts this on all cores and sums up the lines that it prints.
namespace Vantor {
namespace {

using Characters::CharactersSystem;
using GearSystem::GearHelper;
using PerkChoice::PerkChoiceMomentConductor;
using services::Json;

// What the player takes into a run, and how he plays. Empty: nothing of that kind.
struct Kit {
  std::string Card, Gift, Gear, Pet, Trait;
  int Talent = 0;
  bool Drops = false;  // ends each jump with a drop
  bool Shoves = false;  // swipes into guards in the next lane
  int HurtAt = -1;  // number of the choice of perks at which he has just lost a heart; -1: none
  bool IsCareless = false;  // overlooks some obstacles
  bool IsBold = false;  // runs into guards
  auto operator<=>(const Kit&) const = default;
};

struct Thing {
  std::string Kind, Name;
  std::string Family = {};  // a dearer thing has to bring more than a cheaper one of its family
  double Rank = 0;  // in the family, the dearest last
  Kit With = {}, Without = {};
};

// In the order of the columns in scripts/worth. More is better, so some count down.
enum Measure {
  Coins,
  Score,
  Hearts,
  Spared,
  Falls,
  Metres,
  FirstPerk,
  Keystones,
  Cards,
  PetCalls,
  Eggs,
  Calm,
  Measures
};
using Figures = std::array<double, Measures>;

class AllThings {
 public:
  AllThings() {
    const Json authored = services::ReadAuthored("powers", Json::object());
    for (const Json& row : authored["powers"]) rows_[row["Name"]] = row.dump();
    const services::Catalogue catalogue;
    for (const Json& card : catalogue.Cards()) AddItem(card);
    for (const auto& [name, row] : rows_) {
      if (name.starts_with("Power_Pickup_")) Add({"gift", name}, &Kit::Gift, name);
    }
    AddTraits();
    AddTalents();
  }
  std::vector<Thing> List;

 private:
  // The player has what the thing needs, and moves so that it can work, in both runs.
  void Add(Thing thing, std::string Kit::*part, const std::string& power, int choice = 0) {
    const std::string effects = EffectsOf(power);
    const auto mentions = [&](std::string_view word) { return effects.find(word) != effects.npos; };
    Kit& kit = thing.With;
    kit.Drops = mentions("SlamDown") || mentions("Trigger=DestroyObstacle");
    kit.Shoves = mentions("LaneChange");
    if (mentions("HealHearts")) kit.HurtAt = choice;
    kit.IsCareless = mentions("Obstacles") || mentions("ObstacleBreak") || mentions("shield");
    kit.IsBold = mentions("enemyshield");
    if (mentions("PetCharge")) kit.Pet = "pet_mossmoth";
    if (mentions("AddJumpCharges")) kit.Gear = "Gear_SpringBoots_Rare";
    thing.Without = kit;
    if (part == &Kit::Gift) thing.Without.Gift = "none";
    kit.*part = thing.Name;
    List.push_back(std::move(thing));
  }
  std::string EffectsOf(const std::string& power) const {  // with those of its sub-powers
    const auto found = rows_.find(power);
    if (found == rows_.end()) return {};
    std::string effects = found->second;
    for (const auto& [name, row] : rows_) {
      if (found->second.find("Power=" + name + "\"") != std::string::npos) effects += row;
    }
    return effects;
  }
  void AddItem(const Json& item) {
    constexpr std::string_view Rarities[] = {"Common", "Uncommon", "Rare", "Epic", "Legendary", "Mythical"};
    const std::string id = item["id"], kind = item["category"];
    const auto rarity = [&] {
      return static_cast<double>(std::ranges::find(Rarities, item["sets"][0].get<std::string>()) - Rarities);
    };
    if (kind == "perk") {
      const std::string choice = item["strings"].value("min_perk_choice_index", "0");
      Add({"card", id}, &Kit::Card, item["strings"]["power"], ParseNumber<int>(choice).value());
    }
    if (kind == "gear") Add({kind, id, id.substr(0, id.rfind('_')), rarity()}, &Kit::Gear, item["strings"]["power"]);
    if (kind == "ActivePet") Add({"pet", id, "pet", rarity()}, &Kit::Pet, "");
  }
  void AddTraits() {
    std::set<std::string> traits;
    for (const auto& [id, runner] : CharactersSystem::Instance().CharactersCatalog()) {
      for (const auto& level : runner.Levels) {
        for (const auto& trait : level.Traits) traits.insert(trait.ID());
      }
    }
    traits.erase("Trait_Hearts");  // every runner has it from the start
    for (const std::string& trait : traits) Add({"trait", trait}, &Kit::Trait, "Power_" + trait);
  }
  void AddTalents() {
    std::set<std::string> seen;  // several levels of the account bring the same talent
    for (const auto& tier : VNTPlayerData::Instance()->TalentsTable().TalentTierList()) {
      for (const auto& talent : tier.TalentUpgradesList) {
        const auto isIt = [&](const auto& name) { return name.second == talent.TalentType; };
        const std::string type(std::ranges::find_if(NamesOf(talent.TalentType), isIt)->first);
        Thing thing{"talent", type + "+" + std::to_string(talent.Value), type, static_cast<double>(talent.Value)};
        if (!seen.insert(thing.Name).second) continue;
        if (type.starts_with("Pets_")) thing.With.Pet = "pet_lanternfly";  // each player has it
        thing.With.IsCareless = thing.With.IsBold = type.starts_with("Agility_");
        // Other gifts that last longer also change the course of the run, for better or worse.
        if (type == "Reward_HeroPowerUp") thing.With.Gift = "Power_Pickup_Magnet";
        if (type == "Reward_ChestHunter") thing.With.Gift = "Power_Pickup_Chest";
        thing.Without = thing.With;
        thing.With.Talent = talent.Id;
        List.push_back(std::move(thing));
      }
    }
  }

  std::map<std::string, std::string> rows_;  // the powers as authored
};

struct Worth : WholeRun {
  static constexpr int NoPower = 9999;  // id of a power without effects
  static constexpr float Stretch = 1000;  // metres over which a thing has to prove itself
  // Seconds. Waits of the game do not end right between two such frames, where rounding would decide.
  static constexpr double FrameTime = 0.0164;

  // ---- what the player has ----

  template <class T>
  void Await(const Task<T>& task) {
    ASSERT_TRUE(Comes([&] { return task.Done(); }));
  }
  static VNTPlayerData& Player() { return *VNTPlayerData::Instance(); }
  static PowersTable& Table() { return *PowersTable::Current(); }

  void OwnEverything() {
    services::Amounts all;
    const services::Catalogue catalogue;
    for (const Json& item : catalogue.Cards()) {
      const std::string id = item["id"], kind = item["category"];
      const bool isRunner = kind == "character" && !CharactersSystem::IsUnlocked(id);
      if (isRunner || kind == "perk" || kind == "gear" || kind == "ActivePet") all.emplace_back(id, 1);
    }
    Await(Service<NakamaSystem>().Apply({.Currencies = {{"gearEnergy", 100'000}}, .GrantItems = std::move(all)}));
    Game.Run(3);  // new pets get their names

    const auto none = std::make_shared<PowersTableEntry>();
    none->ID = NoPower;
    none->Name = "Power_None";
    none->DurationMode = ExpirationMode::Instant;
    Table().AddRuntimePower(none);
  }

  // Takes the effects from a power, or gives them back.
  void SetWorks(const std::string& power, bool works) {
    auto& [whole, empty] = powers_[power];
    if (!whole) {
      whole = Table().GetEntryByName(power)->shared_from_this();
      const auto copy = std::make_shared<PowersTableEntry>(*whole);
      copy->AdvancedPowerEffects.clear();
      empty = copy;
    }
    Table().AddRuntimePower(works ? whole : empty);
  }

  // Chooses a runner of the level that brings the trait. His other traits do nothing, nor do those of pets.
  void ChooseRunner(const std::string& wanted) {
    std::string chosen(CharactersSystem::DefaultCharacterID);
    int reached = 1;
    for (const auto& [id, runner] : CharactersSystem::Instance().CharactersCatalog()) {
      for (int level = 1; const auto& brought : runner.Levels) {
        for (const auto& trait : brought.Traits) {
          if (trait.ID() != "Trait_Hearts") SetWorks("Power_" + trait.ID(), trait.ID() == wanted);
          if (trait.ID() == wanted) chosen = id, reached = level;
        }
        ++level;
      }
    }
    Player().SetCurrentRunnerId(chosen);
    const auto runner = Player().GetCurrentRunnerInfo();
    if (runner->Level() == reached) return;
    services::Change change;
    change.Updates = {{runner->Item()->InstanceId(), {.Numbers = {{"level", reached}}}}};
    Await(Service<NakamaSystem>().Apply(std::move(change)));
  }

  void Take(const Kit& kit) {
    ChooseRunner(kit.Trait);
    const std::vector<ItemPtr> owned = GearHelper::GetOwnedGear();
    const auto gear = std::ranges::find(owned, kit.Gear, [](const ItemPtr& piece) { return piece->Id(); });
    Await(GearHelper::SetEquippedGear(*Player().GetCurrentRunnerInfo(), 0, gear == owned.end() ? nullptr : *gear));
    VNTBackpack& bag = Player().Backpack();
    if (const auto pet = bag.GetEquippedPet(); pet && pet->Data().Name != kit.Pet) Await(bag.UnequipPetAsync(pet));
    const auto pet = std::ranges::find(bag.Pets(), kit.Pet, [](const auto& one) { return one->Data().Name; });
    if (pet != bag.Pets().end() && !(*pet)->IsEquipped()) Await(bag.EquipPetAsync(*pet));
    Player().SetAcquiredTalentsIdsList(kit.Talent > 0 ? std::vector{kit.Talent} : std::vector<int>());
  }

  // ---- before the first step ----

  static void RepeatDraws(int seed) {
    engine::RepeatFreshSeeds(true);
    for (int i = 0; i < seed; ++i) engine::Random::FreshSeed();  // else the berries would lie alike on all roads
    RandomUtilities::sharedRandomNumberGenerator->SetSeed(seed);
    SystemRandomRandomNumberGenerator::GlobalSharedInstance().SetSeed(seed);
  }
  void Begin(int seed) {
    constexpr const char* Lands[] = {"mossvale", "cindergorge", "sands"};
    RepeatDraws(seed);
    ASSERT_TRUE(HubComesAnew(seed, Lands[seed % 3]));
    RepeatDraws(seed);
    ExplorationController::Instance()->HUD()->ExploreButtonClicked();
    for (int frame = 0; !RunnerGameLifetime::Active() || !RunnerGameLifetime::Active()->IsRunning(); ++frame) {
      ASSERT_LT(frame, 1000) << "the run does not begin";
      Game.Step(FrameTime);
    }
    RepeatDraws(seed);  // until here, the number of draws depends on how long the backend took
    Runner().SetPreventDeathFtueEnabled(true);  // a fall leads back to the start of the stretch
    services::ItemData blank{.Id = "Perk_None", .Name = "Perk_None"};
    blank.Properties.Strings = {{"power", "Power_None"}, {"discard_action", "Reshuffle"}};
    RunnerGameLifetime::Active()->CurrentPerksDeck()->Add(Perks::PerkWrapper(
        {Perks::PerkSourceType::InventoryItemInstance, std::make_shared<services::InventoryItem>(blank), nullptr}));
  }

  // ---- hands that use what the player has ----

  void PressInRun(std::string_view key) {
    hand_ = InputScript::Read(Format("0 key {0}", key));
    handIsFree_ = Time::Now() + 0.2;
  }
  static Hit GroundAhead(float metres) {
    const Vec3 there = Runner().Position() + Runner().Owner().Forward() * metres;
    return RayCast(there + Up, -Up, 6, LayerMasks::Ground);
  }
  static bool IsFree(float metresAhead) {
    const Hit ground = GroundAhead(metresAhead);
    if (!ground.Collider) return false;
    constexpr Vec3 Body{0.4f, 0.5f, 0.8f};
    Ref<Collider> met[1];
    return OverlapBox(ground.Point + Up * 0.7f, Body, Runner().Rotation(), met, LayerMasks::Obstacles).empty();
  }

  // Jumps again over what is in the way, glides, leaps, drops, shoves and taps as a player with such things would.
  void UseThings(const Kit& kit) {
    hand_.Play(*input, *touchscreen, Time::Real());
    const RunnerPawnExtension& runner = Runner();
    const RunnerMotor& motor = runner.Motor();
    const float speed = runner.ForwardSpeed();
    const bool falls = motor.IsFalling(), isInAir = !runner.IsGrounded();
    if (falls != holds_ && (!falls || !IsFree(0.25f * speed))) {  // glides over what is in the way
      holds_ = falls;
      GameEventSystem::Report(falls ? CoreEvents::BeginHoldGesture : CoreEvents::EndHoldGesture);
    }
    if (Time::Now() < handIsFree_) return;
    const bool hasBoots = kit.Gear.starts_with("Gear_SpringBoots");
    if (falls && motor.CanQueueAdditionalJump() && !IsFree(0.2f * speed)) return PressInRun("w");
    if (hasBoots && falls && motor.CanQueueAdditionalJump() && IsFree(0.75f * speed)) return PressInRun("w");
    if (kit.Drops && isInAir && motor.VerticalSpeed() < 4 && GroundAhead(0.15f * speed).Collider)
      return PressInRun("s");
    constexpr float OverABlock = 3.5f;  // metres
    if (!isInAir && motor.MaxJumpHeight() > OverABlock && !IsFree(0.3f * speed)) return PressInRun("w");
    if (kit.Shoves && !isInAir) Shove();
    if (Time::Now() < nextTap_ || !hand_.Finished()) return;
    hand_ = InputScript::Read("0 tap 50 50");
    nextTap_ = Time::Now() + 2;
  }
  void Shove() {
    const RunnerPawnExtension& runner = Runner();
    for (const auto& guard : Enemies::EnemyDirector::Current()->ListAllEnemies()) {
      if (!guard || !guard->Brain().IsThreatening()) continue;
      const float seconds = runner.DistanceAhead(guard->Owner().Position()) / runner.ForwardSpeed();
      const float aside = Dot(guard->Owner().Position() - runner.Position(), runner.Owner().Right());
      const bool isInNextLane = std::abs(std::abs(aside) - VoxelMetrics::LaneWidth) < 1;
      if (seconds > 0.05f && seconds < 0.2f && isInNextLane) return PressInRun(aside > 0 ? "d" : "a");
    }
  }

  // ---- the run ----

  static void Hurt() {
    RunnerPawnHealth& health = Runner().PawnHealth();
    if (health.HitPointsRemaining() > 1) health.AddHealth(-1);
    Enemies::EnemyGameplayManager::RaiseDangerLevel(1);
  }

  // Puts this gift in the place of all others but Coin Bags, which guards leave.
  static void ChangeGifts(const std::string& gift) {
    const int id = gift == "none" ? NoPower : Table().GetEntryByName(gift)->ID;
    for (PowerPickup* const pickup : scenes->FindAll<PowerPickup>()) {
      if (pickup->PowersEntryID() == id || pickup->PowersEntryID() == PowerIds::CoinBag) continue;
      pickup->SetPowersTableEntryHandle({id});
      if (id != NoPower) Service<PowerPickupSpawner>().SetLookOf(*pickup);
    }
  }

  // Plays to the metre `end`; with a card, until the player has had it for a Stretch. Returns the figures at each tenth
  // metre.
  std::vector<Figures> Play(const Kit& kit, int seed, float end) {
    Take(kit);
    Begin(seed);
    if (HasFatalFailure()) return {};
    RunnerGameLifetime& run = *RunnerGameLifetime::Active();
    RunnerPawnExtension& runner = Runner();
    int card = NoPower, turn = -1;  // id of the card's power, and the number of choices before it can be dealt
    if (!kit.Card.empty()) {
      const auto all = run.CurrentPerksDeck()->GetAllPerks();
      const auto found = std::ranges::find(all, kit.Card, [](const auto& one) { return one->Source.PerkDovuItemId(); });
      if (found == all.end()) {
        ADD_FAILURE() << "it is not in the deck";
        return {};
      }
      card = (*found)->PerkID;
      turn = (*found)->PerkChoiceIndexMin;
      end = 5 * Stretch;
    }

    RoadPlayer player(runner, 0.25f, seed);
    player.LikesCoins = true;
    player.Unsteady = 0.1f;
    player.BetweenLooks = 0.1f;
    if (kit.IsCareless) player.Overlooks = 0.8f;
    player.SeesGuards = !kit.IsBold;
    hand_ = {};
    handIsFree_ = nextTap_ = 0;
    holds_ = false;

    std::vector<Figures> figures;
    Figures now{};
    int hearts = runner.Health().HitPointsRemaining();
    now[Hearts] = hearts;
    spared_ = 0;
    runner.PawnHealth().DamageApplied.Add(&runner, [this](const Damage& hit) {
      spared_ += hit.RawValue() >= 1 && hit.ModifiedValue < 1 && !hit.DamageOverTime();
    });
    int calls = 0, stands = 0;  // stands: frames without a step
    bool chose = false, fell = false;
    Vec3 place = runner.Position();
    for (int frame = 0; runner.TotalDistanceRan() < end; ++frame) {
      if (frame > 40'000) {
        ADD_FAILURE() << "it hangs at " << runner.TotalDistanceRan() << " m";
        return {};
      }
      if (const bool chooses = run.InPerkChoiceMoment(); !chooses) {
        chose = false;
        PerkChoiceMomentConductor::OverrideNextPerkChoiceCards = {run.PerkChoicesShown == turn ? card : NoPower};
        player.Think();
        UseThings(kit);
        if (auto* const pet = run.ActivePet()) {  // half a call is filling the meter, the other half emptying it
          calls += pet->ActivatePet();
          now[PetCalls] = calls + (pet->IsActivated() ? -0.5 : 0.5) * pet->CurrentFillPercent();
        }
        if (!kit.Gift.empty() && frame % 30 == 0) ChangeGifts(kit.Gift);
      } else {
        if (!std::exchange(chose, true)) {
          now[Cards] += PerkChoiceMomentConductor::HandSize();
          if (now[FirstPerk] == 0) now[FirstPerk] = -runner.TotalDistanceRan();
          if (run.PerkChoicesShown == turn) end = runner.TotalDistanceRan() + Stretch;
          if (run.PerkChoicesShown == kit.HurtAt) Hurt();
        }
        if (const auto* const option = scenes->FindAny<PerkChoice::PerkOptionWidget>())
          option->Owner().FindInChildren<Button>()->Click();
      }
      const float ran = runner.TotalDistanceRan();
      Game.Step(FrameTime);
      // After a prevented death the next touch is ignored. If that is a corner's, the runner stands there for ever.
      stands = run.InPerkChoiceMoment() || runner.TotalDistanceRan() > ran ? 0 : stands + 1;
      if (stands > 60) {
        runner.ReturnToStartOfStretch();
        place = runner.Position();
      }

      const bool falls = Distance(runner.Position(), std::exchange(place, runner.Position())) > 3;
      if (falls) {
        --now[hearts > 1 ? Falls : Hearts];  // a hit that takes the last heart also leads back
        ++player.Seed;
        runner.PawnHealth().FullHeal();
        runner.ActivatePower(Power::CreateFrom(*Table().GetEntryByName("Power_AfterRevive")));
        hearts = runner.Health().HitPointsRemaining();
      }
      now[Hearts] += runner.Health().HitPointsRemaining() - hearts;
      hearts = runner.Health().HitPointsRemaining();
      fell = fell || falls;
      if (!fell) now[Metres] = runner.TotalDistanceRan();
      now[Coins] = run.CoinsCollectedThisRun();
      now[Score] = runner.GetScore();
      now[Eggs] = run.PetEggsCollectedThisRun();
      now[Spared] = spared_;
      now[Calm] -= Enemies::EnemyDirector::Current()->DangerLevel() * FrameTime;
      now[Keystones] = run.PerkChoicesShown + std::min(1.f, Service<ICoinMeter>().NormalizedMeterFillAmount());
      while (runner.TotalDistanceRan() >= 10 * static_cast<float>(figures.size())) figures.push_back(now);
    }
    return figures;
  }

  InputScript hand_;
  double handIsFree_ = 0, nextTap_ = 0;  // game time
  bool holds_ = false;  // a finger
  int spared_ = 0;  // hits that cost no heart
  std::map<std::string, std::array<std::shared_ptr<const PowersTableEntry>, 2>> powers_;  // with and without effects
};

TEST_F(Worth, DISABLED_OfEachThing) {
  ASSERT_TRUE(HubComes());
  OwnEverything();
  const int seed = FromEnvironment("SEED", 1);
  const std::string wanted = " " + FromEnvironment("THINGS", "") + " ";  // names or kinds; none: all
  const auto isWanted = [&](const std::string& word) { return wanted.find(" " + word + " ") != wanted.npos; };
  std::map<Kit, std::vector<Figures>> without;
  for (const Thing& thing : AllThings().List) {
    if (wanted != "  " && !isWanted(thing.Name) && !isWanted(thing.Kind)) continue;
    SCOPED_TRACE(thing.Name);
    const std::vector<Figures> with = Play(thing.With, seed, Stretch);
    std::vector<Figures>& other = without[thing.Without];
    if (other.size() < with.size()) other = Play(thing.Without, seed, 12 * static_cast<float>(with.size()));
    if (HasFailure()) return;
    std::printf("worth|%s|%s|%s|%g|%d", thing.Kind.c_str(), thing.Name.c_str(), thing.Family.c_str(), thing.Rank, seed);
    for (int i = 0; i < Measures; ++i) std::printf("|%g|%g", with.back()[i], other[with.size() - 1][i]);
    std::printf("\n");
    std::fflush(stdout);
  }
}

}  // namespace
}  // namespace Vantor
