/*
 * Connects the default assets and the tag glossary to their data fields and complains when a
 * reference is missing. The getters hand out these references unchecked, so the content check is
 * where a gap shows up.
 */
#include "game/track/themes/nembra_default_assets.h"

#include "framework/objects/service_locator.h"

namespace Ostrel::Nembra::RunnerMode {

void NembraDefaultAssets::Describe(TypeBuilder<NembraDefaultAssets>& type) {
  type.Field("DifficultyTag", &NembraDefaultAssets::DifficultyTag_)
      .Field("MultiLanesTransitionTag", &NembraDefaultAssets::MultiLanesTransitionTag_)
      .Field("MissingStyleMaterial", &NembraDefaultAssets::MissingStyleMaterial_)
      .Field("MissingJumpPadStyleLook", &NembraDefaultAssets::MissingJumpPadStyleLook_)
      .Field("TagGlossary", &NembraDefaultAssets::TagGlossary_);
}

void NembraDefaultAssets::CheckContent(const Reader& reader) const {
  // One missing asset is enough for the complaint, which doesn't say which one it is.
  if (!DifficultyTag_ || !MultiLanesTransitionTag_ || !MissingStyleMaterial_ || !MissingJumpPadStyleLook_ ||
      !TagGlossary_) {
    reader.Complain("every road needs all of these");
  }
}

void TagGlossary::Describe(TypeBuilder<TagGlossary>& type) {
  type.Field("LeftPart", &TagGlossary::LeftPart_)
      .Field("RightPart", &TagGlossary::RightPart_)
      .Field("LinkedPart", &TagGlossary::LinkedPart_);
}

void TagGlossary::CheckContent(const Reader& reader) const {
  if (!LeftPart_ || !RightPart_ || !LinkedPart_) reader.Complain("all three tags must be named");
}

// Resolves the service on each call and dereferences its glossary, so the service must be
// registered and its glossary set before the first call.
TagGlossary& TagGlossary::GetRuntimeInstance() { return *Services().Resolve<NembraDefaultAssets>().TagGlossary(); }

}  // namespace Ostrel::Nembra::RunnerMode
