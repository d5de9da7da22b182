#pragma once
#include "engine/routines/task.h"
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/season/battle_pass_data.h"

namespace Vantor::BattlePass {

class BattlePassService;
struct Pass;

// The season's button in the hub. Hidden before the season is unlocked.
class BattlePassWidget final : public Component {
 public:
  static void Describe(TypeBuilder<BattlePassWidget>& type);
  void OnCreate() override;
  void OnEnable() override { UpdateContent(); }

 private:
  void UpdateContent();
  void SetHidden(bool hidden);
  void UpdateTimer(const BattlePassService& seasons, const Pass& pass);
  Task<> OnButtonClicked();

  Ref<Button> Button_;
  Ref<engine::CanvasGroup> CanvasGroup_;  // of all visible parts
  Ref<SceneObject> CallToAction_;
  Ref<engine::Image> ProgressFill_, Background_, FeaturedCharacter_;
  Ref<Label> LevelText_, NameText_, ProgressText_;
  Ref<Label> RemainingTimeText_;  // its parent is hidden once the season is over
  Ref<BattlePassData> SeasonAssets_;
  Tween fading_;
  bool isHidden_ = true;
};

}  // namespace Vantor::BattlePass
