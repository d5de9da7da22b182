/*
 * Connects what a cinematic asks for with what a participant offers, through an identifier set on
 * both sides. A target wraps the offered object, and a binding holds the placeholder that this
 * object replaces. Rebind(Object*) checks the class and hands over to the typed Rebind; for a
 * timeline the way leads on through SetBinding to the track of that name in PlayableDirector_.
 */
#pragma once
#include <string>

#include "engine/animation/animator.h"
#include "engine/animation/timeline_player.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "framework/tags/identifier.h"

namespace Ostrel::Nembra::GameCore {

// ---- what a participant offers ----

class CinematicBindingTarget : public Component {
 public:
  static void Describe(TypeBuilder<CinematicBindingTarget>& type) {
    type.Field("BindingId", &CinematicBindingTarget::BindingId_);
  }
  const Ref<Identifier>& BindingId() const { return BindingId_; }
  virtual Object* GetGenericValue() const = 0;

 private:
  Ref<Identifier> BindingId_;  // cinematics find the target by this identifier
};

// T must derive from Object, because GetGenericValue returns the pointer as an Object*.
template <class T>
class CinematicBindingTargetOf : public CinematicBindingTarget {
 public:
  static void Describe(TypeBuilder<CinematicBindingTargetOf>& type) {
    // The type of the builder depends on T, so the word template is needed for the < after Base to
    // open an argument list.
    type.template Base<CinematicBindingTarget>().Field("CinematicValue", &CinematicBindingTargetOf::CinematicValue_);
  }
  Object* GetGenericValue() const override { return CinematicValue_.Get(); }
  T* GetTypedValue() const { return CinematicValue_.Get(); }

 private:
  Ref<T> CinematicValue_;
};
class CinematicBindingTargetAnimator final : public CinematicBindingTargetOf<Animator> {};
class CinematicBindingTargetTransform final : public CinematicBindingTargetOf<SceneObject> {};

// ---- what a cinematic asks for ----

class CinematicBinding : public Component {
 public:
  static void Describe(TypeBuilder<CinematicBinding>& type) { type.Field("BindingID", &CinematicBinding::BindingID_); }
  const Ref<Identifier>& BindingKey() const { return BindingID_; }
  virtual void Release() = 0;  // also called when nothing was bound
  virtual void Rebind(Object* toBind) = 0;

 private:
  Ref<Identifier> BindingID_;
};

// TTarget is the placeholder in the cinematic, TValue the class of the binding target that replaces it.
template <class TTarget, class TValue>
class CinematicBindingOf : public CinematicBinding {
 public:
  static void Describe(TypeBuilder<CinematicBindingOf>& type) {
    type.template Base<CinematicBinding>().Field("BindingTarget", &CinematicBindingOf::BindingTarget_);
  }
  const TTarget& Target() const { return BindingTarget_; }

  // Null passes through as null. If a CinematicBindingTargetAnimator is expected and a
  // CinematicBindingTargetTransform arrives, the cast gives null although toBind is not, so this
  // throws before anything is bound; Cinematic::Play then releases the bindings and passes the
  // exception on.
  void Rebind(Object* toBind) final {
    TValue* const value = dynamic_cast<TValue*>(toBind);
    if (toBind && !value) {
      const auto* component = dynamic_cast<Component*>(toBind);
      const std::string text =
          Format("An invalid cast was performed between {0} and {1} with the provided Identifier {2}", NameOf<TValue>(),
                 component ? component->Type().Name : toBind->Name(), BindingKey() ? BindingKey()->Name() : "");
      LogError(text, this);
      throw InvalidCast(text);
    }
    // The static type TValue* selects the typed overload; with toBind this method would call
    // itself without end.
    Rebind(value);
  }
  virtual void Rebind(TValue* toBind) = 0;
  virtual void SetBinding(const TTarget& target, TValue* toBind) = 0;

 private:
  TTarget BindingTarget_{};  // the placeholder in the cinematic
};

// Lets a track of the cinematic's timeline move what a participant offers.
template <class TCinematicTarget>
class TimelineTrackBinding : public CinematicBindingOf<std::string, TCinematicTarget> {
 public:
  static void Describe(TypeBuilder<TimelineTrackBinding>& type) {
    type.template Base<CinematicBindingOf<std::string, TCinematicTarget>>().Field(
        "PlayableDirector", &TimelineTrackBinding::PlayableDirector_);
  }
  using CinematicBindingOf<std::string, TCinematicTarget>::Rebind;
  // The using line above keeps Rebind(Object*) visible, which this overload would otherwise hide.
  // Target() needs this-> because the base class depends on the template parameter.
  void Rebind(TCinematicTarget* toBind) override { SetBinding(this->Target(), toBind); }
  void SetBinding(const std::string& trackName, TCinematicTarget* toBind) override {
    // The track gets the object inside the target, not the target component.
    SetTrackBinding(trackName, toBind ? toBind->GetGenericValue() : nullptr);
  }

  void SetTrackBinding(const std::string& trackName, Object* bindingObject) {
    // A name that fits no track changes nothing and reports nothing, so a track renamed in the
    // timeline needs the same new name in BindingTarget.
    if (const Timeline::Track* track = GetBindingByName(trackName))
      PlayableDirector_->SetBinding(*track, bindingObject);
  }
  void ClearBinding() {
    if (const Timeline::Track* track = GetBindingByName(this->Target())) PlayableDirector_->ClearBinding(*track);
  }
  // The result points into the asset's own track list, so callers use it at once and do not keep
  // it. Names must match exactly, and the first of two equal names wins.
  const Timeline::Track* GetBindingByName(const std::string& trackName) const {  // null when no track has that name
    if (!PlayableDirector_ || !PlayableDirector_->Asset) return nullptr;
    for (const Timeline::Track& track : PlayableDirector_->Asset->Tracks) {
      if (track.Name == trackName) return &track;
    }
    return nullptr;
  }

 private:
  Ref<TimelinePlayer> PlayableDirector_;
};

class TimelineTrackAnimatorBinding final : public TimelineTrackBinding<CinematicBindingTargetAnimator> {
 public:
  // Finds the track by its name again, since no pointer to it was kept, and so also works when
  // Rebind was not called before.
  void Release() override { ClearBinding(); }
};

}  // namespace Ostrel::Nembra::GameCore
