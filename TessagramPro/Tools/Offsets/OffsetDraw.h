#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Tools/Offsets/OffsetSettings.h"
#include "Tessagramdb/Object/TGObject.h"

class FWDialog;

/// From a press on an object to where a parallel of it shall run. What comes of that is the tools' own.
class OffsetDraw : public BaseTool
{
public:
    bool ToolDraw(TGPoint click) override;

protected:
    OffsetDraw(TGPtr<TGDB> db, ToolModeRec& mode, const OffsetLengths& lengths, aClipLevel clipping);

    /// Finds what lies under the press.
    virtual bool FindSource(TGPoint press);
    /// Takes the picked object as mSource, or refuses it.
    virtual bool TakeSource(const PickInfoRec& pick) = 0;
    /// Where the results will lie.
    virtual TGObjectList ResultList() const = 0;
    /// On which layer distances count.
    virtual TGObjectList MeasuredList() const { return ResultList(); }
    /// Each press of Option once.
    virtual void OptionWasPressed() = 0;
    virtual void SetUpEdit(FernEdit& edit) const = 0;
    virtual void ShowValues(FernEdit& edit) const = 0;
    virtual bool EditValues(FernEdit& edit) = 0;
    virtual std::vector<TGObject> Results() const = 0;
    /// In the undo step that is open.
    virtual void Place() = 0;
    /// Whether something comes of a gesture that ended so.
    virtual bool CanPlace(Ending ending) const;

    /// Whether the distance is the one of the settings.
    bool IsFixed() const { return mMode.TheMode() == (mShift ? 1 : 0); }
    double FixedDistance() const { return mLengths.Local(mDB); }
    TGPoint Pointer() const { return mPointer; }

    Typing Step(FernEdit& edit);
    /// Gets side and distance from the pointer.
    virtual void Measure();

    TGObject mSource;
    aParOffSpec mSpec;
    OffsetLengths mLengths;
    TGPoint mPress, mPointer;

private:
    /// Whether clipping would take anything away.
    bool KeepsLoops();
    void Draw();
    void DrawRuler(TGStrokeworks* env);

    ToolModeRec& mMode;
    TGPoint mFoot; ///< where on the source the distance is measured from
    bool mShift = false;
    double mBalloonWidth = 0;
};

/// The object in the drawing beside which something that was made of the picked one belongs.
TGObjectSpec PlaceOf(const PickInfoRec& pick);
/// A copy of what was picked: the object itself, but the whole of a spline and of an outline that was
/// attached.
TGObject SourceOf(const PickInfoRec& pick);
/// Both lengths, of which a press of Option takes the second.
void AddLengthRows(FWDialog& dialog, const char* label, OffsetLengths& lengths);
/// For a preview: what a press would take, and the distance while it is fixed.
void ShowOffsetSource(TGPtr<TGDB> db, TGStrokeworks* env, bool (*takes)(const PickInfoRec&),
                      const ToolModeRec& mode, const OffsetLengths& lengths);
/// At the pointer.
void ShowOffset(TGPtr<TGDB> db, TGStrokeworks* env, const OffsetLengths& lengths);
