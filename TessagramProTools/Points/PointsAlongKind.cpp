/*
 * Builds a row of crosses along a line as one object of an external kind, and supplies the methods
 * for its handles, pen changes and stretching. The line is not stored: EndsOf takes it from the
 * first and last members, so their order matters. InstallPointsAlongMethods registers the methods
 * under the same ID that PointsAlongObject gives its rows.
 */
#include "TessagramProTools/Points/PointsAlongKind.h"

#include "TessagramPro/Feedback/KindHandles.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Selection/TGHandles.h"

namespace {

/// None for a group without members, which a file may contain.
std::optional<TGLine> EndsOf(const TGObject& row)
{
    const TGObjectList points = row.GroupList();
    if (points.empty())
        return {};
    return TGLine{points[0].DataPoint(), points[points.size() - 1].DataPoint()};
}

long FindPtsAlongHandles(TGPtr<TGDB> db, const TGPoint& where, const TGObject* row)
{
    const std::optional<TGLine> ends = EndsOf(*row);
    // Handle 1 is the first cross and 2 the last; StretchedCopy relies on these numbers.
    return ends ? FindHandle(db, where, {{1, ends->p1}, {2, ends->p2}}) : kNoHandle;
}

void PaintPtsAlongHandles(TGStrokeworks* env, const TGObject* row)
{
    if (const std::optional<TGLine> ends = EndsOf(*row)) {
        DrawStdHndl(env, ends->p1);
        DrawStdHndl(env, ends->p2);
    }
}

bool ChangePtsAlongAttr(short code, TGObject* row, TGAttributeRec& values)
{
    TGObjectList points = row->GroupList();
    // Accepts a range of codes, so it depends on the pen codes being numbered without others
    // between them. Anything else returns false before a cross is touched.
    if (code < kChangePenColor || code > kChangePenAlpha || points.empty())
        return false;
    for (TGObject& point : points)
        ChangeAttrRec(code, &point, values);
    row->SetChanged();
    return true;
}

class PtsAlongHandler : public StretchedCopyHandler
{
    /// The crosses keep their size and their pen.
    TGObject StretchedCopy() const override
    {
        TGObject row = mTarget->CopyPreservingIdentity();
        TGLine ends = EndsOf(row).value_or(TGLine());
        (mHandle == 1 ? ends.p1 : ends.p2) = mCurrent;
        TGObjectList points = row.GroupList();
        // Five crosses give 4, so the second lands at 1/4 of the line. The minimum of 1 is for a
        // single cross, where 0 / 0 would give no valid place.
        const double last = std::max(1.0, double(points.size()) - 1);
        for (unsigned long index = 0; index < points.size(); ++index)
            points[index].SetDataPoint(ends.TPt(index / last));
        row.SetChanged();
        return row;
    }
};

TGStretchHandlerBase* StretchPtsAlong()
{
    // One handler serves all rows, and being static it remains valid after the return.
    static PtsAlongHandler handler;
    return &handler;
}

} // namespace

TGObject CrossAt(TGPoint where)
{
    TGObject cross;
    InitACrossPointObj(&cross);
    ApplyToolAttributesToObject(cross);
    cross.SetDataPoint(where);
    return cross;
}

TGObject PointsAlongObject(const TGLine& line, int divisions)
{
    TGObject row;
    InitXTNLObj(XTNLObjectUUID::PtsAlongObjID, row);
    // Both ends get a cross, so 4 divisions make five, at 0, 0.25, 0.5, 0.75 and 1. The number of
    // divisions must be at least 1, as 0 would divide zero by zero.
    for (int k = 0; k <= divisions; ++k)
        SelectAppendObj(CrossAt(line.TPt(double(k) / divisions)), row.GroupList());
    return row;
}

void InstallPointsAlongMethods()
{
    // The table is static because the registration receives a pointer to it. Its entries are
    // filled in before AddXTNLObject hands it over.
    static TGMethodTable* const methods = CreateMethodTable();
    methods->FindHndl = FindPtsAlongHandles;
    methods->PaintHndls = PaintPtsAlongHandles;
    methods->ObjectAttr = ChangePtsAlongAttr;
    methods->StretchHandler = StretchPtsAlong;
    AddXTNLObject(XTNLObjectUUID::PtsAlongObjID, TGExternal::currentExternal(), methods);
}
