#pragma once

#include "Tessagramdb/Object/TGObject.h"

/// The handles of a section line.
enum SectionHandle : long {
    kSectionStart = 1,
    kSectionCentre = 2,  ///< of the bubble, or the other end of the cutting line
    kSectionPointer = 3, ///< these two turn the mark to the side on which the pointer is
    kSectionTail = 4,
};

/// The section line after its handle was dragged to the point. Only what hangs on that handle follows; the
/// sizes of all parts stay. A level or upright line stays so unless Shift is held, and a slanted one keeps
/// its direction with it.
TGObject ReshapedSectionLine(const TGObject& section, long handle, TGPoint point, bool shift);

/// With its ends there; marks and labels follow theirs. It has a least length.
TGObject SectionLineBetween(const TGObject& section, TGPoint start, TGPoint centre);
