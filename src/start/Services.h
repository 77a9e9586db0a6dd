// Starts the services that run until the program ends: sound, notifications, ads, the shop.
#pragma once

void StartServices();  // call this once
