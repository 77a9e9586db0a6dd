// Starts everything that runs beside the scenes until the program ends: sound, notifications, ads, the shop.
#pragma once

void StartServices();  // call this once
