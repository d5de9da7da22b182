#pragma once
#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Components for notes on a scene object. They do nothing.
class CommentComponent final : public Component {};
class TestValidationFrameworkContainer final : public Component {};
class SerializedGameEventID final : public Component {};
class AnimatorWrapperOnGUIPreview final : public Component {};

}  // namespace Ostrel::Nembra::GameCore
