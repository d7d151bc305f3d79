#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "data/RewardTypes.h"
#include "engine/scene/Component.h"

#include <functional>

namespace game {

class DefaultTile;
class Match3BoardPiece;

// A tool that the player aims at one cell. A copy of its template serves one selection: it is aimed, runs once a cell
// has been tapped, and tells the PowerUpsController when it has finished.
class AbstractPowerUp : public Component {
public:
    using Callback = std::function<void()>;

    virtual void Select();
    virtual void Deselect();    // also removes this copy
    virtual void Use(Callback finishCallback);
    virtual void Cancel() {}
    void Finish() { IsRunning = false; }

    Event<AbstractPowerUp&> OnUsing;

    PowerUpType powerUpType = PowerUpType::None;
    SpriteReference iconImage, disableImage;
    Template View;    // shown while it is selected; may be none

    bool IsRunning = false;
    Ref<Match3BoardPiece> selectedBoardPiece;

protected:
    virtual void Execute(Callback /*finishCallback*/) {}
    virtual void OnNewBoardPieceSelected(Match3BoardPiece&) {}    // a valid one, while it isn't running

    // Choose whether touches hit cells or tiles.
    void SetInputToBoard();
    void SetInputToTiles();

    static bool IsValidBoardPiece(const Match3BoardPiece* boardPiece);
    static bool IsValidTile(const DefaultTile* tile);
    static void Refuse(const DefaultTile* tile);    // tells the player that it can't be used there
    Callback FinishReport() const;

private:
    void OnTap(SceneObject* selection);

    Connection taps;
};

// A power-up that takes the taps on cells for as long as it is selected.
class AimedPowerUp : public AbstractPowerUp {
public:
    void Select() override;
    void Deselect() override;
    void Cancel() override { SetInputToTiles(); }
};

}    // namespace game
