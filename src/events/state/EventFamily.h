/*
 * Tells apart the three kinds of event that share code.
 */
#pragma once

namespace rosarium {

enum class EventFamily { Scenario, Collect, Elect };

}  // namespace rosarium
