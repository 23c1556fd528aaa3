/*
 * Cuts the objects of a drawing along a segment, or previews that cut. DoCut() and DrawLiveList()
 * both get their objects from Candidates() and their cut points from Preview(). For the real cut,
 * Cut() adds what the preview can do without: the halves of bitmaps, the elevation and the
 * gradient of the pieces. DoCut() first collects the successors of the objects and then hands them
 * to ReplaceObjects() in a single call. The pieces and cut points stay in the object until the
 * next DoCut().
 */
#include "TessagramPro/Operations/LineCut.h"

#include "TessagramPro/Bitmaps/LineBitsCut.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/Crossings.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/GradientCut.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Operations/ReplaceObjects.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/CutParts.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/CutWithLine.h"

using T = TGObjectType;

namespace {

bool IsClosedShape(const TGObject& object)
{
    // Rectangles and ovals count by their kind, whatever Closed() says.
    return object.Closed() || object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::oval, T::rOval);
}

/// Returns the parts of a closed shape, each closed along the cut.
CutPieces ClosedPiecesOfCut(const TGObject& object, const TGLine& line)
{
    // AsFilled() can return a closed shape for an object that isn't closed itself, which is why
    // both are tested below.
    const TGObject shape = AsFilled(object);
    if (!IsClosedShape(shape))
        return PiecesOfCut(object, line);
    CutPieces cut = PiecesOfCut(shape, line, false);
    cut.pieces = JoinedParts(shape, line, std::move(cut.pieces));
    if (cut.pieces.size() < 2 && !IsClosedShape(object))
        return PiecesOfCut(object, line); // an open room that isn't divided keeps its doorways
    for (TGObject& piece : cut.pieces)
        if (!piece.Closed())
            piece = ClosedStraight(piece, {piece});
    return cut;
}

/// Returns no points unless the segment passes completely through the bitmap.
std::vector<TGPoint> CutsOfFrame(const TGObject& bitmap, const TGLine& line)
{
    // The line is intersected with the cropped and turned frame, not with the upright bounds. A
    // segment that ends inside crosses the frame once, and so returns nothing.
    TGObject frame(T::poly);
    frame.SetPolygonRef(TGPolygonRef(bitmap.CropRect(), bitmap.RotationAngle()));
    TGPolygonRef points;
    GetLinePolyInx(line.p1, line.p2, frame, true, points);
    return points.size() == 2 ? points.Points() : std::vector<TGPoint>();
}

std::vector<TGObject> HalvesOf(const TGObject& bitmap, const TGLine& line)
{
    LineBitsCut cutter(bitmap);
    if (TGLine inBitmap; !cutter.GotCutsOnRect(line.p1, line.p2, inBitmap.p1, inBitmap.p2))
        return {};
    // Both halves exist before the call, since the cutter returns one and writes the other through
    // its argument.
    std::vector<TGObject> halves(2);
    halves[0] = cutter.TrimBitsObjStraight(halves[1]);
    // It is both halves or none. An empty result makes DoCut() pass over the bitmap, which then
    // stays whole.
    if (std::ranges::any_of(halves, &TGObject::EmptyObject))
        return {};
    for (TGObject& half : halves)
        half.Select();
    return halves;
}

} // namespace

LineCut::LineCut(TGPtr<TGDB> db, TGPoint a, TGPoint b, bool selectedOnly, bool closePieces)
    : mDB(std::move(db)), mLine(a, b), mSelectedOnly(selectedOnly), mClosePieces(closePieces)
{
}

bool LineCut::DoCut()
{
    // Without this reset, a second cut would add its pieces and points to those of the first.
    mPieces = TGObjectList();
    mCutPoints = TGPolygonRef();
    std::vector<Successors> replaced;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(mDB, false, RequestedLayers); layers.Next(list);) {
        for (TGListIterator objects = Candidates(list); objects.Next();) {
            if (objects.Spec() == mSpared)
                continue;
            CutPieces cut = Cut(*objects.Object());
            if (cut.pieces.empty())
                continue;
            mCutPoints.Append(cut.points);
            // Has to come before the pieces are moved into `replaced` below.
            for (const TGObject& piece : cut.pieces)
                mPieces.Append(mDB, piece);
            replaced.push_back({objects.Spec(), std::move(cut.pieces)});
        }
    }
    // Replacing waits until the loops are done, so the lists don't change while they are iterated.
    // A cut of selected objects leaves the remaining selection alone, while a cut of everything
    // drops it.
    return ReplaceObjects(mDB, std::move(replaced),
                          mSelectedOnly ? OtherSelection::stays : OtherSelection::goes);
}

void LineCut::DrawLiveList(TGStrokeworks* env) const
{
    TGPolygonRef points;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(mDB, false, RequestedLayers); layers.Next(list);) {
        for (TGListIterator objects = Candidates(list); objects.Next();) {
            // Uses Preview() instead of Cut(), so no bitmap is split and no gradient divided just
            // for drawing.
            const CutPieces cut = Preview(*objects.Object());
            if (!cut.points.empty())
                DrawObj(mDB, env, *objects.Object(), kHiliteDraw);
            points.Append(cut.points);
        }
    }
    ExplodePts(mDB, env, points);
}

TGListIterator LineCut::Candidates(const TGObjectList& list) const
{
    TGObjectTestFunction test = AllVisUnlockedNonRefObjs;
    if (mSelectedOnly)
        test = SelectedUnlockedNonRefObjs;
    TGRect reach = mLine.Bounds();
    // The bounds of a horizontal or vertical line have no height or width, so they are widened by
    // the coincidence tolerance. This is a first selection by bounds: whether an object is really
    // crossed is decided by Preview().
    reach.Outset(kCoincidence);
    return TGListIterator(list, false, test).Within(reach);
}

CutPieces LineCut::Preview(const TGObject& object) const
{
    if (object.ObjectType() == T::bits)
        return {{}, CutsOfFrame(object, mLine)};
    return mClosePieces ? ClosedPiecesOfCut(object, mLine) : PiecesOfCut(object, mLine);
}

CutPieces LineCut::Cut(const TGObject& object) const
{
    CutPieces cut = Preview(object);
    // The points decide whether anything is cut, since Preview() returns no pieces for a bitmap
    // even when the line crosses it.
    if (cut.points.empty())
        return {};
    if (object.ObjectType() == T::bits)
        cut.pieces = HalvesOf(object, mLine);

    // Made from the uncut object, because a piece has to show its own part of the whole gradient.
    const GradientCutMachine gradient(object);
    for (TGObject& piece : cut.pieces) {
        TransferZElevation(&object, &piece);
        gradient.CutGradient(piece);
    }
    return cut;
}
