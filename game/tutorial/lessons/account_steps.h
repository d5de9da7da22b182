#pragma once
#include "game/tutorial/ftue_sequence_data.h"

// Steps of lessons that give the player something. Used only from data.
namespace Vantor::FTUE {

class AssertOwnPetCodeStep final : public ICustomCodeStep {
 public:
  static void Describe(TypeBuilder<AssertOwnPetCodeStep>& type);
  Routine Execute() override;

 private:
  std::string PetToGive_;  // item id of the pet that a player without pets gets; it is also made his active pet
};

// The pet joins the current run at once.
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
  int LevelRequired_ = 2;  // account level; a player below it gets the missing experience
};

class RunAccountXPOverrideCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<RunAccountXPOverrideCodeStep>& type);

 private:
  void Do() override;
  bool GrantLevelUp_ = false;  // the run earns the experience for the next level
  int ExperienceToGrant_ = 0;  // used without GrantLevelUp
};

}  // namespace Vantor::FTUE
