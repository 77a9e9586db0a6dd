#include "ui_fx/PlayPoin2.h"

#include "ui_fx/Beats.h"

REGISTER_COMPONENT(PlayPoin2);

void PlayPoin2::OnEnable() { Run(Wait()); }

Task PlayPoin2::Wait() {
    constexpr float Interval = 0.3f;
    static constexpr Beat pop[]{{{1.2f, 1.2f}, 0.2f}, {{1, 1}, 0.2f}};
    while (node().ChildCount() > 0) {
        for (Node* badge : node().Children()) badge->SetActive(false);
        co_await RealSeconds(Interval);
        for (int i = 0; i < node().ChildCount(); ++i) {
            node().Child(i).SetActive(true);
            PlayBeats(node().Child(i), {1, 1}, {pop});
            co_await RealSeconds(Interval);
        }
    }
}
