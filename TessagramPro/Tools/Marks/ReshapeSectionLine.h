#pragma once

#include "Tessagramdb/Object/TGObject.h"

/// The handles of a section line.
enum SectionHandle : long {
    kSectionStart = 1,
    kSectionCentre = 2,  ///< the center of the bubble, or the other end of the cutting line
    kSectionPointer = 3, ///< this and the next one flip the mark to the side of the pointer
    kSectionTail = 4,
};

/// Returns the section line after its handle was dragged to the point. Only the parts at that handle move,
/// and all parts keep their size. A horizontal or vertical line stays so unless Shift is held. With Shift, a
/// slanted line keeps its direction.
TGObject ReshapedSectionLine(const TGObject& section, long handle, TGPoint point, bool shift);

/// Returns the section line with its ends at these points. Marks and labels move with their ends. The line
/// has a minimum length.
TGObject SectionLineBetween(const TGObject& section, TGPoint start, TGPoint centre);
