#pragma once

#include "Tessagram/Tools/Construct/PickingToolDelegate.h"

/// The base of tools whose first clicks each pick another object. As soon as the pointer is over the last of
/// these objects, the result is shown. A click that picks no other object ends the entry.
class PickSequenceDelegate : public PickingToolDelegate
{
public:
    /// `clicks` includes the clicks after the picks.
    PickSequenceDelegate(size_t objects, SelDiscrimT kinds, size_t clicks)
        : mWanted(objects), mKinds(kinds), mClicks(clicks)
    {
    }

    void toolBeginEditing() override { mPicks.clear(); }
    bool isDone() override { return placed() >= mClicks; }
    /// The last click may be at the same point as the previous one.
    bool toolHandlesMultipleClicks() override { return true; }
    bool beginsAtPoint() const override { return false; }

protected:
    /// By default, accepts any object that has not been picked yet.
    virtual bool accepts(const std::vector<Pick>& picks, const Pick& next) const;
    /// Returns the new object, or an empty one if the picks allow none. Must not change the drawing.
    virtual TGObject construct(const std::vector<Pick>& picks) = 0;
    /// Whether the new object gets the tool's attributes. Otherwise, it keeps those from construct().
    virtual bool takesToolAttributes() const { return true; }
    /// Whether the current options also change the picked objects.
    virtual bool changesPicked() const { return false; }
    /// Whether this picked object may be changed.
    virtual bool changes(const Pick&) const { return true; }
    /// Changes the picked objects. Called after the last construct(), and only if that returned an object.
    virtual void changePicked(const std::vector<Pick>&) {}

private:
    TGObjectList createObjectsForPreEdit() override { return highlighted({pick(0, mKinds).inner}); }
    TGObjectList createObjectsForTracking() override;
    TGObjectList createObjectsForInsertion() override;

    std::vector<TGObjectSpec> sources() const override { return ObjectsOf(mPicks); }

    static std::vector<TGObjectSpec> ObjectsOf(const std::vector<Pick>& picks);
    /// The clicked objects and, if another one is needed, the one under the pointer.
    std::vector<Pick> picksSoFar();
    TGObject constructed(const std::vector<Pick>& picks);

    const size_t mWanted;
    const SelDiscrimT mKinds;
    const size_t mClicks;
    std::vector<Pick> mPicks;
};
