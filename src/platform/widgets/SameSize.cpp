#include "platform/widgets/SameSize.h"

#include "platform/scene/FieldList.h"
#include "platform/text/TextLayout.h"
#include "platform/widgets/Text.h"

REGISTER_COMPONENT(SameSize);

namespace {
float SizeThatFits(const Text& text) {
    const TextShape shape{.size = text.fontSize,
                          .smallest = text.smallest,
                          .lineHeight = text.lineHeight,
                          .room = text.node().size,
                          .heavy = text.heavy};
    const TextLayout layout = LayOut(text.Words(), shape);
    float size = text.fontSize;
    for (auto& line : layout.lines)
        for (const TextRun& run : line.runs) size = std::min(size, run.size);
    return size;
}
}  // namespace

void SameSize::OnStart() {
    for (const std::string& name : rows) {
        std::vector<Text*> row = node().GetAll<Text>(false);
        std::erase_if(row, [&](const Text* text) { return text->node().name != name; });
        float size = 1000;
        for (const Text* text : row) size = std::min(size, SizeThatFits(*text));
        for (Text* text : row) text->fontSize = size;
    }
}

void SameSize::Fields(FieldList& f) { f("rows", rows); }
