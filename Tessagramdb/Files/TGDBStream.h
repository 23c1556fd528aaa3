#pragma once

class TGDB;

/// Tells the user that the drawing or library is less than its file held, and keeps the next save from
/// taking that file's place.
void ReportDamage(TGDB& db);
