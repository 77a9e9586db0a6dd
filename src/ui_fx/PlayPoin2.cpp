/*
 * Enabling the node starts a task that hides its children and pops them up one by one in real
 * time; with three children, a round takes 1.2 seconds.
 */
#include "ui_fx/PlayPoin2.h"

#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(PlayPoin2);

void PlayPoin2::OnEnable() { Run(AnimateDots()); }

Task PlayPoin2::AnimateDots() {
    constexpr float Interval = 0.3f;
    static constexpr ScaleStep pop[]{{{1.2f, 1.2f}, 0.2f}, {{1, 1}, 0.2f}};
    // Hides all dots, then shows one after the other.
    while (node().ChildCount() > 0) {
        for (Node* dot : node().Children()) dot->SetActive(false);
        co_await RealSeconds(Interval);
        // The count is read again after each wait, in case children were removed meanwhile.
        for (int i = 0; i < node().ChildCount(); ++i) {
            Node& dot = node().Child(i);
            dot.SetActive(true);
            PlayScaleAnimation(dot, {1, 1}, {pop});
            co_await RealSeconds(Interval);
        }
    }
}
