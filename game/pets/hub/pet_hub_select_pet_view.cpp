/*
 * Lists the pets of the backpack as cards and raises PetSelected when the player touches one that
 * is not equipped. Each Show fills the list anew, scrolls to its top and starts the cards'
 * entrance again.
 */
#include "game/pets/hub/pet_hub_select_pet_view.h"

#include <algorithm>

#include "engine/ui/scroll_view.h"
#include "game/account/player/vnt_player_data.h"
#include "game/pets/pet.h"
#include "game/ui/widgets/fill_list.h"

namespace Vantor::UI {

void PetHub_SelectPetView::Describe(TypeBuilder<PetHub_SelectPetView>& type) {
  type.Field("Cards", &PetHub_SelectPetView::Cards_)
      .Field("PetTemplate", &PetHub_SelectPetView::PetTemplate_)
      .Operation("OnOutroAnimFinished", &PetHub_SelectPetView::OnOutroAnimFinished);
}

void PetHub_SelectPetView::Show(UI_Tooltip* tooltip) {
  std::vector<VNTBackpack::PetPtr> pets = VNTPlayerData::Instance()->Backpack().Pets();
  // Moves the equipped pet to the front and keeps the order of the others: A, B, C with C equipped
  // becomes C, A, B.
  std::ranges::stable_partition(pets, [](const auto& pet) { return pet->IsEquipped(); });
  std::vector<IPetInfoCard*> cards;
  FillList<PetInfoCard>(*Cards_, PetTemplate_->Owner(), pets,
                        [&, this](PetInfoCard& card, const VNTBackpack::PetPtr& pet) {
                          card.Show(pet, tooltip, true);
                          if (pet->IsEquipped()) card.Select();
                          card.SelectButton().Clicked.Add(this, [this, pet] {
                            // Asked at the touch and not while filling the list, because the pet
                            // may have been equipped since.
                            if (!pet->IsEquipped()) PetSelected(pet);
                          });
                          cards.push_back(&card);
                        });
  Cards_->FindInParents<ScrollView>()->SetVerticalPosition(1);
  IntroSequence_.Kill();
  IntroSequence_ = PetHubUtils::CreatePetCardsIntroSequence(cards);
}

}  // namespace Vantor::UI
