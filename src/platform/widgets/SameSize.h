// Texts that stand in one row: all shrink as much as the longest of them.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class SameSize : public Component {
  public:
    std::vector<std::string> rows;  // names of texts below; those of one name are a row

    void Fields(FieldList& f) override;
    void OnStart() override;
};
