#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor::Tools {

// Something that the page "Experiments" does at a touch.
class DebugExperimentAsset : public DataAsset {
 public:
  virtual std::string ExperimentName() const = 0;
  virtual Task<> Run() const = 0;
};

// Loads a picture.
class LoadOnDemandResourceExperimentAsset final : public DebugExperimentAsset {
 public:
  struct LoadOnDemandResourceExperiment {
    std::string TestImagePath;  // the picture's address
    std::string TestSpriteAssetName;  // its name in the page's words

    static void Describe(TypeBuilder<LoadOnDemandResourceExperiment>& type) {
      type.Field("TestImagePath", &LoadOnDemandResourceExperiment::TestImagePath)
          .Field("TestSpriteAssetName", &LoadOnDemandResourceExperiment::TestSpriteAssetName);
    }
  };

  static void Describe(TypeBuilder<LoadOnDemandResourceExperimentAsset>& type) {
    type.Field("ExperimentData", &LoadOnDemandResourceExperimentAsset::ExperimentData);
  }
  std::string ExperimentName() const override { return "Load Remote Content: " + ExperimentData.TestSpriteAssetName; }
  Task<> Run() const override;
  LoadOnDemandResourceExperiment ExperimentData;
};

// Switches the runner's shadow on or off.
class ToggleRealtimeShadowExperimentAsset final : public DebugExperimentAsset {
 public:
  struct ToggleRealtimeShadowExperiment {
    static void Describe(TypeBuilder<ToggleRealtimeShadowExperiment>&) {}
    void Run() const;
  };

  static void Describe(TypeBuilder<ToggleRealtimeShadowExperimentAsset>& type) {
    type.Field("ExperimentData", &ToggleRealtimeShadowExperimentAsset::ExperimentData);
  }
  std::string ExperimentName() const override { return "Toggle Realtime Shadow"; }
  Task<> Run() const override;
  ToggleRealtimeShadowExperiment ExperimentData;
};

// The experiments that are authored as data. They come first on their page, in this order.
class DebugExperimentsSO final : public DataAsset {
 public:
  static void Describe(TypeBuilder<DebugExperimentsSO>& type) {
    type.Field("SerializedExperiments", &DebugExperimentsSO::SerializedExperiments);
  }
  std::vector<Ref<DebugExperimentAsset>> SerializedExperiments;
};

}  // namespace Vantor::Tools
