/*
 * Shows the stock, such as "x3", or from zero down the price beside the coins; SetUp stores the
 * price first because ShowUpdate reads it.
 */
#include "trivia/power_up_button.h"

#include "engine/graphics.h"
#include "engine/object.h"

namespace Vandrel::Trivia {

void PowerUpButtonView::SetUp(Economy::PowerUpId powerUpId, int priceInCoins, std::int64_t currentStock) {
    _powerUpId = powerUpId;
    _priceInCoins = priceInCoins;
    ShowUpdate(currentStock);
}

void PowerUpButtonView::ShowUpdate(std::int64_t currentStock) {
    _coins->SetActive(currentStock < 1);
    _label->SetValue(currentStock < 1 ? std::to_string(_priceInCoins) : "x" + std::to_string(currentStock));
}

}  // namespace Vandrel::Trivia
