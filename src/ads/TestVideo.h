// The film of the test network: a card and five seconds that run down. Who closes it earlier gets nothing. Its end is told when
// the finger lifts: a gift cannot be lost while the card still goes away.
#pragma once
#include "platform/peers/AdNetwork.h"
#include "popups/UIPopup.h"

class TestVideo : public UIPopup {
  public:
    static void Play(Film film, std::function<void(bool watched)> closed);
    void Collect();
    void Close();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void ShowLeft(float part);
    void End();

    std::function<void(bool)> closed;
    bool isOver = false;
};

std::unique_ptr<AdNetwork> MakeTestNetwork();
