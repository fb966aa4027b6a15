#pragma once
// The engine as the game's screens use it.
#include "engine/object/World.h"
#include "engine/template/Template.h"
#include "engine/tween/Tween.h"

using namespace engine;
