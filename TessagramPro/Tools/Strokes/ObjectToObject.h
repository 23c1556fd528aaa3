#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"

/// The gesture of tools that work on two objects: drag from one to the other, or click both. Nothing snaps,
/// so that the picked points tell which parts of the objects are meant.
class ObjectToObject : public BaseTool
{
public:
    explicit ObjectToObject(TGPtr<TGDB> db) : BaseTool(db) {}

    /// A press that just misses an object only plays a sound.
    bool ToolDraw(TGPoint click) override;

protected:
    /// Whether the tool can start with mFirst.
    virtual bool TakesFirst() const = 0;
    /// Handles a press on empty paper, or on an unsuitable object. Returns true if it did something.
    virtual bool PressBeside() { return false; }
    /// Previews the result of a release on mSecond. Both objects are highlighted already.
    virtual void DrawResult(TGStrokeworks* env) = 0;
    /// Returns true if it changed something.
    virtual bool Join() = 0;
    /// Called in each step.
    virtual void SetOurCursor() const {}

    /// Lets the user click one of these points. If there is only one, returns it without a click.
    std::optional<size_t> ChoosePoint(const std::vector<TGPoint>& points);

    PickInfoRec mFirst{mDB}, mSecond{mDB};
    TGPoint mFirstPt, mSecondPt; ///< where they were picked
    bool mOption = false;        ///< whether Alt is held
    bool mCommand = false;

private:
    bool DragToSecond();
    void Step();
    void DrawPicked(TGStrokeworks* env) const;

    const SnapSetter mNoSnaps{false, false};
    bool mHasSecond = false;
};
