// The photo of a person in a round frame. Once seen it is remembered, in memory and on disk. Until it is there, and if there
// is none, the drawn face stands in its place.
#pragma once
#include <memory>

#include "platform/scene/Component.h"

class Avatar : public Component {
  public:
    void Show(const std::string& address);

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;

    struct Photo;

  private:
    void Take(std::shared_ptr<Photo> seen);

    std::string wanted;  // its address
    std::shared_ptr<Photo> photo;
    Ref<Node> face;  // the drawn one
    float radius = 37;
};
