#include "kitchen/Station.h"

#include "kitchen/Foods.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/skeleton/Skeleton.h"
#include "state/Items.h"

REGISTER_COMPONENT(Station);

void Station::Fields(FieldList& f) {
    f("family", family);
    f("rig", rig);
    f("product", product);
    f("food", food);
    f("fromLevel", fromLevel);
    f("raw", raw);
    f("done", done);
    f("burnt", burnt);
}

int Station::Level() const { return product ? UpgradeLevel(product) : 1; }
bool Station::IsOpen() const { return Level() >= fromLevel && (food == 0 || IsFoodInPlay(food)); }

void Station::OnCreate() {
    body = node().Get<Skeleton>();
    if (!body) body = node().Add<Skeleton>();
    body->Become(rig);
}

void Station::OnEnable() { Show(IsOpen() ? Look::Idle : Look::Locked); }

void Station::Show(Look next) {
    look = next;
    bool locked = look == Look::Locked;
    Picture own = Picture::TryFind(family + (locked ? "-locked" : "-lv" + std::to_string(Level())));
    body->Swap("body", own ? own : Picture::Find(family));
    const std::string& inside = look == Look::Working ? raw : look == Look::Burnt ? burnt : done;
    bool filled = !locked && look != Look::Idle && !inside.empty();
    body->Swap("food", filled ? Picture::Find(inside) : Picture{});
    static constexpr const char* clips[]{"idle", "idle", "working", "done", "burning", "burnt"};
    Play(clips[static_cast<int>(look)], false);
    if (look == Look::Done) Play("fx-done", true);
    if (look == Look::Burnt) Play("fx-burnt", true);
}

void Station::Play(const std::string& clip, bool once) {
    std::string name = "lv" + std::to_string(Level()) + "-" + clip;
    if (!body->Has(name)) return;
    if (once) body->Act(name);
    else body->Play(name);
}

void Station::Tapped() { Play("fx-tap", true); }
void Station::Upgraded() { Show(look), Play("fx-upgrade", true); }
void Station::Revealed() { Show(Look::Idle), Play("fx-unlock", true); }
void Station::Eat() { body->Act("bin-eat"); }
