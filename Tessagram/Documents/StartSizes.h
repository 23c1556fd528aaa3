#pragma once

class TGDB;

/// What a new drawing starts with is round in its units, and its dimensions look like its texts. Library and
/// files know only round inches.
void StartInOwnUnits(TGDB& db);
