// Gives all texts of a row the same font size: that of the text which had to shrink most.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class SharedFontSize : public Component {
  public:
    std::vector<std::string> rows;  // node names; all texts below this node that share such a name form a row

    void Fields(FieldList& f) override;
    void OnStart() override;
};
