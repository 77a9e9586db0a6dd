// Gives all texts of a row the same font size: that of the text that had to shrink most to fit.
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
