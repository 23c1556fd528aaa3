#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGListIterator;
class TGStrokeworks;
struct CutPieces;

/// The knife: replaces the objects that a segment crosses with their pieces, which keep their elevation and
/// their part of a gradient.
class LineCut
{
public:
    /// With `closePieces`, a closed shape is divided into closed parts.
    LineCut(TGPtr<TGDB> db, TGPoint a, TGPoint b, bool selectedOnly, bool closePieces);

    /// Excludes this object from the cut.
    void Spare(const TGObjectSpec& object) { mSpared = object; }
    /// Cuts in one undo step, and selects the pieces. If there is nothing to cut, returns false and changes
    /// nothing.
    bool DoCut();
    /// Shows what would be cut, and where.
    void DrawLiveList(TGStrokeworks* env) const;

    /// The results of DoCut(), for the tool's feedback.
    TGObjectList NewPieces() const { return mPieces; }
    TGPolygonRef CutPoints() const { return mCutPoints; }

private:
    TGListIterator Candidates(const TGObjectList& list) const;
    /// For a bitmap, only finds the points.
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
