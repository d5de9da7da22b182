#pragma once
#include "engine/ui/sprite.h"
#include "game/tutorial/ftue_sequence_data.h"
#include "game/tutorial/lessons/fullscreen_video_view.h"
#include "game/ui/framework/view_id.h"

// Steps of lessons that deal with screens and popups. Used only from data.
namespace Vantor::FTUE {

class PopUpInfo final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PopUpInfo>& type);

  std::string TitleKey, DescriptionKey, DismissButtonKey;  // text keys
  Ref<Sprite> Image;
};

class ShowPopupCodeStep final : public ICustomCodeStep {  // waits until the player closes the popup
 public:
  static void Describe(TypeBuilder<ShowPopupCodeStep>& type);
  Routine Execute() override;

 private:
  Ref<PopUpInfo> Info_;
};

class WaitForDialogCodeStep final : public ICustomCodeStep {  // pauses the game until the player closes the dialog
 public:
  static void Describe(TypeBuilder<WaitForDialogCodeStep>& type);
  Routine Execute() override;

 private:
  std::string Message_;
};

class PlayVideoCodeStep final : public ICustomCodeStep {  // pauses the game until the video ends
 public:
  static void Describe(TypeBuilder<PlayVideoCodeStep>& type);
  Routine Execute() override;

 private:
  Ref<VideoClip> Clip_;
};

class ToggleUICodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<ToggleUICodeStep>& type);

 private:
  void Do() override { Set(ToggleEnable_); }
  void PutBack() override {
    if (!ToggleEnable_) Set(true);
  }
  void Set(bool shown) const;
  std::vector<UI::ViewId> UIsToToggle_;
  bool ToggleEnable_ = false;
};

class UIButtonNavigationCodeStep final : public QuickCodeStep {  // presses the lesson's current target
  void Do() override;
};

}  // namespace Vantor::FTUE
