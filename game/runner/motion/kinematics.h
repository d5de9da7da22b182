#pragma once
#include "framework/names.h"

// Jumps, worked out. Heights in metres, speeds in metres a second; gravity is negative.
namespace Ostrel::Nembra::RunnerMode::Kinematics {

float CalculateJumpVerticalVelocity(float gravity, float maxJumpHeight);  // with which one leaves the ground
float CalculateTotalJumpTime(float gravity, float maxJumpHeight);  // seconds up to the top
float CalculateJumpHeight(float verticalVelocity, float gravity, float time);  // above where one was

}  // namespace Ostrel::Nembra::RunnerMode::Kinematics
