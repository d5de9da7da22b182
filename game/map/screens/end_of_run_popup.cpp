/*
 * Writes the numbers of a run into the popup's texts and tints its title with the colour of the
 * region.
 */
#include "game/map/screens/end_of_run_popup.h"

#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/ui/text/texts.h"
#include "game/account/records/scout_save_data.h"

namespace Vantor::UI {

void EndOfRunPopup::Describe(TypeBuilder<EndOfRunPopup>& type) {
  type.Base<UIView>()
      .Field("ScoreText", &EndOfRunPopup::ScoreText_)
      .Field("DistanceText", &EndOfRunPopup::DistanceText_)
      .Field("TitleBackground", &EndOfRunPopup::TitleBackground_)
      .Operation("PressClose", &EndOfRunPopup::PressClose);
}

void EndOfRunPopup::Initialize(const ExplorationScoutMode::ExplorationScoutRunnerResults& run, Colour region) {
  // Ties go to the even neighbour, so a score of 2.5 is shown as 2 and one of 3.5 as 4.
  ScoreText_->SetText(Format(texts->Find("MapRun_Score"), RoundHalfToEven(run.Score)));
  DistanceText_->SetText(Format(texts->Find("MapRun_Distance"), RoundHalfToEven(run.ExplorationPointsGained)));
  TitleBackground_->SetColour(region);
}

}  // namespace Vantor::UI
