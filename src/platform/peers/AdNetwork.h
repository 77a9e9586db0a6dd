// Whoever shows the films of advertisers. They are fetched ahead; one that plays covers the whole game.
#pragma once
#include <functional>
#include <memory>

enum class Film { ForGift, BetweenLevels };

class AdNetwork {  // every answer comes later, between two steps
  public:
    virtual ~AdNetwork() = default;
    virtual void Load(Film film, std::function<void(bool loaded)> answer) = 0;
    virtual bool IsReady(Film film) const = 0;
    virtual void Show(Film film, std::function<void(bool watched)> closed) = 0;  // one that is ready
};

std::unique_ptr<AdNetwork>& TheAdNetwork();  // none until the game starts its films; a test puts its own there
