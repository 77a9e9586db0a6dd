// The scene of the resort's island. It shows which pieces are rebuilt, reveals a piece when its job is done, and
// lets the player change the style of pieces. Players read "mission" for a job.
#pragma once
#include <map>
#include <vector>

#include "popups/TapBlocker.h"
#include "resort/Island.h"
#include "resort/PichZoom.h"
#include "state/Singleton.h"

class ManageResortItem;

class ManageResort : public MonoSingleton<ManageResort> {
  public:
    Ref<PichZoom> view;  // moves and zooms the camera

    const Island& IslandLayout() const { return layout; }
    ManageResortItem* Item(int piece) const;  // null if there is none

    void loadItem();  // shows all pieces as stored; call it again when a pack with pictures has arrived
    void loadSprite(int piece);                // shows one piece as stored
    void loadNewSprite(int piece, int style);  // shows a style without storing it

    // Whether the player can change the style of this piece now: it is rebuilt, and no popup is open.
    bool CanRestyle(const ManageResortItem& resortItem) const;
    void OpenStyles(const ManageResortItem& resortItem);  // moves the camera to the piece and opens ManageDecoPanel

    bool IsRevealing() const { return revealTask.IsRunning(); }
    // Call this when the job of a piece is done. After `delay` seconds, moves the camera to the piece, shows how
    // it appears, and opens the list of jobs again. For some pieces, the player chooses a style first.
    void Reveal(int piece, float delay);
    // Points at the button that downloads the next pack for this piece: the first one that is missing or outdated,
    // counting the piece's own pack and all earlier ones. Returns false if there is none.
    bool PointAtDownload(const ResortPiece& piece);
    // Calls OpenMissions() after `delay` seconds, or later if the player is still busy on the island. Does nothing
    // if another popup is open by then, or if the player already has the reward for the finished island.
    void ReOpenMission(float delay = 2);
    void OpenMissions();  // opens the list of jobs or, when the island is finished, the popup MissionComplete
    void OnClickMissions();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;

  private:
    void AddPlant(const Island::Plant& plant, Node& parent);
    void AddDownloadButton(const Island::DownloadButton& download);
    Node* FindThicket(int piece);  // the plants that cover a piece until it is rebuilt; null if there are none
    void disableTree(int piece);   // hides the whole thicket immediately
    void ClearThicket(int piece);  // hides its plants one after the other, with an animation
    void scrollCamera();           // chooses what the player sees first
    Task PlayReveal(int piece, float delay);
    Task OpenMissionsLater(float delay);
    Task PointAt(Node& button);

    Island layout;
    std::vector<Ref<ManageResortItem>> item;   // all pieces
    std::map<int, Ref<Node>> downloadButtons;  // by the number of the pack with the pictures
    Ref<Node> islandNode;                      // contains everything on the island
    Ref<TapBlocker> imgBlock;                  // blocks taps while a piece is revealed
    TaskHandle revealTask, openMissionsTask, pointTask;
};
