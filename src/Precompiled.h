#pragma once

// What nearly every file of the client includes anyway, compiled once. A change to any of these rebuilds
// everything, so only what seldom changes belongs here.
#include "PrecompiledLibraries.h"
#include "engine/base/Log.h"
#include "engine/input/Button.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/scene/Tween.h"
#include "engine/view/Graphic.h"
#include "engine/view/Group.h"
#include "engine/view/Label.h"
#include "foundations/Format.h"
#include "foundations/Record.h"
