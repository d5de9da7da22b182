/*
 * Checks the defaults a talent gives when its texts come from a small table made here: name and
 * attribute repeat the kind, and the description is a fixed phrase.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/ui/text/texts.h"
#include "game/talents/talent_upgrades_settings.h"

namespace Vantor::TalentUpgrades {
namespace {

TEST(Talent, WithoutTextsIsNamedAfterItsKind) {
  const TestGame game;
  assets->AddText("texts/test",
                  R"({"guid": "1", "type": "StringTable", "labels": ["texts"], "Language": "xx", "Texts": {
      "Talent_Pets_Danger": "", "Talent_Pets_Danger_DESCRIPTION": "", "Talent_Pets_Danger_Attribute": ""}})");
  // The same code as in the table's Language field, so that this table is the one consulted.
  texts->SetLanguage("xx");
  const Talent talent = MakeOwned<TalentUpgradesSettings>()->Find(TalentUpdateType::Pets_Danger);
  EXPECT_EQ(talent.DefaultName(), "Pets_Danger");
  EXPECT_EQ(talent.DefaultDescription(), "DEFAULT DESCRIPTION");
  EXPECT_EQ(talent.DefaultAttribute(), "Pets_Danger");
}

}  // namespace
}  // namespace Vantor::TalentUpgrades
