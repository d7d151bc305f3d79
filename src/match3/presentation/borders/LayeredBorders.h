#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

#include <map>

namespace game {

class BoardData;
class Match3BoardPiece;

// Joins neighbouring layers into groups: an end piece lies at each end of the line between two of them, and a crossing
// where such lines meet. Subclasses say which cells count.
class LayeredBorders : public Component {
public:
    // The end piece or crossing on the upper left corner of that cell, or null.
    SceneObject* OverlayAt(int row, int column) const;

    Template endPiece;    // drawn for the lower end of a line
    Template crossing;

    void OnCreate() override;

protected:
    explicit LayeredBorders(std::string parentName) : parentName(std::move(parentName)) {}

    virtual bool IsCentre(const Match3BoardPiece& piece) const = 0;    // whether it is joined to the right and below
    virtual bool IsNeighbour(const Match3BoardPiece& piece) const { return IsCentre(piece); }
    void Rebuild();    // overlays that are still right stay the same objects

private:
    using Junction = std::pair<int, int>;
    struct Joint {
        bool isCrossing;
        float zRotation;
        Vector3 position;
    };
    struct Overlay {
        bool isCrossing;
        Ref<SceneObject> object;
    };
    using Joints = std::map<Junction, Joint>;

    void TakeBoard();
    void CheckBoardPiecesCombinations(const Match3BoardPiece& piece, Joints& joints) const;
    void SpawnLayeredBorders(const Joints& joints);

    std::string parentName;
    Ref<BoardData> boardData;
    Ref<SceneObject> layeredBordersParent;
    std::map<Junction, Overlay> layerCached;
};

// Joins the grass on neighbouring cells.
class BH_BordersLayeredBoardPieces : public LayeredBorders {
public:
    BH_BordersLayeredBoardPieces() : LayeredBorders("layeredBoardPiecesBordersParent") {}

    void OnEnable() override;
    void OnDisable() override { layers.Disconnect(); }

protected:
    bool IsCentre(const Match3BoardPiece& piece) const override;

private:
    Connection layers;
};

// Joins the layers on neighbouring tiles.
class BH_BordersLayeredTiles : public LayeredBorders {
public:
    BH_BordersLayeredTiles() : LayeredBorders("layeredBordersParent") {}

    std::string tilelayeredType = "LAYERED_FOOD";    // a part of the names of the kinds that count

    void OnCreate() override;

protected:
    bool IsCentre(const Match3BoardPiece& piece) const override;
    bool IsNeighbour(const Match3BoardPiece& piece) const override;
};

}    // namespace game
