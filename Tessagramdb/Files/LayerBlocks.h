#pragma once

#include "Tessagramdb/Lists/TGIterators.h"

class TGStreamBase;

/// Writes the layers section of a drawing file. Without filters, everything is written.
void PutLayers(TGPtr<TGDB> db, TGStreamBase& stream, TGLayerFilter layers = nullptr,
               TGObjectTest objects = nullptr);
/// Replaces the drawing's layers. If the data is damaged, the layers before the damage are complete, and the
/// damaged one contains what could be read.
void GetLayers(TGPtr<TGDB> db, TGStreamBase& stream);
