#pragma once

#include "TessagramDoorsWindows/Walls/WallFace.h"
#include "TessagramDoorsWindows/Walls/WallOpening.h"
#include "Tessagramdb/External/PlainTools.h"

#include <optional>

/// The message for a first click that misses, in the cards of these tools.
inline constexpr char kTakesOneFace[] = "Click one of the wall's straight lines, not between them";

/// Places a door or a window in a wall with three clicks: one face, the other face, the place. Shift ignores
/// the minimum distance from the ends of the wall, and Alt flips the opening.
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
    /// The other face of a wall is so close that a quick second click may count as a double-click.
    bool toolHandlesMultipleClicks() override { return true; }

protected:
    /// Returns an opening with the current settings. Called while the scale of the wall's layer is set.
    virtual std::unique_ptr<WallOpening> NewOpening() const = 0;
    /// Feedback before the first click: the line under the pointer.
    virtual void createObjectsForPreEdit();

private:
    struct Entry
    {
        std::unique_ptr<WallOpening> opening; ///< set once the second face is known
        WallFace first, second;
        bool accepted = false;
    };

    void clearDelegateSettings() { mEntry.reset(); }
    TGObjectList createObjectsForTracking();
    void createObjectsForInsertion();
    /// Returns false if a click missed, or if the options don't fit anymore.
    bool TakeClicks();
    /// Whether the opening can be placed in the wall with the current settings.
    bool Judge();
    void HiliteLegAt(TGPoint where);

    std::optional<Entry> mEntry;
    bool mOptionDown = false;
};
