#pragma once

#include "Tessagramdb/Lists/TGIterators.h"

class TGStreamBase;

/// Writes the resource section of a drawing file: the tables, the ruler, the layers with their objects, the
/// views, the dimension setup and the sheets. Without filters, all layers and objects are written.
void PutHeader(TGPtr<TGDB> db, TGStreamBase& stream, TGLayerFilter layers = nullptr,
               TGObjectTest objects = nullptr);
/// Skips damaged parts, and marks the stream as failed.
void GetHeader(TGPtr<TGDB> db, TGStreamBase& stream);
