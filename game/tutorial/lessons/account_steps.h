#pragma once
#include "game/tutorial/ftue_sequence_data.h"

// What lessons give the player. Only data names these classes.
namespace Vantor::FTUE {

class AssertOwnPetCodeStep final : public ICustomCodeStep {
 public:
  static void Describe(TypeBuilder<AssertOwnPetCodeStep>& type);
  Routine Execute() override;

 private:
  std::string PetToGive_;  // item, for who has no pet yet; it comes along
};

// The pet is in the run at once.
class GivePetFtueStep final : public ICustomCodeStep {
 public:
  static void Describe(TypeBuilder<GivePetFtueStep>& type);
  Routine Execute() override;

 private:
  std::string PetID_;
};

class AssertPlayerIsLevelCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<AssertPlayerIsLevelCodeStep>& type);

 private:
  void Do() override;
  int LevelRequired_ = 2;  // of the account; who is below it gets the experience that he lacks
};

class RunAccountXPOverrideCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<RunAccountXPOverrideCodeStep>& type);

 private:
  void Do() override;
  bool GrantLevelUp_ = false;  // the run brings what the next level needs
  int ExperienceToGrant_ = 0;  // else this much
};

}  // namespace Vantor::FTUE
