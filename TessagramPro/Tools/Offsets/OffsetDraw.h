#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Tools/Offsets/OffsetSettings.h"
#include "Tessagramdb/Object/TGObject.h"

class FWDialog;

/// The gesture of tools that offset an object: press on it, then point where its parallel goes. Subclasses
/// define what is placed.
class OffsetDraw : public BaseTool
{
public:
    bool ToolDraw(TGPoint click) override;

protected:
    OffsetDraw(TGPtr<TGDB> db, ToolModeRec& mode, const OffsetLengths& lengths, aClipLevel clipping);

    /// Finds the object under the press.
    virtual bool FindSource(TGPoint press);
    /// Sets mSource to the picked object. Returns false if the tool can't use it.
    virtual bool TakeSource(const PickInfoRec& pick) = 0;
    /// Returns the list for the results.
    virtual TGObjectList ResultList() const = 0;
    /// Returns a list on the layer whose scale applies to distances.
    virtual TGObjectList MeasuredList() const { return ResultList(); }
    /// Called once for each press of Alt.
    virtual void OptionWasPressed() = 0;
    virtual std::vector<TGObject> Results() const = 0;
    /// Places the results, in the undo step that is open.
    virtual void Place() = 0;
    /// Whether a gesture with this ending places something.
    virtual bool CanPlace(Ending ending) const;

    /// Whether the distance is the fixed one in the settings.
    bool IsFixed() const { return mMode.Constrains(mShift); }
    double FixedDistance() const { return mLengths.Local(mDB); }
    TGPoint Pointer() const { return mPointer; }

    void SetUpEdit(FernEdit& edit) const;
    Typing Step(FernEdit& edit);
    /// Sets side and distance from the pointer.
    virtual void Measure();

    TGObject mSource;
    aParOffSpec mSpec;
    OffsetLengths mLengths;
    short* mNumber = nullptr; ///< the number of parallels, if the user can type that, too
    TGPoint mPress, mPointer;

private:
    void ShowValues(FernEdit& edit) const;
    bool EditValues(FernEdit& edit);
    /// Whether there are loops that clipping would remove.
    bool KeepsLoops();
    void Draw();
    void DrawRuler(TGStrokeworks* env);

    ToolModeRec& mMode;
    TGPoint mFoot; ///< the point on the source from which the distance is measured
    bool mShift = false;
    double mBalloonWidth = 0;
};

/// Returns a copy of the picked object or, for splines and attached outlines, of the whole.
TGObject SourceOf(const PickInfoRec& pick);
/// Adds rows for both lengths. Alt switches to the second one.
void AddLengthRows(FWDialog& dialog, const char* label, OffsetLengths& lengths);
/// Previews the object that a press would use, and the distance if it is fixed.
void ShowOffsetSource(TGPtr<TGDB> db, TGStrokeworks* env, bool (*takes)(const PickInfoRec&),
                      const ToolModeRec& mode, const OffsetLengths& lengths);
/// Shows the distance at the pointer.
void ShowOffset(TGPtr<TGDB> db, TGStrokeworks* env, const OffsetLengths& lengths);
