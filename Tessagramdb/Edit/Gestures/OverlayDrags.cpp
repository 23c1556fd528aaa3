/*
 * Sorts old-style drag calls by the kind of object and by where the drag began, and ends in stubs
 * that only log. Calls with an object spec are unpacked into a list and an index and passed to the
 * function of the same name. The dimension and group functions then choose between the general
 * drag and the text drag. Constraining a point to an axis is separate and does real work.
 */
#include "Tessagramdb/Edit/Gestures/OverlayDrags.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/Gestures/DragHandlers.h"
#include "Tessagramdb/Selection/TGHandles.h"

// Each stub logs its own calls, so each one must be a separate function.
#define STUB(name)                                                                                           \
    void name(void*&, unsigned long, COverlayBuffer&, TGPtr<TGDB>, TGPoint, unsigned long, TGObjectList)     \
    {                                                                                                        \
        TGUnimplemented();                                                                                   \
    }

// The call has seven arguments, so it reaches the overload for lists and does not recurse.
#define FORM_WITH_SPEC(name)                                                                                 \
    void name(void*& state, unsigned long count, COverlayBuffer& overlay, TGPtr<TGDB> db, TGPoint point,     \
              TGObjectSpec object)                                                                           \
    {                                                                                                        \
        name(state, count, overlay, db, point, (unsigned long)object.Index(), object.List());                \
    }

STUB(DragGeneral)
STUB(DragDimText)
STUB(CreateDragBits)
STUB(DragLeaderText)
STUB(ResizeLeaderDim)
STUB(ResizeRRectRad)

FORM_WITH_SPEC(DragGeneral)
FORM_WITH_SPEC(DragDimLine)
FORM_WITH_SPEC(DragDimArc)
FORM_WITH_SPEC(DragGroup)
FORM_WITH_SPEC(DragLeaderText)

void DragDimLine(void*& state, unsigned long count, COverlayBuffer& overlay, TGPtr<TGDB> db, TGPoint point,
                 unsigned long index, TGObjectList list)
{
    // Uses the same test as the drag handlers, so both agree on what counts as the text.
    if (InDimensionText(list[index], point))
        DragDimText(state, count, overlay, db, point, index, list);
    else
        DragGeneral(state, count, overlay, db, point, index, list);
}

void DragDimArc(void*& state, unsigned long count, COverlayBuffer& overlay, TGPtr<TGDB> db, TGPoint point,
                unsigned long index, TGObjectList list)
{
    // The test for the text accepts lines and arcs alike, so arcs need no code of their own.
    DragDimLine(state, count, overlay, db, point, index, list);
}

void DragGroup(void*& state, unsigned long count, COverlayBuffer& overlay, TGPtr<TGDB> db, TGPoint point,
               unsigned long index, TGObjectList list)
{
    // Both conditions are needed: a leader whose index is not 1 is dragged as a whole.
    if (list[index].SpecialGroupKind() == TGGroupType::leaderDim && gDimensionGroupIndex == 1)
        DragLeaderText(state, count, overlay, db, point, index, list);
    else
        DragGeneral(state, count, overlay, db, point, index, list);
}

void TestConstrainToAxis(TGPoint anchor, TGPoint point, TGPoint& result)
{
    // Anchor and point are copies, so the caller may pass either variable as the result, too.
    result = point;
    if (TGDB::ConstrainRequested())
        result.ConstrainToAxis(anchor);
}
