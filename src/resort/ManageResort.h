// The island of the resort: shows what is rebuilt, leads from a finished job to its piece, and lets the player restyle pieces.
#pragma once
#include "popups/TapCover.h"
#include "resort/Island.h"
#include "resort/PichZoom.h"
#include "state/Singleton.h"

class ManageResortItem;

class ManageResort : public MonoSingleton<ManageResort> {
  public:
    Ref<PichZoom> view;

    const Island& Land() const { return land; }
    ManageResortItem* Item(int piece) const;

    void loadItem();  // shows all pieces as stored, also after a pack of pictures has arrived
    void loadSprite(int piece);
    void loadNewSprite(int piece, int style);  // shows a style without storing it

    bool CanChange(const ManageResortItem& resortItem) const;  // can its style be changed by holding a finger on it?
    void Change(const ManageResortItem& resortItem);

    bool IsBuilding() const { return leading.IsRunning(); }
    void Rebuild(int job, float delay);  // after a finished job: moves to its piece, which arrives, then back to the list
    // Points at the first download button whose pictures the piece needs, because they are missing or outdated.
    bool ShowDownload(const Decoration& piece);  // false if there is none
    void ReOpenMission(float delay = 2);         // seconds; then waits until nothing else is going on
    void OpenMissions();                         // or the thanks when the whole island is finished
    void OnClickMissions();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;

  private:
    void Plant(const Island::Plant& plant, Node& parent);
    void OfferDownload(const Island::Download& download);
    void disableTree(int piece, bool atOnce);
    void scrollCamera();
    Task ShowRebuild(int job, float delay);
    Task OpenMissionsLater(float delay);
    Task PointAt(Node& button);

    Island land;
    std::vector<Ref<ManageResortItem>> item;
    std::map<int, Ref<Node>> downloads;  // the buttons, by pack
    Ref<Node> world;
    Ref<TapCover> imgBlock;
    TaskHandle leading, asking, pointing;
};
