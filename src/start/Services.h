// Starts the services that run until the program ends, such as sound, notifications and purchases. Also installs
// some of the functions in AppHooks.
#pragma once

void StartServices();  // call this once
// The last part of StartServices(). Tests call it again, because each of them removes all persistent nodes at its end.
void CreateServiceComponents();
