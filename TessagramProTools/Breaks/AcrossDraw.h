#pragma once

#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "TessagramPro/Tools/Offsets/ParOffSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

/// A line across a part, which may then be pushed sideways for a second one. One that begins on an edge
/// stays square to it unless Shift is held. Subclasses make symbols of the lines, which are shown and placed.
class AcrossDraw : public LineDraw
{
public:
    explicit AcrossDraw(TGPtr<TGDB> db) : LineDraw(db) {}
    /// The first symbol, while the second one follows the pointer.
    bool KeepFinishedWork() override;

protected:
    void DoInitialPicks(TGPoint click) override;
    void SetOurLineObject() override;
    void DrawOurObject() override;
    /// For every further point.
    virtual void ReadPointer(TGPoint& pointer) { mLoop.NewTGMouse(pointer); }
    virtual void MeasureOffset(TGPoint pointer);

    /// One length more, by a click, by Enter, or typed. False when it was given up.
    bool TrackLength(FernEdit edit, const char* title, const QString& label, double& length,
                     const std::function<void(TGPoint)>& measure);
    /// Sets mOffset and calls `follow` after each change.
    bool PushSideways(const std::function<void()>& follow);
    TGObject PushedLine() const;
    /// In one undo step; empty ones are left out.
    void PlaceSymbols();

    std::vector<TGObject> mSymbols; ///< empty objects where a line is too short
    aParOffSpec mOffset;
    std::optional<TGLine> mEdge; ///< on which the line begins

private:
    TGObject mFirst; ///< empty until the second symbol is due
    TGPoint mPressed;
    bool mIsSquare = false; ///< to the edge
};
