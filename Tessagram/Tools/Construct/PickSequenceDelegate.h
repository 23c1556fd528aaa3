#pragma once

#include "Tessagram/Tools/Construct/PickingToolDelegate.h"

/// A tool whose first clicks each pick another object. As soon as the pointer is over the last one, it shows
/// what it would make of them. A click that picks nothing new ends the entry.
class PickSequenceDelegate : public PickingToolDelegate
{
public:
    /// `clicks` also counts those that follow the picks.
    PickSequenceDelegate(size_t objects, SelDiscrimT kinds, size_t clicks)
        : mWanted(objects), mKinds(kinds), mClicks(clicks)
    {
    }

    void toolBeginEditing() override { mPicks.clear(); }
    bool isDone() override { return placed() >= mClicks; }
    /// The last click may well fall on the spot of the one before.
    bool toolHandlesMultipleClicks() override { return true; }
    bool beginsAtPoint() const override { return false; }

protected:
    /// Unless a tool says otherwise, any object that is not among them yet.
    virtual bool accepts(const std::vector<Pick>& picks, const Pick& next) const;
    /// The new object; empty when the picks allow none. It changes nothing.
    virtual TGObject construct(const std::vector<Pick>& picks) = 0;
    /// Otherwise it keeps those that it was constructed with.
    virtual bool takesToolAttributes() const { return true; }
    /// Whether the picked objects change too, as the options stand.
    virtual bool changesPicked() const { return false; }
    /// Those of them that may.
    virtual bool changes(const Pick&) const { return true; }
    /// After the last `construct`, and only for an object that was made.
    virtual void changePicked(const std::vector<Pick>&) {}

private:
    TGObjectList createObjectsForPreEdit() override { return highlighted({pick(0, mKinds).inner}); }
    TGObjectList createObjectsForTracking() override;
    TGObjectList createObjectsForInsertion() override;

    std::vector<TGObjectSpec> sources() const override { return ObjectsOf(mPicks); }

    static std::vector<TGObjectSpec> ObjectsOf(const std::vector<Pick>& picks);
    /// Those that were clicked, and the one under the pointer if another is due.
    std::vector<Pick> picksSoFar();
    TGObject constructed(const std::vector<Pick>& picks);

    const size_t mWanted;
    const SelDiscrimT mKinds;
    const size_t mClicks;
    std::vector<Pick> mPicks;
};
