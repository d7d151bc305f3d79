#pragma once

#include "data/Engine.h"
#include "engine/drawing/Visual.h"

#include <map>
#include <vector>

namespace game {

class BH_Match3ElementBoderNoneFilled;
class DefaultTile;
class Match3BoardPiece;
class Match3ElementBorder;

// What a tutorial does to the current board: it lifts tiles and their ground above its overlay, and holds back the
// tiles that the player isn't to touch. However often something was changed, it is put back as it was at first.
class TutorialLighting : public Component {
public:
    using Pieces = std::vector<Match3BoardPiece*>;

    // ---- Light
    virtual void LightsOffTile(DefaultTile& tile);
    virtual void LightsOnTile(DefaultTile& tile);
    void LightsOffTilesExcept(const Pieces& pieces);
    void LightOnAllTiles();    // everything is as it was

    // ---- Which tiles the player may touch
    static void DisableTilesColliderExcept(const Pieces& pieces);
    static void AllowMovementOfTiles();
    static void BlockMovementOfTile(Match3BoardPiece& piece);
    static void AllowMovementOfTile(Match3BoardPiece& piece);

    float positionZ = -5;    // of a lit tile's view, which puts it in front of its ground
    std::string tileLayerName = "Tile", UILayerName = "UI";

protected:
    void LiftLayers(DefaultTile& tile);    // such as chains and ice, but not what they cover

private:
    struct SortingConfig {
        Ref<Visual> component;
        int sortingOrder;
        SortingLayer layer;
    };
    using Sortings = std::map<std::uint64_t, std::vector<SortingConfig>>;    // by the id of the tile or border
    struct LiftedView {
        Ref<SceneObject> view;
        float z;
    };

    static void Record(Sortings& sortings, Component& owner);
    static void Restore(Sortings& sortings, std::uint64_t owner);

    void ChangeSortingOrder(DefaultTile& tile, int order, SortingLayer layer);
    void ChangeSortingOrder(Match3ElementBorder* border, int order, SortingLayer layer);
    void RestoreSortingOrder(DefaultTile& tile);
    void RestoreSortingOrder(Match3ElementBorder* border);
    Match3ElementBorder* GetBorder(const DefaultTile& tile);
    void MoveToFront(DefaultTile& tile);
    void MoveToBack(std::uint64_t tile);

    Sortings previousSortingOrders, previousBorderSortingOrders;
    std::map<std::uint64_t, LiftedView> previousChildPosition;
    std::vector<Ref<BH_Match3ElementBoderNoneFilled>> borders;
};

}    // namespace game
