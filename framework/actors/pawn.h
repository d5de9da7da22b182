#pragma once
#include <bitset>
#include <vector>

#include "engine/objects/component.h"
#include "framework/actors/camera_user.h"
#include "framework/actors/controller.h"

namespace Ostrel::Nembra::GameCore {

// What a pawn should do in a frame. Derived pawns have a record of their own.
class BasePawnActions {
 public:
  virtual ~BasePawnActions() = default;
  virtual void ConsolidateActions(const BasePawnActions& /*other*/) {}  // merges the other's actions into these
};

// The actions of one frame, from an enumeration with values from 0 to Values - 1.
template <class T, int Values>
class TypedPawnActions : public BasePawnActions {
 public:
  static constexpr int Count = Values;

  void ConsolidateActions(const BasePawnActions& other) override {
    if (const auto* same = dynamic_cast<const TypedPawnActions*>(&other)) current_ |= same->current_;
  }
  bool operator[](T action) const { return current_[static_cast<int>(action)]; }
  virtual void Set(T action, bool value = true) { current_[static_cast<int>(action)] = value; }
  void ClearActions() { current_.reset(); }
  bool ShouldPerformAnyAction() const { return current_.any(); }

 protected:
  std::bitset<Values> current_;
};

// A character under control: each frame it asks its controllers, merges their actions with its default ones, and acts.
class Pawn : public Component, public IControllable<BasePawnActions>, public ICameraUser {
 public:
  using PawnController = IController<BasePawnActions>;

  int UniqueID() const { return uniqueID_; }
  bool Paused() const override { return paused_; }  // while paused no controller thinks
  void SetPaused(bool paused) override { paused_ = paused; }
  PawnController* Controller() const final {
    return controllerStack_.empty() ? nullptr : controllerStack_.back().get();
  }
  void PushController(std::shared_ptr<PawnController> controller) final {
    controllerStack_.push_back(std::move(controller));
  }
  Ref<GameCore::BaseCamera> BaseCamera() const final { return camera_; }
  void SetBaseCamera(Ref<GameCore::BaseCamera> camera) final { camera_ = camera; }
  bool HasCameraAssigned() const final { return static_cast<bool>(camera_); }

  void OnUpdate() override;  // an override must call this one

 protected:
  void SetUniqueID(int id) { uniqueID_ = id; }
  virtual void Act(BasePawnActions& actions) = 0;
  virtual BasePawnActions& ConsolidateActions(const std::vector<BasePawnActions*>& actionsList) = 0;
  virtual BasePawnActions& GetDefaultActions() = 0;

 private:
  void Think();

  int uniqueID_ = 0;
  bool paused_ = false;
  std::vector<BasePawnActions*> actions_;  // the actions that controllers have asked for in this frame
  std::vector<std::shared_ptr<PawnController>> controllerStack_;  // the last one is in charge
  // Controllers that have finished in this frame, kept since their action records are still needed.
  std::vector<std::shared_ptr<PawnController>> finished_;
  Ref<GameCore::BaseCamera> camera_;
};

}  // namespace Ostrel::Nembra::GameCore
