#pragma once

class TGDB;

/// Tells the user that only a part of the drawing or library could be read, and prevents the next save from
/// replacing the file.
void ReportDamage(TGDB& db);
