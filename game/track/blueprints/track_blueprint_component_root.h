#pragma once
#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// A component of a stretch that is told before the stretch is destroyed.
class ITrackBlueprintComponentRoot {
 public:
  virtual ~ITrackBlueprintComponentRoot() = default;
  virtual bool CanStripAtEditorTime() const = 0;  // whether tools may remove it from a stretch that they store
  virtual void PreDestroy() = 0;
};

class TrackBlueprintComponentRootDefault final : public Component, public ITrackBlueprintComponentRoot {
 public:
  bool CanStripAtEditorTime() const override { return true; }
  void PreDestroy() override {}
};

}  // namespace Ostrel::Nembra::RunnerMode
