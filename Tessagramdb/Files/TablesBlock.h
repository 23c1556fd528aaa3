#pragma once

#include "Tessagramdb/DB/TGDB.h"

// The attribute tables of a drawing in its file. After reading, no table is empty.

/// Patterns, colors, pens, dashes and line ends.
void PutTables(TGPtr<TGDB> db, TGStreamBase& stream);
void GetTables(TGPtr<TGDB> db, TGStreamBase& stream);

void PutStyleTables(TGPtr<TGDB> db, TGStreamBase& stream);
void GetStyleTables(TGPtr<TGDB> db, TGStreamBase& stream);

void PutHatchTable(TGTableRef<TGHatchRecord> table, TGStreamBase& stream);
TGTableRef<TGHatchRecord> GetHatchTable(TGStreamBase& stream);

void PutAttributeStyles(TGPtr<TGDB> db, TGStreamBase& stream);
void GetAttributeStyles(TGPtr<TGDB> db, TGStreamBase& stream);
