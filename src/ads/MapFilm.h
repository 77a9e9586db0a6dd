// The button on a map that gives gems for a film, so many a day. When they are used up it is grey and tells how long it is
// until midnight.
#pragma once
#include "platform/scene/Component.h"

class MapFilm : public Component {
  public:
    static bool IsThere();
    static void Rest();  // for a moment after each gift; its place stays empty: what is below doesn't come under the finger
    static bool IsResting();
    static void Watch(Node& button);

    void OnEnable() override;
    void OnUpdate() override;

  private:
    void ShowLeft();
};
