#pragma once

class SecretaryHeadProxy;

// In the tower, the "head_bars" of one of the player's secretaries show what is left of her. Elsewhere they are hidden.
void showTowerBars(SecretaryHeadProxy& head, bool isTower);
