#pragma once

#include "Tessagramdb/Lists/TGIterators.h"

class TGStreamBase;

/// The layers section of a drawing file. Without filters everything is written.
void PutLayers(TGPtr<TGDB> db, TGStreamBase& stream, TGLayerFilter layers = nullptr,
               TGObjectTest objects = nullptr);
/// Replaces the drawing's layers. After damage those before it are there, and what was read of the damaged
/// one.
void GetLayers(TGPtr<TGDB> db, TGStreamBase& stream);
