/*
 * Maps the address of a piece to its style, with one map for looks and a separate one for
 * dividers, so a piece can have an entry in both. The keys are bare pointers: a piece has to stay
 * alive and in place while its entries are used.
 */
#pragma once
#include <unordered_map>

#include "engine/errors/errors.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

// Stores styles for tools that have no stretch. Each piece gets its style once.
class SimpleStyleSource final : public IStyleSource {
 public:
  bool HasStyle(const ICanBeStyled& part) const override { return styles_.contains(&part); }
  void SetStyle(const ICanBeStyled& part, std::shared_ptr<Style::IStyleSpecification> style) override {
    Add(styles_, part, std::move(style));
  }
  // For a piece without a style, at throws std::out_of_range; ask HasStyle first if in doubt.
  Style::IStyleSpecification& GetStyle(const ICanBeStyled& part) const override { return *styles_.at(&part); }
  bool HasDividerStyle(const ICanBeStyled& part) const override { return dividerStyles_.contains(&part); }
  void StyleDivider(const ICanBeStyled& part, Ref<Style> style) override { Add(dividerStyles_, part, style); }
  Ref<Style> GetDividerStyle(const ICanBeStyled& part) const override { return dividerStyles_.at(&part); }
  void ApplyTheme(const Ref<SegmentTheme>&, IRandomNumberGenerator&) override {
    throw NotImplemented("Only a stretch knows its pieces");
  }
  void Clear() {
    styles_.clear();
    dividerStyles_.clear();
  }

 private:
  template <class T>
  static void Add(std::unordered_map<const ICanBeStyled*, T>& to, const ICanBeStyled& part, T style) {
    // If the piece has an entry already, emplace reports false and leaves that entry as it was, so
    // the first style survives the exception.
    if (!to.emplace(&part, std::move(style)).second) throw InvalidArgument(part.Name() + " has a style already");
  }

  std::unordered_map<const ICanBeStyled*, std::shared_ptr<Style::IStyleSpecification>> styles_;
  std::unordered_map<const ICanBeStyled*, Ref<Style>> dividerStyles_;
};

}  // namespace Ostrel::Nembra::RunnerMode
