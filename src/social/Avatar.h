// A person's photo in a round frame. Photos are cached in memory and on disk. The drawn face takes its place while it loads
// or if there is none.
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
    void SetPhoto(std::shared_ptr<Photo> newPhoto);

    std::string wantedAddress;
    std::shared_ptr<Photo> photo;
    Ref<Node> face;  // shown without a photo
    float radius = 37;
};
