#pragma once

#include "match3/board/IObjectiveTurner.h"
#include "match3/board/View.h"
#include "match3/presentation/board/LayerClips.h"

namespace engine {
class Particles;
class Sprite;
}    // namespace engine

namespace game {

// The view of a cell: the layers on it, if it has any, and the light when a special tile clears it.
class BH_LayeredBoardPieceView : public View, public IObjectiveTurner {
public:
    void Init(Component* element, bool forceInit) override;
    void Hit(End endCallback) override;
    void TurnOnObjective() override;
    void UpdateLayer(bool withAnimation, bool withFX);    // without effects the particles are removed for good
    void ShowLayers();                                    // as many as its cell's health says

    std::vector<const Sprite*> layerSprites;    // of one layer, of two, and so on
    Ref<SpriteRenderer> cover;                  // shows the sprite for the layers that are left
    Ref<SpriteRenderer> leaving;                // shows the sprite from before a hit, while the clips take it away
    Ref<Particles> pSystemFX;
    LayerClips clips;
    std::string hitSound;

    void OnStart() override;    // by now its cell has its final health

private:
    int Layers() const;
};

// A cell of an area that has one picture below its layers. The area's first cell shows it.
class BH_LayeredMultiBoardPieceView : public BH_LayeredBoardPieceView {
public:
    Ref<SpriteRenderer> boneSpriteRenderer;
};

}    // namespace game
