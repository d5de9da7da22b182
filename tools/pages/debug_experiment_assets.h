#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor::Tools {

// A picture that the page "Experiments" loads at a touch.
class LoadOnDemandResourceExperimentAsset final : public DataAsset {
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
  LoadOnDemandResourceExperiment ExperimentData;
};

// The experiments that are authored as data. They come first on their page, in this order.
class DebugExperimentsSO final : public DataAsset {
 public:
  static void Describe(TypeBuilder<DebugExperimentsSO>& type) {
    type.Field("SerializedExperiments", &DebugExperimentsSO::SerializedExperiments);
  }
  std::vector<Ref<LoadOnDemandResourceExperimentAsset>> SerializedExperiments;
};

}  // namespace Vantor::Tools
