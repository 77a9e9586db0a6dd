// The doors of the room open for guests who come and go. Rooms without doors ignore it.
#pragma once

enum class DoorKind { Main, Side };
void OpenDoor(DoorKind door);
