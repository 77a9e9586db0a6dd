// The island of the resort: shows what is rebuilt, leads from a job to its piece and opens finished pieces for another style.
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

    void loadItem();  // all as stored; also when a pack of pictures has come
    void loadSprite(int piece);
    void loadNewSprite(int piece, int style);  // shows it and stores nothing

    bool CanChange(const ManageResortItem& item) const;  // by holding a finger on it
    void Change(const ManageResortItem& item);

    bool IsBuilding() const { return leading.IsRunning(); }
    void Rebuild(int job, float after);  // it was just done: off to its piece, which arrives, and back to the list
    // Points at where the first pictures are loaded that are missing for a piece or have become older than the web host's.
    bool ShowDownload(const Decoration& piece);  // false: there are none
    void ReOpenMission(float after = 2);         // seconds; waits for whatever else is going on then
    void OpenMissions();                         // when all is done, the thanks for it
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
    Task Lead(int job, float after);
    Task Ask(float after);
    Task PointAt(Node& button);

    Island land;
    std::vector<Ref<ManageResortItem>> item;
    std::map<int, Ref<Node>> downloads;  // the buttons, by pack
    Ref<Node> world;
    Ref<TapCover> imgBlock;
    TaskHandle leading, asking, pointing;
};
