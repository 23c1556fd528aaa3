#pragma once

#include "Tessagramdb/Edit/Gestures/TGStretchHandlerBase.h"
#include "Tessagramdb/Selection/SelectObjects.h"

#include <vector>

/// Selects with the rectangle between the raw points. During the gesture, it shows the handles that the
/// selection would have. If Shift is held at the press, it adds or removes objects. It has no target and
/// makes no undo step.
class TGMarqueeHandler : public TGStretchHandlerBase
{
public:
    /// Returns the mode that the user prefers, or the other one while Ctrl is held.
    static SelectionType SelectionMode();
    /// If so, it also paints the handles of the objects that were selected before and stay selected.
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
    std::vector<TGObjectSpec> mCandidates; ///< searched in the drawing once per step
};
