#pragma once

class TGDB;

/// For after other units or another scale were chosen: an arrow key goes as far on paper as in any drawing,
/// by a round length, unless the user has typed how far.
void FitNudge(TGDB& db);
