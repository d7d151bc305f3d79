#include "BH_Match3BoardPiece.h"

#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

void BH_Match3BoardPiece::OnCreate() {
    Match3BoardPiece::OnCreate();
    Keep(Match3BoardGameLogic::OnStartGame.Subscribe(this, &BH_Match3BoardPiece::HandleOnStartGame));
}

}    // namespace game
