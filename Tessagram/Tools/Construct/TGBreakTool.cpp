// Removes the part between two clicks from an object. In a closed outline, Alt switches to the other part.

#include "QuorCommon/TGPath.h"
#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Edit/TGToolDelegateEditHandler.h"
#include "Tessagramdb/Geometry/Break.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

namespace {

using T = TGObjectType;

// Used both as the filter of the first pick and to test the candidates in objectOfBothPoints(), so
// the two agree on what can be broken.
const std::vector kBreakable{T::line, T::rect,  T::rrect, T::rtRect, T::oval, T::rOval,
                             T::arc,  T::rtArc, T::kPath, T::smooth, T::poly, T::bez};

// An object that can't be converted to a path counts as open.
bool IsClosed(const TGObject& object)
{
    TGPath path;
    return ObjToPath(object, path) && path.Closed();
}

class TGBreakToolDelegate : public PickingToolDelegate
{
public:
    void toolBeginEditing() override
    {
        mSwitchDirection = false;
        // Remembers whether Alt is already held, so that only a later press switches the
        // direction, not a key that was down from the start.
        mOptionWasDown = optionDown();
    }
    void firstPointEntered() override
    {
        // mFirstHit keeps the original hit for the whole entry, while mObject may change to
        // another object as the second point moves.
        mObject = mFirstHit = pickObject();
        if (const auto handler = tool()->editHandler(); handler && mObject)
            handler->SetList(mObject.List());
    }
    bool setsPlaces() const override { return true; }
    std::optional<TGPoint> distanceDirection() const override
    {
        // Only a line has one direction for the whole object, so it alone gives a unit vector
        // along itself; other kinds give none.
        const bool isLine = mObject && mObject->ObjectType() == T::line;
        return isLine ? std::optional(mObject->Line().Delta().Normalized()) : std::nullopt;
    }
    void toolEndEditing() override
    {
        mObject.Reset();
        mFirstHit.Reset();
    }
    bool isDone() override { return placed() >= 2; }
    /// Two clicks at the same point split the object there.
    bool toolHandlesMultipleClicks() override { return true; }

    void handleFlagsChanged(Platform::Event::Modifiers flags) override
    {
        const bool isDown = flags & Platform::Event::Alt;
        // The exchange comes first in the condition, so the key state is stored even if there is
        // no object. Only the change from up to down switches: press, release, press turns the
        // direction over twice and ends where it began.
        if (!std::exchange(mOptionWasDown, isDown) && isDown && mObject && IsClosed(mObject))
            mSwitchDirection = !mSwitchDirection;
    }

private:
    TGObjectSpec pickObject() const { return pick(0, Kinds(kBreakable)).object; }

    /// Where several lines meet, the first click may hit a line that does not contain the second point. In
    /// that case, returns the object that contains both, unless the first line ends between the clicks, and
    /// the second click is only a little beyond that end.
    TGObjectSpec objectOfBothPoints() const
    {
        // The first hit is kept as long as it also contains the second point. Without a first hit,
        // the invalid spec is returned and no search is made.
        if (!mFirstHit || ObjectPick(db(), point(1), mFirstHit))
            return mFirstHit;
        TGPath path;
        const double nearest = ObjToPath(mFirstHit, path) ? path.FindTValue(point(1)) : 0;
        const TGPoint end = path.TPt(nearest);
        // For an open line from x = 0 to x = 10 with clicks at 4 and 12, the nearest path value is
        // 1 and the end is at 10. The distances are 6 and 2, so the user is cutting off the end.
        // With the second click at 20 they are 6 and 10, and another line may be meant.
        const bool losesItsEnd = !path.Closed() && (nearest == 0 || nearest == 1) &&
                                 LineLength(point(0), end) > LineLength(end, point(1));
        const auto isHit = [&](const TGObject& object) {
            // A filled object could be hit anywhere in its area, which says nothing about its
            // outline, so it is not accepted as a replacement. Lines are exempt, as they have no
            // area.
            const bool hasInside = object.Filled() && object.ObjectType() != T::line;
            return std::ranges::count(kBreakable, object.ObjectType()) && !hasInside &&
                   ObjectPick(db(), point(0), &object) && ObjectPick(db(), point(1), &object) &&
                   !(losesItsEnd && ObjectPick(db(), end, &object));
        };
        const double aperture = PickAperture(db(), &*mFirstHit);
        TGObjectIterator objects(db(), false, &TGObject::VisibleObjectTest, RequestedLayers);
        // The search covers only the surroundings of the first click and runs backwards, so the
        // last matching object in the order wins.
        for (objects.Within(TGRect(point(0), aperture, aperture)); objects.Prev();)
            if (isHit(*objects.Spec()))
                return objects.Spec();
        return mFirstHit;
    }

    std::vector<TGObject> pieces(bool otherStretch) const
    {
        const TGObjectList list = BreakObject(db(), mObject, point(0), point(1), otherStretch);
        return {list.begin(), list.end()};
    }

    TGObjectList createObjectsForPreEdit() override { return highlighted({pickObject()}); }

    TGObjectList createObjectsForTracking() override
    {
        // Starts from mFirstHit each time, so moving the pointer back onto the first line also
        // brings that line back.
        mObject = objectOfBothPoints();
        if (!mObject) {
            showLine(point(0), point(1));
            return {};
        }
        TGObjectList shown;
        for (const TGObject& piece : pieces(mSwitchDirection)) {
            if (mObject->PenPattern() && !piece.PenPattern())
                continue; // the outline of the fill also runs across the gap
            shown.Append(db(), piece.CopyWithTrackingAttributes(db()->Zoom()));
            // Only an open piece of a closed outline has two ends to mark and a complementary part
            // to show. Ovals are left out.
            if (IsClosed(mObject) && !mObject->WhatObjInSet(T::oval, T::rOval) && !piece.Closed())
                addRemovalFeedback(piece);
        }
        return shown;
    }

    TGObjectList createObjectsForInsertion() override
    {
        mObject = objectOfBothPoints();
        const std::vector<TGObject> remaining = mObject ? pieces(mSwitchDirection) : std::vector<TGObject>();
        // The pieces are computed before mayChange(), so the user isn't asked to unlock an object
        // that can't be broken here.
        if (remaining.empty() || !mayChange({mObject}))
            return giveUp();
        ReplaceWithPieces(db(), mObject, remaining);
        return {};
    }

    /// Red on white, to be visible on any background: the part to be removed, and the ends of the remaining
    /// part.
    void addRemovalFeedback(const TGObject& staying) const
    {
        constexpr double kSamePoint = 1e-6;
        TGPath path;
        if (!ObjToPath(staying, path))
            return;
        // If both ends coincide, the outline was only split at one point and no part goes away.
        // Then just the ticks are drawn.
        if (LineLength(path.TPt(0), path.TPt(1)) > kSamePoint) {
            // The inverted direction yields the part that would disappear. Closed pieces are
            // passed over, since they are not a stretch between the clicks.
            for (const TGObject& going : pieces(!mSwitchDirection))
                if (!going.Closed())
                    showGoing(going.Copy());
        }
        // At each end the wider white tick is added before the thin red one, so that white remains
        // visible around the red.
        for (const TGPoint& end : {path.TPt(0), path.TPt(1)}) {
            tool()->addConstructionItem(TGConstructionTick(end, 6, 3, Platform::Colors::White));
            tool()->addConstructionItem(TGConstructionTick(end, 6, 1, Platform::Colors::Red));
        }
    }

    void showGoing(TGObject stretch) const
    {
        // Dividing by the zoom keeps the widths constant on the screen: at a zoom of 2, a pixel is
        // 0.5 units and the white stretch is 2.5 units wide.
        const double pixel = 1 / db()->Zoom();
        stretch.SetFillPattern(kNonePat());
        stretch.SetPenPattern(kBlackPat());
        stretch.SetDash({});
        stretch.SetLineWidth(5 * pixel);
        stretch.SetPenColor(kWhiteColor());
        tool()->addConstructionObjectRaw(stretch);
        // Red dashes of 3 pixels go over the solid white stretch of 5 pixels, which leaves a white
        // rim and white gaps. The parameter is a copy, so this styling doesn't touch the object in
        // the drawing.
        stretch.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {6 * pixel, 4 * pixel})));
        stretch.SetLineWidth(3 * pixel);
        stretch.SetPenColor(kRedColor());
        tool()->addConstructionObjectRaw(stretch);
    }

    TGObjectSpec mFirstHit;
    TGObjectSpec mObject; ///< the object to break
    bool mSwitchDirection = false;
    bool mOptionWasDown = false;
};

using TGBreakTool = TGToolWith<TGBreakToolDelegate>;

const BuiltInTool kBreak(breakToolID, kNoAttributes, TGBreakTool::tool);

} // namespace
