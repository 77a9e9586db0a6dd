// Gives all texts of a row the same font size, that of the text that had to shrink most.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class SameSize : public Component {
  public:
    std::vector<std::string> rows;  // node names; all texts below with the same name are a row

    void Fields(FieldList& f) override;
    void OnStart() override;
};
