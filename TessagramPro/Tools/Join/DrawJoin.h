#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Tools/Join/JoinPathList.h"

#include <optional>

/// Joins the object under the press with the objects connected to it, up to the one under the pointer. Or
/// joins it with any other open object across the gap.
class DrawJoin : public BaseTool
{
public:
    /// With `goesOn`, each further click joins more objects, until a click hits no chain.
    DrawJoin(TGPtr<TGDB> db, const JoinSet& settings, bool goesOn);

    bool ToolDraw(TGPoint click) override;

private:
    /// The chain under the pointer, and its last object to join.
    struct Target
    {
        size_t path, object;
    };

    void Step();
    void PickTarget();
    std::optional<Target> PickOnPaths() const;

    bool JoinTarget();
    bool JoinAcrossGap();
    bool Replace(const std::vector<TGObjectSpec>& sources, TGObject joined);

    void DrawOurObjects(TGStrokeworks* env) const;
    double WidestPen() const;
    void DrawPaths(TGStrokeworks* env) const;
    /// Returns both objects joined at the ends nearest to the press and to the pointer.
    TGObject AcrossGap(std::vector<TGPoint>& junctions) const;

    const JoinSet mSet;
    const bool mGoesOn;
    const SnapSetter mWithoutSnaps{false, false};
    TGObjectSpec mFirst;
    TGPoint mClick; ///< on the first object
    TGPoint mPointer;
    bool mShift = false;
    bool mOption = false;
    bool mBridged = false; ///< true after joining across a gap, which ends the tool
    JoinPathList mPaths;
    std::optional<Target> mTarget;
    std::optional<TGObjectSpec> mSecond; ///< the object under the pointer, if it isn't in a chain
};
