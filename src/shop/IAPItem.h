// A button that buys a product for money. It shows the app store's price, or "Buy" if there is none. It is grey if
// the app store doesn't sell the product, or while it is locked.
#pragma once
#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class Button;
class Text;
struct Product;

class IAPItem : public Component {
  public:
    void SetProduct(const Product& newProduct);
    void SetLocked(bool isLocked);  // not for sale now, such as a piggy bank with too few gems

    void OnCreate() override;

  private:
    void Refresh();
    void ButtonClick();

    const Product* product = nullptr;
    bool locked = false;
    Ref<Button> button;
    Ref<Text> price;
    Picture enabledPicture;
    Color enabledOutline;  // of the price
};
