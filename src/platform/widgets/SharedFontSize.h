// Gives texts that belong together, such as the captions of all tabs, the same font size: that of the text that had
// to shrink most to fit. This happens only once, in OnStart.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class SharedFontSize : public Component {
  public:
    std::vector<std::string> rowNames;  // for each row of texts, the node name that all its texts have

    void Fields(FieldList& f) override;
    void OnStart() override;
};
