/*
 * Calculates a number from a base value and a sorted list of links. The value of each link is a
 * chain of its own, so stacking a modifier changes that inner chain and Evaluate works
 * recursively. Link hands out the ids by which the other methods find a link again.
 */
#include "game/powers/modifiers/modifier_chain.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<AttributeModifier> NamesOf(AttributeModifier) {
  using enum AttributeModifier;
  static constexpr std::pair<std::string_view, AttributeModifier> names[] = {
      {"Constant", Constant}, {"PercentBase", PercentBase}, {"PercentTotalModified", PercentTotalModified}};
  return names;
}

int ModifierChain::Link(AttributeModifier modifier, float value) {
  // Inserts behind the links of the same kind, which keeps the order that Evaluate relies on.
  const auto place = std::ranges::upper_bound(links_, modifier, {}, &ModifierLink::Modifier);
  links_.insert(place, {nextLinkId_, modifier, std::make_unique<ModifierChain>(value), {}});
  return nextLinkId_++;
}

ModifierChain::ModifierLink& ModifierChain::Find(int linkId, const char* purpose) {
  // The list is sorted by kind, not by ID, so this has to be a linear search.
  const auto found = std::ranges::find(links_, linkId, &ModifierLink::ID);
  if (found != links_.end()) return *found;
  throw InvalidArgument(Format("Cannot {0} non - existent link with ID {1}", purpose, linkId));
}

// Turns the found reference into an index for erase. An unknown id throws before anything is
// removed.
void ModifierChain::Unlink(int linkId) { links_.erase(links_.begin() + (&Find(linkId, "remove") - links_.data())); }
void ModifierChain::UpdateLink(int linkId, AttributeModifier modifier, float value) {
  ModifierLink& link = Find(linkId, "update");
  // A link of value 2 with a stacked Constant of 3 then counts as 5.
  link.Stacked.push_back(link.Value->Link(modifier, value));
}
void ModifierChain::DecrementLink(int linkId) {
  ModifierLink& link = Find(linkId, "decrement");
  // The link's first value is not a stacked one; only Unlink removes it.
  if (link.Stacked.empty()) return;
  link.Value->Unlink(link.Stacked.back());
  link.Stacked.pop_back();
}

float ModifierChain::Evaluate() const {
  float result = baseValue_;
  // Base 10 with Constant 5, PercentBase 0.5 and PercentTotalModified 2 goes from 10 to 15, to 20
  // and to 40. PercentBase takes its share of the 10, not of the 15.
  for (const ModifierLink& link : links_) {
    const float value = link.Value->Evaluate();
    switch (link.Modifier) {
      case AttributeModifier::Constant: result += value; continue;
      case AttributeModifier::PercentBase: result += value * baseValue_; continue;
      case AttributeModifier::PercentTotalModified: result *= value; continue;
    }
    throw NotImplemented(
        Format("No corresponding case exists in ModifierChain for attribute modifier {0}. Make sure a case is provided "
               "for each AttributeModifier entry",
               link.Modifier));
  }
  return result;
}

}  // namespace Ostrel::Nembra::RunnerMode
