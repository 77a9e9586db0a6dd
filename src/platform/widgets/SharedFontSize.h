// Gives texts that belong together, such as the captions of all tabs, the same font size: that of the text that had
// to shrink most to fit. This happens only once, in OnStart.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class SharedFontSize : public Component {
  public:
    // Names of text nodes. Texts on nodes with the same name form a row, and all texts of a row get one font size.
    std::vector<std::string> rowNames;

    void Fields(FieldList& f) override;
    void OnStart() override;
};
