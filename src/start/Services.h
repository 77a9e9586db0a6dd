// What runs beside every scene, from the program's first moment to its last.
#pragma once

void StartServices();  // once
