#pragma once

#include "Tessagramdb/Edit/Gestures/TGStretchHandlerBase.h"
#include "Tessagramdb/Selection/SelectObjects.h"

#include <vector>

/// Selects with the rectangle between the raw points, and meanwhile shows the handles that it would give.
/// With Shift at the press it toggles what it takes. It has no target and makes no undo step.
class TGMarqueeHandler : public TGStretchHandlerBase
{
public:
    /// As the user prefers it; the other way while Ctrl is held.
    static SelectionType SelectionMode();
    /// Then it also paints the handles of what was selected before and stays so.
    bool Toggles() const { return mToggles; }

protected:
    void BeginSession() override;
    void EndSession() override;
    void Tracking() override;
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;

private:
    TGRect Marquee() const { return {mRawStart, mRawCurrent}; }
    void DrawHandles(TGStrokeworks* env, TGRect dirty) const;

    bool mToggles = false;
    std::vector<TGObjectSpec> mCandidates; ///< the drawing is searched once a step
};
