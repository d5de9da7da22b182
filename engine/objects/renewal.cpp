/*
 * Brings a used copy back to the state of its source through pairs of own and source parts. The
 * pairs are taken once, when the component is added. Renew walks them later: first the components,
 * while references are matched, then the objects. Whatever found no partner is left as it is.
 */
#include "engine/objects/renewal.h"

#include <algorithm>

namespace engine {

Renewal& Renewal::AddTo(SceneObject& copy, const SceneObject& source) {
  return copy.Add<Renewal>([&](Renewal& renewal) { renewal.Note(copy, source); });
}

// Pairs the parts of both trees by their order. What the copy added to itself in OnCreate comes behind the copied parts
// or has another name.
void Renewal::Note(SceneObject& own, const SceneObject& source) {
  // Only the outermost call finds the list empty, so the copy itself is stored without a parent.
  parts_.push_back({&own, &source, parts_.empty() ? nullptr : own.Parent()});
  std::size_t next = 0;
  for (const Component* original : source.Components()) {
    if (original->Destroyed()) continue;
    while (next < own.Components().size() && own.Components()[next]->Destroyed()) ++next;
    if (next == own.Components().size()) break;
    Component* const copy = own.Components()[next++];
    // A slot with another type stays unpaired, but both lists have advanced, so later slots still
    // meet by position.
    if (&copy->Type() == &original->Type()) behaviours_.push_back({copy, original});
  }
  int index = 0;
  source.EachChild([&](const SceneObject& original) {
    // Both sides skip destroyed children: after A and a destroyed B, C has index 1.
    SceneObject* const copy = own.Child(index++);
    if (copy && copy->Name() == original.Name()) Note(*copy, original);
  });
}

void Renewal::Match(bool on) const {
  const auto match = [on](const auto& pair) {
    if (pair.Source) Copier::Match(*pair.Source, on ? pair.Own.Get() : nullptr);
  };
  std::ranges::for_each(parts_, match);
  std::ranges::for_each(behaviours_, match);
}

bool Renewal::Whole() const {
  return std::ranges::all_of(
             parts_,
             [](const Part& part) { return part.Own && (!part.Parent || part.Own->Parent() == part.Parent.Get()); }) &&
         std::ranges::all_of(behaviours_, [](const Behaviour& behaviour) { return static_cast<bool>(behaviour.Own); });
}

void Renewal::Renew() const {
  {
    // The destructor ends the matching even when OnRenew throws.
    const struct Matched {
      explicit Matched(const Renewal& renewal) : Of(renewal) { Of.Match(true); }
      ~Matched() { Of.Match(false); }
      const Renewal& Of;
    } matched(*this);
    for (const auto& [own, source] : behaviours_) {
      if (!own || !source) continue;
      own->SetEnabled(source->Enabled());
      own->OnRenew(*source);
    }
  }
  for (const auto& [own, source, parent] : parts_) {
    if (!own || !source) continue;
    own->SetLayer(source->Layer());
    own->SetTag(source->Tag());
    // The bindings refer into parts_, so equal addresses mean the copy itself, whose pose, scale
    // and active flag stay.
    if (&own == &parts_[0].Own) continue;
    own->SetLocalPose(source->LocalPosition(), source->LocalRotation());
    own->SetLocalScale(source->LocalScale());
    own->SetActive(source->ActiveItself());
  }
}

}  // namespace engine
