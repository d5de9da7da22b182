#pragma once
#include "framework/names.h"

// Formulas for jumps. Heights in metres, speeds in metres a second; gravity is negative.
namespace Ostrel::Nembra::RunnerMode::Kinematics {

float CalculateJumpVerticalVelocity(float gravity, float maxJumpHeight);  // speed at the take-off
float CalculateTotalJumpTime(float gravity, float maxJumpHeight);  // seconds up to the top
// Above the take-off, `time` seconds later.
float CalculateJumpHeight(float verticalVelocity, float gravity, float time);

}  // namespace Ostrel::Nembra::RunnerMode::Kinematics
