#pragma once

namespace game::OnlineModeUtils {

// Whether tournaments are offered at all: to a player who is signed in and far enough, while they are switched on.
bool ModeCanBePlayed();

}    // namespace game::OnlineModeUtils
