#pragma once

#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "TessagramPro/Tools/Offsets/ParOffSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

/// Draws a line across a part. A parallel line can then be dragged off it. A line that starts on an edge
/// stays perpendicular to it unless Shift is held. Subclasses convert the lines to symbols, which are shown
/// and placed.
class AcrossDraw : public LineDraw
{
public:
    explicit AcrossDraw(TGPtr<TGDB> db) : LineDraw(db) {}
    /// Places the first symbol if the second one still follows the pointer.
    bool KeepFinishedWork() override;

protected:
    void DoInitialPicks(TGPoint click) override;
    void SetOurLineObject() override;
    bool ShiftConstrains() const override { return !mIsSquare && LineDraw::ShiftConstrains(); }
    void DrawOurObject() override;
    /// Called while a length is tracked, after the line has been drawn.
    virtual void ReadPointer(TGPoint& pointer) { mLoop.NewTGMouse(pointer); }
    virtual void MeasureOffset(TGPoint pointer);

    /// Lets the user set one more length with a click, Return or a typed value. Returns false if canceled.
    bool TrackLength(FernEdit edit, const char* title, const QString& label, double& length,
                     const std::function<void(TGPoint)>& measure);
    /// Lets the user set mOffset, the distance to the second line. Calls `follow` after each change. Returns
    /// false if canceled.
    bool PushSideways(const std::function<void()>& follow);
    TGObject PushedLine() const;
    /// Places mSymbols in one undo step, without the empty ones.
    void PlaceSymbols();

    std::vector<TGObject> mSymbols; ///< empty objects where a line is too short
    aParOffSpec mOffset;
    std::optional<TGLine> mEdge; ///< the edge that the line starts on

private:
    std::optional<TGLine> EdgeAt(TGPoint point) const;

    TGObject mFirst; ///< empty until the second symbol is being placed
    TGPoint mPressed;
    bool mIsSquare = false; ///< whether the line is perpendicular to the edge
};
