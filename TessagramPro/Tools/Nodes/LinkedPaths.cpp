/*
 * Converts objects so that linked copies keep following their base.
 */
#include "TessagramPro/Tools/Nodes/LinkedPaths.h"

#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"

TGObject WithConvertedBase(const TGObject& object, TGObject (*convert)(const TGObject&))
{
    if (!LinkedBase(object))
        return convert(object);
    TGObject linked = object.Copy();
    TGObject& base = *LinkedBase(linked);
    const TGObject converted = convert(base);
    // If the base can't be converted, the result is empty and the copy is dropped.
    if (converted.EmptyObject())
        return {};
    base = converted;
    RebuildParaOffsetObj(linked);
    return linked;
}
