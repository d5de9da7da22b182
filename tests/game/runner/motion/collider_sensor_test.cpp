/*
 * Drives a capsule sensor along z through boxes and compares the order of its enter, stay and exit
 * events with a short text log. The fixture's enter listener also answers the sensor: it either
 * lets the move go on to its desired end or stops it at the box named in StopAt. Move clears the
 * log first, so each expectation covers one move only.
 */
#include "game/runner/motion/collider_sensor.h"

#include <gtest/gtest.h>

#include <optional>

#include "engine/loop/test_game.h"
#include "engine/physics/colliders.h"
#include "game/names.h"

namespace Vantor {
namespace {

using namespace Ostrel::Nembra::RunnerMode;

// A sensor that moves along z through boxes. Its log has E for a box that it enters, S for stays and X for exits.
struct ColliderSensorOnItsWay : testing::Test {
  ColliderSensorOnItsWay() : Body(game.Add<CapsuleCollider>("Body")) {
    // The mask below lets all layers through, so the body is parked far above the boxes.
    Body.Owner().SetPosition({0, 100, 0});
    game.Frames(1);
    Sensor.emplace(Vec3(0), 0.4f, 1.8f, LayerMask(~0u), Body);
    Sensor->ColliderEnteredListener = [this](const SensorCollisionInfo& info) {
      const std::string& name = info.Hit.Collider->Owner().Name();
      Log += "E" + name + " ";
      return name == StopAt
                 ? SensorCollisionResponse{info.SensorPositionRestingOnCollider,
                                           MotorCollisionResponse::ResponseType::Stop}
                 : SensorCollisionResponse{info.DesiredEndPosition, MotorCollisionResponse::ResponseType::Ignore};
    };
    Sensor->ColliderStayed.Add([this](Collider& box) { Log += "S" + box.Owner().Name() + " "; });
    Sensor->ColliderExited.Add([this](Collider& box) { Log += "X" + box.Owner().Name() + " "; });
  }
  void PutBox(const char* name, float z) {
    auto& box = game.Add<BoxCollider>(name);
    box.SetSize({1, 2, 1});
    box.Owner().SetPosition({0, 0, z});
    game.Frames(1);
  }
  std::string Move(float z) {
    Log.clear();
    Position = Sensor->Move({0, 0, z}).z;
    return Log;
  }

  // Must stay above Body, whose initialiser calls game.Add: members are built in the order of
  // their declaration.
  TestGame game;
  CapsuleCollider& Body;
  std::optional<CapsuleColliderSensor> Sensor;
  std::string Log, StopAt;
  float Position = 0;
};

TEST_F(ColliderSensorOnItsWay, EntersABoxOnceStaysInItAndLeavesIt) {
  PutBox("a", 5);
  // The box spans z 4.5 to 5.5 and the sensor's radius is 0.4, so at 4 it reaches only 4.4.
  EXPECT_EQ(Move(4), "");
  EXPECT_EQ(Move(1), "Ea ");
  EXPECT_EQ(Move(0), "Sa ");
  EXPECT_EQ(Move(2), "Xa ");
  EXPECT_EQ(Move(1), "");
  EXPECT_EQ(Move(-3), "Ea ");
}

TEST_F(ColliderSensorOnItsWay, StopsAtTheNearerOfTwoBoxes) {
  PutBox("far", 8);
  PutBox("near", 5);
  StopAt = "near";
  EXPECT_EQ(Move(10), "Enear ");
  // The near face at 4.5 less the radius of 0.4 gives 4.1.
  EXPECT_NEAR(Position, 4.1f, 0.02f);
}

}  // namespace
}  // namespace Vantor
