// The service that shows video ads. Ads are loaded in advance; one that plays covers the whole game.
#pragma once
#include <functional>
#include <memory>

enum class Film { ForGift, BetweenLevels };

class AdNetwork {  // callbacks run later, between two steps
  public:
    virtual ~AdNetwork() = default;
    virtual void Load(Film film, std::function<void(bool loaded)> answer) = 0;
    virtual bool IsReady(Film film) const = 0;
    virtual void Show(Film film, std::function<void(bool watched)> closed) = 0;  // requires IsReady(film)
};

std::unique_ptr<AdNetwork>& TheAdNetwork();  // null until the game starts its ads; tests install their own
