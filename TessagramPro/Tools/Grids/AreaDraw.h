#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

/// Handles a press of a tool that fills an area with a regular pattern. The area is the closed shape under
/// the press or, if the user holds the button on empty paper, the closed region around the press. The pattern
/// then follows the pointer, so that one of its points can be aligned, until the release or the next click.
class AreaDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

protected:
    /// Returns false if the pattern can't fill the area. The press then only beeps.
    virtual bool Begin() = 0;
    /// Called after each change of mOrigin or the keys.
    virtual void SetPattern() = 0;
    virtual void NextOrigin() { mLoop.NewTGMouseS(mShift, mOrigin); }
    virtual void DrawPattern(TGStrokeworks* env) = 0;
    /// Returns the objects to store, in an undo step that is already open. Returns none if no part of the
    /// pattern is in the area.
    virtual std::vector<TGObject> Pattern() = 0;

    /// Whether the pattern ends at the outline, which must then stay in front of it.
    virtual bool EndsAtOutline() const { return false; }

    TGObject mArea; ///< a closed polygon
    TGPoint mOrigin;
    bool mShift = false;

private:
    bool ChooseArea(TGPoint click);
    /// Whether the press is longer than a quick click.
    bool PressLasts();
    void FillOn(const TGObjectList& layerList, const TGObjectSpec& outline);
    void Place();

    TGObjectList mResultList;
    TGObjectSpec mOutline; ///< invalid if several objects bound the area
};

/// Shows the area that a press would fill.
void ShowArea(TGPtr<TGDB> db, TGStrokeworks* env);
