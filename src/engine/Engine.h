#pragma once

// What nearly every component's .cpp file needs. Headers include engine/scene/Component.h instead.

#include "engine/data/Enums.h"
#include "engine/data/TypeOf.h"
#include "engine/log/Logger.h"
#include "engine/scene/Cloner.h"
#include "engine/scene/Component.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
