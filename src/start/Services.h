// Starts the services that run until the program ends, such as sound, notifications and purchases. Also installs
// some of the functions in AppHooks.
#pragma once

void StartServices();  // call this once
