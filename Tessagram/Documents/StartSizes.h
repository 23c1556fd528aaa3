#pragma once

class TGDB;

/// What a new drawing and its tools start with is round in the drawing's units. Library and files know only
/// round inches.
void StartInOwnUnits(TGDB& db);
