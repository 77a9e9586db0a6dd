// A person's photo, cropped to a circle. Photos are cached in memory and on disk. A placeholder is shown while
// the photo loads, or if there is none.
#pragma once
#include <memory>
#include <string>

#include "platform/scene/Component.h"

class Avatar : public Component {
  public:
    void Show(const std::string& url);  // an empty URL shows the placeholder

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;

    struct Photo;

  private:
    void SetPhoto(std::shared_ptr<Photo> newPhoto);

    std::string requestedUrl;  // in the last call of Show; a photo that arrives for an earlier call is only cached
    std::shared_ptr<Photo> photo;
    Ref<Node> placeholder;  // a drawn face
    float radius = 37;
};
