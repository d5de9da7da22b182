#pragma once
#include "game/busy.h"
