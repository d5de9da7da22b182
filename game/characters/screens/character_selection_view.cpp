/*
 * Builds the list of runners anew whenever the screen starts to show, and acts on a touch.
 * ShowRunners matches the system's catalog with the screen's assets, puts unlocked runners first
 * and gives each a slot that calls Choose. Announced runners follow at the end, and their slots
 * only open a tooltip. Choose stores the runner in the player's data, as the current or merely the
 * previewed one, and then leads to the runner's page.
 */
#include "game/characters/screens/character_selection_view.h"

#include <algorithm>

#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/account/player/vnt_player_data.h"
#include "game/analytics/companion_events.h"
#include "game/characters/character_selection_flow.h"
#include "game/characters/characters_system.h"
#include "game/characters/screens/character_hub_view.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/pressed_by_enter.h"

namespace Vantor::Characters {

void UI_ViewCharacterSelection::Describe(TypeBuilder<UI_ViewCharacterSelection>& type) {
  type.Base<UIView>()
      .Field("CharactersContainer", &UI_ViewCharacterSelection::CharactersContainer_)
      .Field("SlotTemplate", &UI_ViewCharacterSelection::SlotTemplate_)
      .Field("LockedSlotTemplate", &UI_ViewCharacterSelection::LockedSlotTemplate_)
      .Field("Tooltip", &UI_ViewCharacterSelection::Tooltip_)
      .Field("NavigationBar", &UI_ViewCharacterSelection::NavigationBar_)
      .Field("CharactersAssets", &UI_ViewCharacterSelection::CharactersAssets_)
      .Field("CharacterPreviewData", &UI_ViewCharacterSelection::CharacterPreviewData_);
}

// Without a player, as when a tool shows only this screen, the page keeps its authored samples.
void UI_ViewCharacterSelection::HandleShowStarted() {
  UIView::HandleShowStarted();
  NavigationBar_->SetActive(!CharacterSelectionFlow::Instance().UsingAlternativeFlow);
  if (VNTPlayerData::Instance()) ShowRunners();
}

CharacterSlotWidget& UI_ViewCharacterSelection::AddSlot(bool isOwn) const {
  return PartOf<CharacterSlotWidget>(
      Instantiate(isOwn ? *SlotTemplate_ : *LockedSlotTemplate_, CharactersContainer_.Get()));
}

void UI_ViewCharacterSelection::ShowRunners() {
  // The screen can be shown more than once; without this the slots of the last time would stay
  // beside the new ones.
  CharactersContainer_->DestroyChildren();
  const CharactersSystem& system = CharactersSystem::Instance();
  std::vector<CharacterInstance> runners;
  for (const auto& [id, config] : system.CharactersCatalog()) {
    // A runner without assets is left out here, because his slot is later set up from GetById.
    const auto runner = CharactersAssets_->Contains(id) ? system.TryGetCharacterInstance(id) : std::nullopt;
    if (runner) runners.push_back(*runner);
  }
  // Stable, so both groups keep the catalog's order: locked A, owned B, locked C, owned D become
  // B, D, A, C.
  std::ranges::stable_partition(runners, &CharacterInstance::IsUnlocked);
  const std::string& current = VNTPlayerData::Instance()->CurrentRunnerId();
  for (const CharacterInstance& runner : runners) {
    CharacterSlotWidget& slot = AddSlot(runner.IsUnlocked());
    slot.Owner().SetName(runner.ID());
    slot.Setup(CharactersAssets_->GetById(runner.ID()), runner, runner.ID() == current);
    // The runner is captured by value, since the vector that holds him is gone when a touch comes.
    slot.Button().Clicked.Add(this, [this, runner] { Choose(runner); });
    const auto showToLessons = [&slot](std::string id) {
      slot.Owner().Add<FTUE::FTUEDynamicButtonActionTarget>().Setup(std::move(id), true);
    };
    // Each runner's slot can be found by his id. The current one gets a second target with a fixed
    // name, so a lesson can point at it without knowing who is chosen.
    showToLessons("CharacterSlot_" + runner.ID());
    if (runner.ID() != current) continue;
    showToLessons("CharacterSlot_Active");
    // Only the current runner's slot answers to Enter, so that Enter keeps the choice and goes on
    // to his page.
    slot.Owner().Add<UI::PressedByEnter>();
  }
  if (!CharacterPreviewData_) return;
  for (const auto& preview : CharacterPreviewData_->Characters) Announce(preview);
}

void UI_ViewCharacterSelection::Announce(const CharacterPreviewData::CharacterPreview& preview) {
  CharacterSlotWidget& slot = AddSlot(false);
  slot.SetupComingSoon(preview);
  // The captured reference means the slot object itself and not the local name, so it stays usable
  // after this method returns.
  slot.Button().Clicked.Add(
      this, [this, &slot] { Tooltip_->Show(Vec2(slot.Owner().Position()), "", texts->Find("Misc_ComingSoon")); });
}

void UI_ViewCharacterSelection::Choose(const CharacterInstance& runner) {
  VNTPlayerData& player = *VNTPlayerData::Instance();
  if (runner.IsUnlocked()) {
    Analytics::CharacterSelectEvent event;
    event.CharacterId = runner.ID();
    event.CharacterName = texts->Find(runner.Config().LocalizedNameKey.value_or(runner.ID()));
    // Must be read before ChooseRunner below, or it would name the new runner. Touching the
    // current runner again sends an event in which both ids are the same.
    event.PreviousCharacterId = player.CurrentRunnerId();
    event.Source = "Character Hub";
    event.PlayerLevel = player.PlayerLevel;
    event.CharacterLevel = runner.Level();
    event.LogEvent();
    player.ChooseRunner(runner.ID());
  } else {
    // A locked runner is only looked at: no select event is sent, and ChooseRunner is not called.
    player.SetPreviewedRunnerId(runner.ID());
  }
  // The runner's screen is either open below this one or opened now. In both cases Back must return to this list.
  auto* const page = Manager().GetView<UI_ViewCharacterHub>();
  if (!page) return void(Manager().LoadView(UI::ViewId::CharacterHub));
  // Set before the page takes over, because its EnterLeadsHome reads this flag.
  page->IsFromList = true;
  Manager().GoOnBelow(*this);
}

}  // namespace Vantor::Characters
