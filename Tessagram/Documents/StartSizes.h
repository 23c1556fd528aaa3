#pragma once

class TGDB;

/// Gives a new drawing round values in its own units, and dimensions that match its texts. The defaults of
/// the drawing library and of files are round only in inches.
void StartInOwnUnits(TGDB& db);
