/*
 * Reaches a component's private field and methods through the names given in Describe, then finds
 * fields by attribute and calls a group of methods on several objects. Types are checked strictly:
 * a wrong value, argument list or result type throws TypeMismatchException, and an unknown name
 * throws InvalidArgument.
 */
#include "framework/events/reflection.h"

#include <gmock/gmock.h>

#include "engine/loop/test_game.h"

namespace Ostrel::Nembra::Utilities {
namespace {

class Lantern final : public Component {
 public:
  static void Describe(TypeBuilder<Lantern>& type) {
    // These names are what lookups use, so the field is "Oil", not Oil_.
    type.Field("Oil", &Lantern::Oil_).Operation("Fill", &Lantern::Fill).Operation("Light", &Lantern::Light);
  }

 private:
  float Fill(float oil) { return Oil_ += oil; }
  void Light() {
    // Takes the oil before it checks, so a failed call still lowers the amount.
    if (--Oil_ < 0) throw InvalidOperation("no oil");
  }
  float Oil_ = 1;
};

TEST(Reflection, ReachesPrivateMembersByNameAndType) {
  engine::Register<Lantern>("TestLantern");
  TestGame game;
  Lantern &lantern = game.Add<Lantern>(), &other = game.Add<Lantern>();
  ReflectionHelper::SetNonPublicValue(lantern, "Oil", 2.5f);
  // 2.5 + 1 = 3.5, returned and also kept in the field.
  EXPECT_EQ(ReflectionHelper::InvokeNonPublicMethod<float>(lantern, "Fill", 1.f), 3.5f);
  EXPECT_EQ(ReflectionHelper::GetNonPublicValue<float>(lantern, "Oil"), 3.5f);
  EXPECT_THROW(ReflectionHelper::GetNonPublicValue<std::string>(lantern, "Oil"), TypeMismatchException);
  EXPECT_THROW(ReflectionHelper::SetNonPublicValue(lantern, "Oil", std::string("much")), TypeMismatchException);
  EXPECT_THROW(ReflectionHelper::InvokeNonPublicMethod(lantern, "Fill"), TypeMismatchException);
  EXPECT_THROW(ReflectionHelper::InvokeNonPublicMethod<int>(lantern, "Fill", 0.f), TypeMismatchException);
  EXPECT_THROW(ReflectionHelper::GetNonPublicValue<float>(lantern, "Wick"), InvalidArgument);

  ReflectionHelper::SetAttribute<Lantern>("Oil", std::string("litres"));
  const auto marked = ReflectionHelper::GetAllFieldsWithAttribute<std::string>(TypeOf<Lantern>());
  ASSERT_EQ(marked.size(), 1);
  EXPECT_EQ(marked[0].FieldInfo->Name + " in " + marked[0].Attribute, "Oil in litres");
  // Attributes are told apart by type: the field has a string, so asking for an int finds nothing.
  EXPECT_FALSE(ReflectionHelper::HasAttribute<int>(*marked[0].FieldInfo));

  MethodInfoGroup all;
  all.InstanceProvider = [&](const TypeInfo&) { return std::vector<Object*>{&other, &lantern}; };
  for (int times = 0; times < 2; ++times) all.Append(ReflectionHelper::GetNonPublicMethod(lantern, "Light"));
  // Light runs twice on each lantern. The other goes from 1 to 0 and then fails, giving one
  // message; this one goes from 3.5 to 1.5. A failure does not keep the remaining calls from
  // running.
  EXPECT_THAT(all.InvokeAllCallbacks(), testing::ElementsAre("no oil"));
  EXPECT_EQ(ReflectionHelper::GetNonPublicValue<float>(lantern, "Oil"), 1.5f);
}

}  // namespace
}  // namespace Ostrel::Nembra::Utilities
