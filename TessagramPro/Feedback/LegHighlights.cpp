/*
 * Shows one leg of a picked object by building a temporary line that borrows the object's
 * attributes and drawing it in highlight mode. The preview functions first pick at the pointer and
 * draw nothing if no leg is found. The versions with a TGStrokeworks wrap it in a FeedbackTarget
 * together with the drawing.
 */
#include "TessagramPro/Feedback/LegHighlights.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/Picking.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

void HiliteLine(const FeedbackTarget& target, TGPoint a, TGPoint b, const PickInfoRec& pick)
{
    using enum TGObjectType;
    TGObject leg(line);
    // Without a picked object, the line keeps the attributes it was created with.
    if (const TGObjectSpec picked = pick.TheObjS()) {
        // These kinds lend the line the normal style instead of their own attributes.
        if (picked->WhatObjInSet(bits, pdf, kAdvText, toolText))
            GetNormalStyle(&leg);
        else
            leg.SetAttributeRef(picked->AttributeRef());
    }
    leg.SetLinePts(a, b);
    DrawObj(target, leg, kHiliteDraw);
}

void HiliteLine(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint a, TGPoint b, const PickInfoRec& pick)
{
    HiliteLine({db, env}, a, b, pick);
}

void HiliteLinePts(const FeedbackTarget& target, TGPoint a, TGPoint b, const PickInfoRec& pick)
{
    HiliteLine(target, a, b, pick);
    // The handles come after the line so that they lie on top of it.
    DrawStdHndl(target, a);
    DrawStdHndl(target, b);
}

void HiliteLinePts(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint a, TGPoint b, const PickInfoRec& pick)
{
    HiliteLinePts({db, env}, a, b, pick);
}

void HighlightLegUnderPointer(TGPtr<TGDB> db, TGStrokeworks* env)
{
    PickInfoRec pick(db);
    if (TGPoint a, b; pick.PickAllLinePtsDeep(db->UnsnappedPt(), a, b))
        HiliteLine(db, env, a, b, pick);
}

void HighlightLegOrGuideUnderPointer(TGPtr<TGDB> db, TGStrokeworks* env)
{
    PickInfoRec pick(db);
    if (TGPoint a, b; pick.PickAllLinePtsDeepOrGuide(db->UnsnappedPt(), a, b))
        HiliteLine(db, env, a, b, pick);
}
