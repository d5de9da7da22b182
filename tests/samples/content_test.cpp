/*
 * Checks the JSON assets for mistakes that loading one file alone would not show. CrossCheck
 * follows references from one file to another, SaidTwice finds repeated keys and ids, and further
 * tests look at units in texts, labels on screens and tag numbers. Both checkers are first tried
 * on small examples with known mistakes, so that one which finds nothing cannot pass. They work on
 * the text of the files rather than on loaded assets, and gather complaints in a string that must
 * stay empty.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/text.h"
#include "engine/ui/label.h"
#include "framework/events/game_event_system.h"
#include "framework/tags/tag.h"
#include "game/damage/damage_table.h"

namespace {

// Adds the examples of docs/content.md, each under the address that stands before it, and returns their number.
int AddExamples(const std::string& page) {
  int count = 0;
  for (std::size_t at = 0; (at = page.find("\n```json\n", at)) != page.npos; ++count) {
    // The 8 skips the quote mark and "assets/", the 9 the opening fence with its two line breaks.
    // For a block after assets/a/b.json the address becomes a/b. The search then goes on from the
    // closing fence.
    const std::size_t path = page.rfind("`assets/", at) + 8, begin = at + 9, end = page.find("\n```", begin);
    engine::assets->AddText(page.substr(path, page.find(".json`", path) - path), page.substr(begin, end - begin));
    at = end;
  }
  return count;
}

TEST(Content, IsWholeAndSoAreItsExamples) {
  engine::TestGame game;
  // A page that cannot be read counts as empty and gives 0 examples, so the test fails here rather
  // than passing with nothing checked.
  EXPECT_GT(AddExamples(engine::ReadFile(engine::AssetsFolder().parent_path() / "docs/content.md").value_or("")), 5);
  std::string wrong;
  for (const std::string& complaint : engine::assets->Check()) wrong += complaint + "\n";
  EXPECT_EQ(wrong, "");
}

using engine::assets;
using Json = nlohmann::json;

// Checks across files: rows of the damage table, game events and lessons must exist, and weights must not be negative.
class CrossCheck {
 public:
  std::string Wrong;

  // Walks down through records and lists. For a list, items() gives the index as the name, so a
  // place reads like /0/Weight after the address.
  void Look(const Json& data, const std::string& where) {
    for (const auto& [name, value] : data.items()) {
      const std::string place = where + "/" + name;
      if (name == "Weight" && value.is_number() && value.get<double>() < 0) Wrong += place + ": a weight below 0\n";
      const Json* row = name == "DamageType" ? &value : nullptr;
      // A damage row is named either by a plain DamageType number or by the ID inside a record
      // whose name contains Damage. If both fit, the ID is taken.
      if (value.is_object() && value.contains("ID") && name.find("Damage") != name.npos) row = &value["ID"];
      // An ID of 0 passes without a lookup.
      if (row && row->is_number_integer() && *row != 0 && !rows_->GetEntryByID(row->get<int>())) {
        Wrong += place + ": no such row in the damage table\n";
      }
      const bool namesEvent = name == "Event" || name == "GameEvent";
      if (namesEvent && value.is_string() && !IsEvent(value))
        Wrong += place + ": no game event is called " + value.dump() + "\n";
      if (name == "FTUETriggerName" && !assets->Exists("tutorial/" + value.get<std::string>()))
        Wrong += place + ": no lesson is called " + value.dump() + "\n";
      if (value.is_structured()) Look(value, place);
    }
  }

 private:
  using Events = Ostrel::Nembra::GameCore::GameEventSystem;
  // Asking for an unknown name gives it a number instead of failing, so a positive number alone
  // proves nothing. Only numbers below the first one handed out to this checker belong to events
  // known before.
  bool IsEvent(const std::string& name) const {
    const int id = Events::GetEventId(name);
    return id > 0 && id < firstUnused_;
  }

  const Ostrel::Nembra::RunnerMode::DamageTable* rows_ =
      assets->Find<Ostrel::Nembra::RunnerMode::DamageTable>("tables/damage");
  // The start of the game has numbered all events that code reports. Any other name gets a later number.
  const int firstUnused_ = Events::GetEventId("");
};

TEST(Content, NamesRowsAndEventsThatExistAndWeightsThatCanBeDrawn) {
  engine::TestGame game;
  CrossCheck examples;
  examples.Look(Json::parse(R"([
      {"Weight": -1, "CollisionDamageHandle": {"ID": 999}}, {"Weight": 0, "Damage": {"ID": 2}},
      {"Event": "Jmup"}, {"Event": "Jump"}, {"GameEvent": "junctiontaken"}, {"GameEvent": ""},
      {"FTUETriggerName": "firstRunFTUE"}, {"FTUETriggerName": "firstrunFTUE"}])"),
                "");
  // Json sorts the keys of a record, so the complaint about CollisionDamageHandle comes before
  // that about Weight, although Weight is written first.
  EXPECT_EQ(examples.Wrong,
            "/0/CollisionDamageHandle: no such row in the damage table\n/0/Weight: a weight below 0\n"
            "/2/Event: no game event is called \"Jmup\"\n/5/GameEvent: no game event is called \"\"\n"
            "/7/FTUETriggerName: no lesson is called \"firstrunFTUE\"\n");
  CrossCheck files;
  for (const std::string& address : assets->Addresses()) {
    const auto text = engine::ReadFile(engine::AssetsFolder() / (address + ".json"));
    // Addresses without a file of that name in the assets folder are passed over.
    if (text) files.Look(Json::parse(*text), address);
  }
  EXPECT_EQ(files.Wrong, "");
}

// Names keys and ids that occur twice: one of the two texts or looks is never used, and would be edited in vain.
std::string SaidTwice(const std::string& text) {
  std::string twice;
  const auto note = [&](std::set<Json>& known, const Json& word) {
    if (!known.insert(word).second) twice += " " + word.dump();
  };
  std::vector<std::set<Json>> names;  // keys of the surrounding records
  // Repeated keys have to be caught while the text is being read, because the finished value keeps
  // one entry per key.
  const Json whole = Json::parse(text, [&](int, Json::parse_event_t event, const Json& parsed) {
    using enum Json::parse_event_t;
    // A set is opened and closed with its record, so a key may return in an inner record but not
    // in the same one.
    if (event == object_start) names.emplace_back();
    if (event == object_end) names.pop_back();
    if (event == key) note(names.back(), parsed);
    std::set<Json> ids;
    // Ids are compared when a list closes, among its direct elements. At other events the loop
    // goes over a null value, which has no elements. The four names share one set, so an Id 1 and
    // a PowerID 1 in the same list count as a repeat.
    for (const Json& one : event == array_end ? parsed : Json())
      for (const char* name : {"Id", "id", "ID", "PowerID"})
        if (one.is_object() && one.contains(name)) note(ids, one[name]);
    return true;
  });
  return twice;
}

TEST(Content, SaysNothingTwice) {
  engine::TestGame game;
  // The second Id 1 is noted when the list closes, before the outer "a" returns. The "a" and "b"
  // inside the first element belong to other records and cause no complaint.
  EXPECT_EQ(SaidTwice(R"({"a": [{"Id": 1, "b": {"a": 2}}, {"Id": 2}, {"Id": 1}], "b": 0, "a": 0})"), R"( 1 "a")");
  for (const std::string& address : assets->Addresses()) {
    const auto text = engine::ReadFile(engine::AssetsFolder() / (address + ".json"));
    if (text) EXPECT_EQ(SaidTwice(*text), "") << address;
  }
}

TEST(Content, KeepsUnitsBesideTheirNumbers) {
  engine::TestGame game;
  // Finds a digit or closing brace, a plain space and then m or s as a whole word: "5 m" and "{0}
  // s" match, "5 min" does not. The parts on both sides stretch the match to the surrounding
  // quotes, so that the message shows the whole text.
  const std::regex unitThatCanStandAlone("[^\"]*[0-9}] [ms]\\b[^\"]*");
  for (const std::string& address : assets->WithLabel("texts")) {
    const std::string texts = engine::ReadFile(engine::AssetsFolder() / (address + ".json")).value();
    std::smatch found;
    EXPECT_FALSE(std::regex_search(texts, found, unitThatCanStandAlone)) << found.str() << " needs a \\u00a0 there";
  }
}

TEST(Content, HasATextForEachKeyOnAScreen) {
  engine::TestGame game;
  for (const std::string& address : assets->Addresses()) {
    const auto* const screen = address.starts_with("ui/") ? assets->Find<engine::SceneObject>(address) : nullptr;
    if (!screen) continue;
    for (engine::Label* const label : screen->FindAllInChildren<engine::Label>(engine::Which::All)) {
      // The screen is taken as an asset and not put into a scene, so the test asks for the
      // translation itself.
      label->Translate();
      EXPECT_FALSE(engine::Contains(label->Text(), "no translation")) << label->Owner().Path() << ": " << label->Text();
    }
  }
}

// The road compares tags by their numbers.
TEST(Content, GivesEachTagANumberOfItsOwn) {
  using namespace Ostrel::Nembra::GameCore;
  engine::TestGame game;
  TagNamesRegistryAsset::LoadAtStart();
  game.Frames(2);
  for (const std::string& address : assets->Addresses()) {
    const auto* const tag = address.starts_with("tags/") ? assets->Find<Tag>(address) : nullptr;
    if (!tag) continue;
    // The registry gives one name for a number. If two tags with different names share a number,
    // at least one of them fails here.
    EXPECT_EQ(TagNamesRegistryAsset::GetName(tag->SerialInteger()), tag->Name())
        << address << " needs a free number, and its line in tags/tag_names_registry";
  }
}

}  // namespace
