#pragma once

#include "Tessagramdb/Attributes/TGSharedResource.h"

class TGAttributeRec;
class TGHatchRecord;

// What tools give to the objects that they draw next. Without a palette there are no tools to change.

/// The change of TGAttributeChange that was asked for while nothing is selected.
void ChangePaletteAttributes(short code, const TGAttributeRec& values);
/// False when the present tool draws nothing that can be hatched.
bool HatchCurrentTool(const TGSharedResource<TGHatchRecord>& hatch);
