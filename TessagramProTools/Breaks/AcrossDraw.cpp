/*
 * Draws a line that stands square on the edge where it starts, then lets a parallel second line be
 * pulled off it. The first phase is driven by LineDraw through the overridden methods, while
 * PushSideways runs a tracking loop of its own. Subclasses fill `mSymbols`, which is what gets
 * drawn and placed. It must hold the first symbol before PushSideways is called.
 */
#include "TessagramProTools/Breaks/AcrossDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/DB/TGDB.h"

void AcrossDraw::DoInitialPicks(TGPoint click)
{
    LineDraw::DoInitialPicks(click);
    // Keeps the press as the base class set it, since SetOurLineObject moves `mStartPt` along the
    // edge.
    mPressed = mStartPt;
    mEdge = EdgeAt(click);
    if (!mEdge) // the grid may have moved the click off its edge
        mEdge = EdgeAt(UnsnappedClick(mDB, click));
}

std::optional<TGLine> AcrossDraw::EdgeAt(TGPoint point) const
{
    TGLine edge;
    return PickInfoRec(mDB).PickAllLinePtsDeep(point, edge.p1, edge.p2) ? std::optional(edge) : std::nullopt;
}

void AcrossDraw::SetOurLineObject()
{
    constexpr double kBeside = 5; // pixels; a pointer this close to the first edge still moves along it
    // Undoes the shift of the previous pass, so that each pass starts from the press.
    mStartPt = mPressed;
    const auto isAway = [&](TGPoint from) { return !SimilarOnScreen(mDB, from, mEndPt); };
    // A press that snapped beside the edge doesn't yet count as a drag.
    if (!mEdge || mShift || !isAway(mPressed)) {
        // Must be cleared before the base class runs, because ShiftConstrains returns false while
        // it is set.
        mIsSquare = false;
        return LineDraw::SetOurLineObject();
    }
    // The line ends on the edge under the pointer, even if the grid has moved the point.
    const TGPoint pointer = mDB->UnsnappedPt();
    std::optional<TGLine> edge = EdgeAt(pointer);
    if (!edge && mEdge->Distance(pointer) * mDB->Zoom() <= kBeside)
        edge = mEdge;
    if (edge)
        mEndPt = edge->PerpendicularPt(mEndPt);
    // A pointer that moves along the edge draws a line on the edge.
    mIsSquare = isAway(mEdge->PerpendicularPt(mEndPt));
    // A square line starts opposite its end, not at the press. With an edge along y = 0, a press
    // at (3, 0) and an end at (8, 40), it starts at (8, 0). With the end at (8, 0), it runs on the
    // edge from (3, 0).
    mStartPt = mEdge->PerpendicularPt(mIsSquare ? mEndPt : mPressed);
    SetOurLinePts();
}

bool AcrossDraw::TrackLength(FernEdit edit, const char* title, const QString& label, double& length,
                             const std::function<void(TGPoint)>& measure)
{
    edit.SetUpLength(GetTessagramProLocalizedCStr255(QString::fromLatin1(title)), label);
    TGPoint pointer = mEndPt;
    // Gives `length` a value before the first pass shows it.
    measure(pointer);
    Typing typing = Typing::none;
    const Ending ending = TrackNextPoint([&] {
        mLoop.Scroll();
        DrawOurObject();
        Platform::SetCursor(Fernworks::smallPlusCsr());
        ShowOffsetOnly(edit, length, false);
        ReadPointer(pointer);
        if (!mLoop.Escaped())
            measure(pointer);
        return typing = TypeOnTab([&] { return edit.EditLength(length); });
    });
    // Return ends the tracking as `cancelled`, just as Escape does. It counts as acceptance if
    // neither the loop nor the typing was canceled.
    const bool byEnter = ending == Ending::cancelled && !mLoop.Escaped() && typing != Typing::cancelled;
    return ending == Ending::pointed || ending == Ending::typed || byEnter;
}

bool AcrossDraw::PushSideways(const std::function<void()>& follow)
{
    // From here on, KeepFinishedWork can place the first symbol if the second phase is
    // interrupted.
    mFirst = mSymbols[0];
    const FernEdit edit(mDB);
    const auto measure = [&](TGPoint pointer) {
        MeasureOffset(pointer);
        follow();
    };
    const bool pushed = TrackLength(edit, "Edit - Offset", u"Offset:"_qs, mOffset.distance, measure);
    if (edit.WasTypedWithSide(FernValue::length))
        mOffset.side = kClockwise; // the side of positive values in EditHeight
    mOffset.TakeTypedSide();
    // A typed distance or side arrives after the last measurement, so the symbols must be brought
    // up to date once more.
    follow();
    return pushed;
}

TGObject AcrossDraw::PushedLine() const
{
    TGObject pushed = mLine.Copy();
    mOffset.SetOffsetLine(mLine, pushed);
    return pushed;
}

void AcrossDraw::MeasureOffset(TGPoint pointer)
{
    TGPoint foot;
    mOffset.GetLineOffset(mLine, pointer, foot);
}

void AcrossDraw::DrawOurObject()
{
    // Also true for an empty list, so the plain guide line is visible as long as there is no
    // symbol to show.
    const bool isTooShort = std::ranges::all_of(mSymbols, &TGObject::EmptyObject);
    mBuffer.Show([&](TGStrokeworks* env) {
        DrawPerpSnapAtA(mIsSquare, env, mLine.Line());
        if (isTooShort)
            DrawScreenGuideLine(mDB, env, mLine.Line().p1, mLine.Line().p2);
        for (const TGObject& symbol : mSymbols)
            DrawObj(mDB, env, symbol, kStrongDraw);
    });
}

void AcrossDraw::PlaceSymbols()
{
    mWorking = !PlaceDrawnObjects(mDB, mSymbols, mUnselected);
}

bool AcrossDraw::KeepFinishedWork()
{
    if (mWorking && mDB && mFirst.NotEmptyObject()) {
        mSymbols = {mFirst};
        PlaceSymbols();
    }
    return !mWorking;
}
