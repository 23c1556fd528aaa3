#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Tools/Join/JoinPathList.h"

#include <optional>

/// Joins the object that was pressed on with the chain that hangs on it, as far as the pointer has gone; or
/// with any other open object, across the gap.
class DrawJoin : public BaseTool
{
public:
    /// When it goes on, it joins what is clicked next, until a click hits no chain.
    DrawJoin(TGPtr<TGDB> db, const JoinSet& settings, bool goesOn);

    bool ToolDraw(TGPoint click) override;

private:
    /// The chain under the pointer, and the last object of it that is to be joined.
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
    /// The two objects as they are to be joined, nearest ends together.
    TGObject AcrossGap(std::vector<TGPoint>& junctions) const;

    const JoinSet mSet;
    const bool mGoesOn;
    const SnapSetter mWithoutSnaps{false, false};
    TGObjectSpec mFirst;
    TGPoint mClick; ///< on the first object
    TGPoint mPointer;
    bool mShift = false;
    bool mOption = false;
    bool mBridged = false; ///< after which it does not go on
    JoinPathList mPaths;
    std::optional<Target> mTarget;
    std::optional<TGObjectSpec> mSecond; ///< what lies under the pointer without belonging to a chain
};
