// The node of one piece of the island. It has a child node for each part.
#pragma once
#include <vector>

#include "platform/scene/Component.h"
#include "resort/Island.h"

class ManageResortItem : public Component {
  public:
    const ResortPiece& Piece() const { return *piece; }
    void SetPiece(const ResortPiece& newPiece);  // `newPiece` must outlive this component

    bool IsBuiltAndDownloaded() const;  // whether the piece is rebuilt and its pictures are on this device
    void loadSprite(int style);         // shows this style; 0: as the piece looks before it is rebuilt

    void playEffect();  // while the player chooses a style: drops into place, then shimmers until stopEffect()
    void playEffect2();  // when the piece has just been rebuilt: drops into place, with fireworks
    void stopEffect();
    void playFirework(float delay);  // after `delay` seconds; the music pauses while the sounds play

  private:
    void Drop();
    Task Fireworks(float delay);
    void AddFirework(int colour, Vec2 position);  // `colour` is the number of the picture, 1 to 3
    void AddSparkles();
    Rect PictureBounds() const;  // of all visible parts

    const ResortPiece* piece = nullptr;
    std::vector<Ref<Node>> parts;
    Ref<Node> sparkles;
};
