#include "Removal.h"

#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"

namespace game {

void RemoveFromBoard(DefaultTile& tile, Component* source, bool useEffect) {
    Ref piece = tile.BoardPiece();
    bool isAllowed = piece && std::exchange(piece->allowTileDestroy, true);
    tile.DestroyTile(source, true, useEffect);
    if (piece) piece->allowTileDestroy = isAllowed;
}

}    // namespace game
