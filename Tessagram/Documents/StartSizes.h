#pragma once

class TGDB;

/// What a new drawing and its tools start with is round in the drawing's units. Library and files know only
/// round inches.
void StartInOwnUnits(TGDB& db);

/// For after the user has chosen other units or another scale: an arrow key goes as far on paper as before,
/// unless the user has typed how far.
void FitNudge(TGDB& db);
