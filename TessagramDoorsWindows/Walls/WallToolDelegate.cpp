/*
 * Turns three clicks into an opening in a wall. toolBeginEditing creates mEntry, which keeps the
 * picked faces and the opening between calls, and toolEndEditing discards it. While tracking,
 * createObjects picks the missing faces, has Judge create or update the opening, and returns its
 * objects as a preview. On insertion, the opening is judged once more and then placed. `accepted`
 * guards preview, insertion and flipping, so an opening that doesn't fit is never used.
 */
#include "TessagramDoorsWindows/Walls/WallToolDelegate.h"

#include "TessagramPro/Feedback/FeedbackTarget.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

void WallToolDelegate::toolBeginEditing()
{
    mEntry = Entry{nullptr, WallFace(db()), WallFace(db())};
    // Alt may already be held at this point. Recording it keeps the next change of the modifiers
    // from counting as a press.
    mOptionDown = OptionKeyIsDown();
}

TGObjectList WallToolDelegate::createObjects(TGDrawingPhase phase)
{
    if (phase == TGDrawingPhase::beforeEditing)
        createObjectsForPreEdit();
    else if (phase == TGDrawingPhase::tracking && mEntry)
        return createObjectsForTracking();
    else if (phase == TGDrawingPhase::insertion && mEntry)
        createObjectsForInsertion();
    // Also reached after an insertion: Place has already put the objects into the drawing, so
    // there is nothing to hand back.
    return {};
}

void WallToolDelegate::createObjectsForPreEdit()
{
    HiliteLegAt(tool()->rawTrackPt());
}

TGObjectList WallToolDelegate::createObjectsForTracking()
{
    if (!TakeClicks()) {
        tool()->cancelEditing();
        return {};
    }
    mEntry->first.Hilite(tool());
    mEntry->second.Hilite(tool());
    // After one click, the line under the pointer is the candidate for the second face.
    if (tool()->pts().size() == 1)
        HiliteLegAt(tool()->rawTrackPt());
    tool()->addConstructionItem(TGConstructionLine(tool()->rawPointAtIndex(0), tool()->rawPointAtIndex(1)));
    if (!mEntry->accepted)
        return {};

    mEntry->opening->Follow(tool()->pointAtIndex(2), ShiftKeyIsDown());
    ShowLocationPt(db(), tool()->pointAtIndex(2));
    return mEntry->opening->Objects();
}

bool WallToolDelegate::TakeClicks()
{
    auto& [opening, first, second, accepted] = *mEntry;
    const std::vector<TGPoint>& clicks = tool()->rawPts();
    // A face that was found is kept, so repeated tracking doesn't pick it again.
    if (!first.found && !first.Pick(tool()->rawPointAtIndex(0)))
        return false;
    // With only the first click made, there is nothing to judge yet, and this isn't a failure.
    if (!second.found && clicks.size() != 2)
        return true;
    if (!second.found && !second.Pick(clicks[1])) {
        PlayMissedPickSnd();
        SayUntilNextPress(u"The second click has to be on the other line of the wall"_qs);
        return false;
    }
    // The tool may be tracked again while an alert is open, and must not open the next one.
    const bool isJudged = opening && !accepted;
    return isJudged || Judge();
}

bool WallToolDelegate::Judge()
{
    auto& [opening, first, second, accepted] = *mEntry;
    const StLayerOfList layer(db(), first.Wall().List());
    // Cleared, and the opening stored, before the checks that may show an alert. A nested call of
    // TakeClicks then finds an opening that isn't accepted, and doesn't judge again.
    accepted = false;
    const bool isNew = !opening;
    if (isNew)
        opening = NewOpening();
    // The wall is measured only once, for a new opening. Later calls just apply the current
    // options to it.
    if (!(isNew ? opening->FitInto(first, second) : opening->TakeLiveSettings()))
        return false;
    accepted = true;
    if (isNew)
        cursorUpdate();
    return true;
}

void WallToolDelegate::createObjectsForInsertion()
{
    // The click may have ended the typing in an option, and changed it.
    if (!mEntry->accepted || !Judge())
        return;
    // Judge may have changed the size of the opening, so its position has to be computed again
    // before Place builds the objects.
    mEntry->opening->Follow(tool()->pointAtIndex(2), ShiftKeyIsDown());
    mEntry->opening->Place(mEntry->first, mEntry->second);
}

void WallToolDelegate::HiliteLegAt(TGPoint where)
{
    if (WallFace face(db()); face.Pick(where))
        face.Hilite(tool());
}

void WallToolDelegate::cursorUpdate()
{
    const ModKeys keys = GetModKeys();
    // Command and Option held together aren't plain, so they show the target cursor even over an
    // accepted wall.
    const bool plain = keys == kNoModKeys || keys == kOptionOnly || keys == kCommandOnly;
    if (keys == kShiftOnly || keys == kShiftCommand || keys == kShiftOption)
        Platform::SetCursor(Fernworks::fallOutCursor());
    else if (plain && mEntry && mEntry->accepted)
        Platform::SetCursor(Fernworks::smallPlusCsr());
    else
        Platform::SetCursor(Fernworks::targetCsr());
}

void WallToolDelegate::handleFlagsChanged(Platform::Event::Modifiers modifiers)
{
    const bool down = modifiers.testFlag(Platform::Event::Alt);
    // The exchange stands first, so the key state is updated even without an entry. Only the
    // change from up to down flips: if another modifier changes while Alt stays down, the old
    // value is already true.
    if (!std::exchange(mOptionDown, down) && down && mEntry && mEntry->accepted) {
        mEntry->opening->Flip();
        PlayTapSnd();
    }
}
