#pragma once

#include <string>

#include "engine/object/Color.h"
#include "game/people/InteractAction.h"
