#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGListIterator;
class TGStrokeworks;
struct CutPieces;

/// The knife: the objects that a segment crosses give way to their pieces, which keep their elevation and
/// their part of a gradient.
class LineCut
{
public:
    /// With `closePieces` a closed shape falls into closed parts.
    LineCut(TGPtr<TGDB> db, TGPoint a, TGPoint b, bool selectedOnly, bool closePieces);

    /// Leaves this object whole.
    void Spare(const TGObjectSpec& object) { mSpared = object; }
    /// One undo step. The pieces are selected. False, and nothing happens, when there is nothing to cut.
    bool DoCut();
    /// Shows what would be cut, and where.
    void DrawLiveList(TGStrokeworks* env) const;

    /// What DoCut made, for the tool's feedback.
    TGObjectList NewPieces() const { return mPieces; }
    TGPolygonRef CutPoints() const { return mCutPoints; }

private:
    TGListIterator Candidates(const TGObjectList& list) const;
    /// Of a bitmap the points alone.
    CutPieces Preview(const TGObject& object) const;
    CutPieces Cut(const TGObject& object) const;

    TGPtr<TGDB> mDB;
    TGLine mLine;
    bool mSelectedOnly;
    bool mClosePieces;
    TGObjectSpec mSpared;
    TGObjectList mPieces;
    TGPolygonRef mCutPoints;
};
