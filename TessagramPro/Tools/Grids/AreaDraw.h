#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

/// One press of a tool that fills an area with something regular. On a closed shape that is the area, on
/// empty paper the region round the press, when that pauses. Then the pattern follows the pointer, which
/// brings one of its places to a point, until the release or the next click.
class AreaDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

protected:
    /// False when it cannot fill the area; then the press only beeps.
    virtual bool Begin() = 0;
    /// After every change of mOrigin and the keys.
    virtual void SetPattern() = 0;
    virtual void NextOrigin() { mLoop.NewTGMouseS(mShift, mOrigin); }
    virtual void DrawPattern(TGStrokeworks* env) = 0;
    /// The objects to store, in an undo step that is open already. None when none of the pattern lies in the
    /// area.
    virtual std::vector<TGObject> Pattern() = 0;

    /// Whether the pattern ends at the outline, whose line then lies in front of it.
    virtual bool EndsAtOutline() const { return false; }

    TGObject mArea; ///< a closed polygon
    TGPoint mOrigin;
    bool mShift = false;

private:
    bool ChooseArea(TGPoint click);
    /// Longer than a quick click.
    bool PressLasts();
    void FillOn(const TGObjectList& layerList, const TGObjectSpec& outline);
    void Place();

    TGObjectList mResultList;
    TGObjectSpec mOutline; ///< invalid when several objects bound the area
};

/// Shows what a press would fill.
void ShowArea(TGPtr<TGDB> db, TGStrokeworks* env);
