/*
 * Spawns a praise node at the given position, gives it a randomly chosen word with its own font
 * size, and sets off particles there.
 */
#include "level/PlayYummy.h"

#include "platform/base/Random.h"
#include "platform/draw/Particles.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Text.h"

void ShowPraise(Vec2 position, bool withHeart) {
    struct Praise {
        const char* textKey;
        float fontSize;
    };
    static constexpr Praise praises[]{{"PraiseGood", 42}, {"PraiseTasty", 42}, {"PraiseYummy", 34}};
    const Praise& praise = praises[static_cast<size_t>(TheRandom().Range(0, 3))];  // 0 to 2
    Node& praiseNode = TheStage().Spawn("praise", TheStage().Root());
    praiseNode.SetCanvasPosition(position);
    // The spawned node must contain at least one Text, because front() on an empty list is
    // undefined.
    Text& text = *praiseNode.GetAll<Text>().front();
    text.SetTextKey(praise.textKey);
    text.fontSize = praise.fontSize;
    // "yummy" shows a heart and a musical note, "notes" only musical notes.
    Burst(withHeart ? "yummy" : "notes", praiseNode, position - Vec2{0, 70});
}
