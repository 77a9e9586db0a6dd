// The scene of the resort's island. It shows which pieces are rebuilt, presents the piece of a finished job,
// and lets the player change the style of pieces.
#pragma once
#include "popups/TapBlocker.h"
#include "resort/Island.h"
#include "resort/PichZoom.h"
#include "state/Singleton.h"

class ManageResortItem;

class ManageResort : public MonoSingleton<ManageResort> {
  public:
    Ref<PichZoom> view;

    const Island& IslandLayout() const { return land; }
    ManageResortItem* Item(int piece) const;  // null if there is none

    void loadItem();  // shows all pieces as stored; call it again when a pack with pictures has arrived
    void loadSprite(int piece);
    void loadNewSprite(int piece, int style);  // shows a style without storing it

    bool CanRestyle(const ManageResortItem& resortItem) const;
    void Restyle(const ManageResortItem& resortItem);  // opens the panel with its styles

    bool IsRebuilding() const { return rebuilding.IsRunning(); }
    // Call this when a job is done: moves the camera to its piece, lets that appear, and opens the
    // list of jobs again.
    void Rebuild(int job, float delay);
    // If pictures of this piece are missing or outdated, points at the button that downloads them.
    // False if there is none.
    bool PointAtDownload(const ResortPiece& piece);
    void ReOpenMission(float delay = 2);  // opens the list of jobs once nothing else is going on
    void OpenMissions();  // opens the list of jobs or, when the island is finished, the thanks
    void OnClickMissions();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;

  private:
    void AddPlant(const Island::Plant& plant, Node& parent);
    void AddDownloadButton(const Island::Download& download);
    void disableTree(int piece, bool atOnce);
    void scrollCamera();
    Task ShowRebuild(int job, float delay);
    Task OpenMissionsLater(float delay);
    Task PointAt(Node& button);

    Island land;
    std::vector<Ref<ManageResortItem>> item;
    std::map<int, Ref<Node>> downloadButtons;  // by pack
    Ref<Node> world;
    Ref<TapBlocker> imgBlock;
    TaskHandle rebuilding, openingMissions, pointing;
};
