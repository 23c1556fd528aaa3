#pragma once

#include "TessagramDoorsWindows/Walls/WallFace.h"
#include "TessagramDoorsWindows/Walls/WallOpening.h"
#include "Tessagramdb/External/PlainTools.h"

#include <optional>

/// What the cards of these tools say about a first click that misses.
inline constexpr char kTakesOneFace[] = "Click one of the wall's straight lines, not between them";

/// The three clicks that set a door or a window into a wall: one face, the other face, the place. Shift frees
/// the place from the wall's ends, and Option flips the opening.
class WallToolDelegate : public CTGDrawingToolDelegate
{
public:
    TGObjectList createObjects(TGDrawingPhase phase) override;
    bool isDone() override { return tool()->pts().size() > 2; }
    void toolBeginEditing() override;
    void toolEndEditing() override { clearDelegateSettings(); }
    void cursorUpdate() override;
    void handleFlagsChanged(Platform::Event::Modifiers modifiers) override;
    bool shouldConstrainTrackingPoint() override { return false; }
    /// The other face of a wall is so near that a quick second click may count as a double one.
    bool toolHandlesMultipleClicks() override { return true; }

protected:
    /// With the live settings, at the scale that counts.
    virtual std::unique_ptr<WallOpening> NewOpening() const = 0;
    /// Feedback before the first click: the leg under the pointer.
    virtual void createObjectsForPreEdit();

private:
    struct Entry
    {
        std::unique_ptr<WallOpening> opening; ///< from the second face on
        WallFace first, second;
        bool accepted = false;
    };

    void clearDelegateSettings() { mEntry.reset(); }
    TGObjectList createObjectsForTracking();
    void createObjectsForInsertion();
    /// False when a click was of no use, or the options have become so.
    bool TakeClicks();
    /// Whether the opening can stand in the wall with the live settings.
    bool Judge();
    void HiliteLegAt(TGPoint where);

    std::optional<Entry> mEntry;
    bool mOptionDown = false;
};
