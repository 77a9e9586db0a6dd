// A button that buys something for money. It shows the store's price, or "Buy" until that is known. It is grey if the store
// doesn't sell the product.
#pragma once
#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class Button;
class Text;
struct Product;

class IAPItem : public Component {
  public:
    void SetProduct(const Product& newProduct);
    void Lock(bool isLocked);  // grey: not for sale yet

    void OnCreate() override;

  private:
    void Show();
    void ButtonClick();

    const Product* product = nullptr;
    bool locked = false;
    Ref<Button> button;
    Ref<Text> price;
    Picture enabledPicture;
    Color outline;
};
