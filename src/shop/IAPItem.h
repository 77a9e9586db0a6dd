// The button that buys for money. It shows what the store asks, or "Buy" while that isn't known; it is grey for what the store
// doesn't sell.
#pragma once
#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class Button;
class Text;
struct Product;

class IAPItem : public Component {
  public:
    void Sell(const Product& what);
    void Lock(bool isLocked);  // grey: not for sale yet

    void OnCreate() override;

  private:
    void Show();
    void ButtonClick();

    const Product* product = nullptr;
    bool locked = false;
    Ref<Button> button;
    Ref<Text> price;
    Picture face;  // when it can be tapped
    Color outline;
};
