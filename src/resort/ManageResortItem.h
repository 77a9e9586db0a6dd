// One piece of the resort on the island, with all its parts.
#pragma once
#include <vector>

#include "platform/scene/Component.h"
#include "resort/Island.h"

class ManageResortItem : public Component {
  public:
    const Decoration& Piece() const { return *decoration; }
    void SetPiece(const Decoration& piece);  // `piece` must outlive this

    bool IsThere() const;        // rebuilt, and its pictures are on this device
    void loadSprite(int style);  // 0: its place before it is rebuilt

    void playEffect();   // hops, then shimmers among sparkles until stopEffect
    void playEffect2();  // drops from above, with fireworks
    void stopEffect();
    void playFirework(float time);  // after this many seconds; pauses the music meanwhile

  private:
    void Drop();
    Task Fireworks(float delay);
    void Burn(int colour, Vec2 position);
    void Sparkle();
    Rect Room() const;  // the area of its pictures

    const Decoration* decoration = nullptr;
    std::vector<Ref<Node>> parts;
    Ref<Node> sparkles;
};
