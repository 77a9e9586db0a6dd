// Starts everything that runs beside the scenes for as long as the program: sound, notifications, ads, the shop.
#pragma once

void StartServices();  // call this once
