#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"

/// From a press on one object to another, dragged or from click to click. Nothing snaps, so that the picks
/// tell which parts of the objects are meant.
class ObjectToObject : public BaseTool
{
public:
    explicit ObjectToObject(TGPtr<TGDB> db) : BaseTool(db) {}

    /// A press that just misses an object only sounds.
    bool ToolDraw(TGPoint click) override;

protected:
    /// Whether the tool can begin with mFirst.
    virtual bool TakesFirst() const = 0;
    /// For a press on empty paper, or on what the tool does not take: true when it has done something.
    virtual bool PressBeside() { return false; }
    /// What a release on mSecond would make, over both objects, which are highlighted.
    virtual void DrawResult(TGStrokeworks* env) = 0;
    /// True when it has changed something.
    virtual bool Join() = 0;
    /// Once a step.
    virtual void SetOurCursor() const {}

    /// Lets the user click one of these points; the only one needs no click.
    std::optional<size_t> ChoosePoint(const std::vector<TGPoint>& points);

    PickInfoRec mFirst{mDB}, mSecond{mDB};
    TGPoint mFirstPt, mSecondPt; ///< where they were picked
    bool mOption = false;        ///< is held
    bool mCommand = false;

private:
    bool DragToSecond();
    void Step();
    void DrawPicked(TGStrokeworks* env) const;

    const SnapSetter mNoSnaps{false, false};
    bool mHasSecond = false;
};
