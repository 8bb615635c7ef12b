#pragma once

// What the engine shows until there is a game: a text, and lamps that move.
void showFirstScene();
