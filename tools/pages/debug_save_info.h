#pragma once
#include <string>

#include "engine/ui/label.h"
#include "framework/objects/scene_singleton.h"
#include "game/names.h"

namespace Vantor::Tools {

// A label for what any part of the game tells about saving.
class DebugSaveInfo final : public SceneSingleton<DebugSaveInfo> {
 public:
  static void Describe(TypeBuilder<DebugSaveInfo>& type) { type.Field("SaveInfoText", &DebugSaveInfo::SaveInfoText_); }
  void SendInfoToDebugText(std::string info) { SaveInfoText_->SetText(std::move(info)); }

 private:
  Ref<Label> SaveInfoText_;
};

}  // namespace Vantor::Tools
