#pragma once

#include "Tessagramdb/Lists/TGIterators.h"

class TGStreamBase;

/// The resource section of a drawing file: the tables, the ruler, the layers with their objects, the views,
/// the dimension setup and the sheets. Without filters every layer and object is written.
void PutHeader(TGPtr<TGDB> db, TGStreamBase& stream, TGLayerFilter layers = nullptr,
               TGObjectTest objects = nullptr);
/// What is damaged is left out, and the stream has failed.
void GetHeader(TGPtr<TGDB> db, TGStreamBase& stream);
