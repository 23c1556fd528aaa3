// What the Tool Settings say when a click or a frame had no visible effect, for reasons that are the same for
// all tools.

#include "Platform/Input/InputState.h"
#include "Platform/UndoManager.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGPicking.h"

namespace {

/// What a click with the active tool needs at its position. It may also need nothing but the position.
ToolNeeds ClickIsFor(const TGPtr<TGDB>& db)
{
    const TGToolID tool = ActiveToolID();
    if (const ToolCard* const card = FindToolCard(tool)) {
        const bool hasAll = card->needs == ToolNeeds::selection && HasSelection(db);
        return hasAll ? ToolNeeds::nothing : card->needs;
    }
    if (tool.IsOneOf({breakToolID, filletToolID, chamferToolID, trimExtendLineToolID, trimExtendArcToolID,
                      cutWithLineID, gradientToolID, blendObjectsToolID, wallHealToolID}))
        return ToolNeeds::shapeToChange;
    return tool == eyeDropperToolID ? ToolNeeds::objectToChange : ToolNeeds::object;
}

/// A click or a frame that had no visible effect.
struct VainClick
{
    TGPtr<TGDB> db;
    TGPoint press;
    TGPoint pointer;
    bool beginsEntry; ///< later clicks may only limit a change, and then the object may be locked
    ToolNeeds needs;
    TGObjectSpec object; ///< the one that the user meant; none if the tool can't reach it
};

/// The object on these layers that the user meant: the one under the press or, after dragging, one that the
/// frame or stroke touches.
TGObjectSpec ObjectMeant(const VainClick& click, TGLayerFilter layers)
{
    return FindObject(click.db, click.press, TGRect(click.press, click.pointer), layers);
}

/// Whether the press is on a part of a symbol, while the tool needs an object that belongs directly to the
/// drawing. Later presses of an entry may only define a position, and are ignored for some tools.
bool TakesFromNoSymbol(const VainClick& click)
{
    const auto isSymbol = [](const TGObject& object) { return object.ObjectType() == TGObjectType::user; };
    TGObjectSpec object;
    if (click.needs == ToolNeeds::shapeToChange)
        return PickOnLayers(click.db, click.press, RequestedLayers, object) && isSymbol(object);
    const ToolCard* const card = FindToolCard(ActiveToolID());
    if (!card || click.needs != ToolNeeds::object || card->type != TGToolType::drawing || !click.beginsEntry)
        return false;
    PickInfoRec pick(click.db);
    return pick.PickObjDeep(click.press) && isSymbol(pick.TheObjS());
}

/// The command that opens the object for editing, as the Object menu names it. Empty if a double-click or the
/// object's handles do.
QString CommandThatOpens(const TGObject& object)
{
    using T = TGObjectType;
    if (IsDimensionOrLeader(object))
        return u"Edit"_qs;
    if (object.WhatObjInSet(T::poly, T::smooth, T::bez))
        return u"Reshape"_qs;
    if (object.ObjectType() == T::grp)
        return u"Edit Group"_qs;
    return object.ObjectType() == T::user ? u"Convert ▸ To Objects"_qs : QString();
}

/// For a double-click with the Selection Tool, which only opens texts.
void SayHowToOpen(const TGPtr<TGDB>& db, const TGPoint& press)
{
    TGObjectSpec object;
    if (Platform::InputState::CurrentEvent().clickCount < 2 || db->CountSelected() != 1 ||
        !PickOnLayers(db, press, RequestedLayers, object) || !object->Selected())
        return;
    if (const QString command = CommandThatOpens(*object); !command.isEmpty())
        SayUntilNextPress(u"To edit it, choose Object ▸ "_qs + command);
}

// Each of these gives one reason, if it applies.

void SayItIsOutOfReach(const VainClick& click)
{
    if (click.object)
        return;
    if (const TGObjectSpec beyond = ObjectMeant(click, VisibleLayers))
        SayWhyOutOfReach(click.db, beyond);
}

void SayItMayNotChange(const VainClick& click)
{
    if (!click.object || !click.beginsEntry)
        return;
    if (click.needs == ToolNeeds::shapeToChange ||
        (click.needs == ToolNeeds::objectToChange && !ToolMayChange(*click.object)))
        SayWhyNotTaken(click.db, click.object, {});
}

void SayWhatTheToolTakes(const VainClick& click)
{
    const ToolCard* const card = FindToolCard(ActiveToolID());
    if (click.beginsEntry && card && card->takes)
        SayUntilNextPress(QString::fromLatin1(card->takes));
}

void SayThereIsNothingToDo(const VainClick& click)
{
    const auto tool = DrawingToolOf(activeTool());
    const bool hadAnObject = click.object || !click.beginsEntry;
    if (tool && hadAnObject && click.db->CountSelected() == 0 && Platform::InputState::HeldKeys().none() &&
        !ActiveToolID().IsOneOf({selectionToolID, panActToolID}))
        SayUntilNextPress(u"Nothing to do here. "_qs + activeTool()->TipForStep(tool->stepsDone()));
}

} // namespace

/// Whether the last press has changed nothing, and nobody has told the user why. False if the user has
/// canceled or answered a question, or if the tool has given a reason of its own.
bool TGDrawingCanvas::lastPressNeedsReason() const
{
    if (!mLastPress || !db() || inEditingSession() || db()->UndoManager()->Place() != mLastPress->history ||
        db()->ViewRect() != mLastPress->view || TimesTakenUp() != mLastPress->takenUp)
        return false;
    const QString said = RemarkOfLastPress();
    return !Platform::InputState::CurrentEvent().IsKey() && Platform::InputState::PointedWidget() == this &&
           (said.isEmpty() || said == kNothingEnclosed || said == kNothingCrossed);
}

/// Tells why a click or a frame had no visible effect. Only for reasons that are the same for all tools.
void TGDrawingCanvas::explainVainClick() const
{
    if (!lastPressNeedsReason())
        return;
    if (ActiveToolID() == selectionToolID && db()->CountSelected() != mLastPress->staySelected)
        return SayHowToOpen(db(), mLastPress->place);
    const bool hasMissed = !RemarkOfLastPress().isEmpty();
    VainClick click{db(), mLastPress->place, dbPt(), mLastPress->beginsEntry, ClickIsFor(db()), {}};
    if (click.needs == ToolNeeds::nothing && !hasMissed)
        return;
    if (!hasMissed && TakesFromNoSymbol(click))
        return SayUntilNextPress(kLiesInSymbol);
    click.object = ObjectMeant(click, RequestedLayers);
    SayItIsOutOfReach(click);
    SayItMayNotChange(click);
    if (RemarkOfLastPress().isEmpty())
        SayWhatTheToolTakes(click);
    if (RemarkOfLastPress().isEmpty())
        SayThereIsNothingToDo(click);
}
