/*
 * Gives a group that is recognized as a section line its own handles, stretching, drawing and
 * attribute changes, through one method table that is filled at the end. The structure isn't
 * cached: GetModSectInfo works it out again from the object, and where it finds none, handles,
 * stretching and attributes work as for a plain group. One list of handles serves both hit testing
 * and painting, and the handle that was hit tells the stretch which point to move. In a bubble,
 * the members after the circle are its content, which stays readable when the line is mirrored.
 */
#include "TessagramPro/Tools/Marks/SectionLineKind.h"

#include "QuorCommon/TGAngles.h"
#include "TessagramPro/Feedback/KindHandles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Tools/Marks/ReshapeSectionLine.h"
#include "TessagramPro/Tools/Marks/SectionLineFormat.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Drawing/TextsInSymbols.h"
#include "Tessagramdb/Edit/Gestures/StretchGeometry.h"
#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Text/TGText.h"

using T = TGObjectType;

namespace {

// Handles

/// In the order of hit testing.
std::vector<KindHandle> HandlesOf(const aModSectInfo& section)
{
    const KindHandle start{kSectionStart, section.start}, centre{kSectionCentre, section.centre},
        pointer{kSectionPointer, section.pointer}, tail{kSectionTail, section.tailEnd};
    // Without a bubble, all four handles are offered, whatever the tail and pointer fields say.
    if (IsMechanical(section.info.type))
        return {start, centre, pointer, tail};
    std::vector<KindHandle> handles;
    // The pointer goes in front of the start and the centre, so that it can still be caught where
    // it lies over one of them.
    if (section.pointerIndex && !section.info.isOld)
        handles.push_back(pointer);
    handles.insert(handles.end(), {start, centre});
    // Compares by order: kHook and the kinds after it have a tail end to drag, the kinds before it
    // have none.
    if (section.info.tail >= kHook)
        handles.push_back(tail);
    return handles;
}

long FindSectLineHandles(TGPtr<TGDB> db, const TGPoint& where, const TGObject* object)
{
    const std::optional<aModSectInfo> section = GetModSectInfo(*object);
    if (!section)
        return MethodTable(T::grp).FindHndl(db, where, object);
    return FindHandle(db, where, HandlesOf(*section));
}

void PaintSectLineHandles(TGStrokeworks* env, const TGObject* object)
{
    // Must use the same list as FindSectLineHandles, or a handle could be visible but impossible
    // to catch.
    const std::optional<aModSectInfo> section = GetModSectInfo(*object);
    if (!section)
        return MethodTable(T::grp).PaintHndls(env, object);
    PaintHandles(env, HandlesOf(*section));
}

class SectionLineHandler : public StretchedCopyHandler
{
    TGObject StretchedCopy() const override
    {
        // With Shift, the tool constrains its points to an angle from the start of the drag. A section line
        // keeps its own direction instead.
        const bool shift = Constraining();
        // mCurrent already has the angle constraint in it, so with Shift the snapped point is
        // passed instead, and the flag tells ReshapedSectionLine to keep the direction.
        if (GetModSectInfo(*mTarget))
            return ReshapedSectionLine(*mTarget, long(mHandle), shift ? mDB->SnappedPt() : mCurrent, shift);
        TGObject group = mTarget->CopyPreservingIdentity();
        // A group without the structure stretches like any other object, here with Shift keeping
        // the proportions. The copy is mapped from the old frame to the new one, and the target
        // stays as it is.
        const TGStretch stretch =
            StretchOfObject(group, mHandle, Offset(), shift ? TGProportions::kept : TGProportions::free);
        group.Map(mDB, stretch.from, stretch.to);
        return group;
    }
};

TGStretchHandlerBase* StretchSectionLineHandler()
{
    static SectionLineHandler handler;
    return &handler;
}

// Its ends

std::vector<TGPoint> EndsOf(const TGObject& object)
{
    const std::optional<aModSectInfo> section = GetModSectInfo(object);
    // The order matters, since PlaceEnds reads the points by position: the start first, then the
    // centre. An empty list stands for an object without ends of its own.
    return section ? std::vector{section->start, section->centre} : std::vector<TGPoint>();
}

void PlaceEnds(TGPtr<TGDB>, TGObject& section, const std::vector<TGPoint>& ends)
{
    section = SectionLineBetween(section, ends[0], ends[1]);
}

// Its labels

/// The content of a bubble, relative to the direction of its text.
class BubbleContent
{
public:
    explicit BubbleContent(const TGObject& section)
        : mInfo(GetModSectInfo(section)), mMembers(section.GroupList())
    {
        // If the labels had different angles, the last one would count. Without labels the angle
        // stays 0.
        for (size_t index = First(); index < mMembers.size(); ++index)
            if (const TGText* const text = mMembers[index].TextData())
                mAngle = text->Angle();
    }

    double Angle() const { return mAngle; }
    std::vector<TGPoint> Labels() const
    {
        // The places come in member order, with the number first and then the sheets.
        // PutLabelsBack relies on this.
        std::vector<TGPoint> places;
        for (size_t index = First(); index < mMembers.size(); ++index)
            if (mMembers[index].TextData())
                places.push_back(FromCentre(mMembers[index]));
        return places;
    }
    /// Mirrors only the positions of the parts, not the parts themselves. The factors are 1 or -1.
    void Reflect(TGPoint factors)
    {
        for (size_t index = First(); index < mMembers.size(); ++index) {
            // A factor of 1 gives no shift, and -1 gives minus twice the distance: a label 10 to
            // the right of the centre moves by 10 * (-1 - 1) = -20 and lands 10 to the left.
            TGPoint way = FromCentre(mMembers[index]) * (factors - TGPoint(1, 1));
            // The shift was measured along the text, so it is turned back to the directions of the
            // drawing before it is applied.
            RotatePtAbout(way, -RadToDeg(mAngle), {});
            mMembers[index].Offset(nullptr, way);
        }
    }

private:
    size_t First() const
    {
        // Without a bubble this is the end of the list, so the loops do nothing. That also keeps
        // FromCentre from reading mInfo when it is empty.
        return mInfo && !IsMechanical(mInfo->info.type) ? mInfo->circleIndex + 1 : mMembers.size();
    }
    TGPoint FromCentre(const TGObject& member) const
    {
        // Turning the middle of the member about the centre makes h run along the text and v
        // across it, so labels can be compared as if the text were horizontal.
        TGPoint place = member.Bounds().MidPt();
        RotatePtAbout(place, RadToDeg(mAngle), mInfo->centre);
        return place - mInfo->centre;
    }

    const std::optional<aModSectInfo> mInfo;
    TGObjectList mMembers;
    double mAngle = 0;
};

/// Puts the number above the sheets, and the sheet that shows the section on the right.
void PutLabelsBack(TGObject& section)
{
    BubbleContent content(section);
    const std::vector<TGPoint> labels = content.Labels();
    // v grows downwards, so a number at 5 with its sheet at -5 is upside down. Of the two sheets,
    // the one at index 1 belongs on the right.
    const bool isOnItsHead = labels.size() > 1 && labels[0].v > labels[1].v;
    const bool isSwapped = labels.size() > 2 && labels[1].h < labels[2].h;
    if (isOnItsHead || isSwapped)
        content.Reflect({isSwapped ? -1.0 : 1.0, isOnItsHead ? -1.0 : 1.0});
}

/// Keeps the labels in their places in a mirrored symbol, too.
void DrawSectionLine(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    // With both factors 1 nothing is mirrored, and the object is drawn directly, without the cost
    // of a copy.
    const TGPoint factors = TurnedOver(BubbleContent(*object).Angle());
    if (factors == TGPoint(1, 1))
        return MethodTable(T::grp).Draw(env, object, dirty);
    // Moves the labels in a temporary copy, because drawing must not change the object itself.
    const TGObject shown = object->Copy();
    BubbleContent(shown).Reflect(factors);
    MethodTable(T::grp).Draw(env, &shown, dirty);
}

constexpr TGOwnPoints kEnds{.of = EndsOf, .place = PlaceEnds, .settleMirrored = PutLabelsBack};

// Attributes

bool HasArrow(const TGObject& member)
{
    return member.ArrowAtStart() || member.ArrowAtEnd();
}

bool MechanicalTakes(short code, const TGObject& member)
{
    switch (code) {
    case kChangePenSize:
    case kChangeDash:
        // Leaves out the labels, which are neither lines nor polygons.
        return member.WhatObjInSet(T::line, T::poly);
    case kChangeArrows:
        // Changes arrows where there are some already, and doesn't add them to the other parts.
        return member.ObjectType() == T::poly && HasArrow(member);
    default:
        return true;
    }
}

/// Whether the bubble is filled with the pen color. Its labels and dividers are then white, and stay so.
bool HasReversedText(const aModSectInfo& section, const TGObjectList& members)
{
    return !IsMechanical(section.info.type) && members[section.circleIndex].FillPattern() == kBlackPat();
}

bool ArchitecturalTakes(short code, const aModSectInfo& section, size_t index, const TGObjectList& members)
{
    const bool isDashed = section.info.tail == kDashedTail;
    switch (code) {
    case kChangePenSize:
        // A dashed tail consists of two members, 0 and 1, and both take the new width.
        return index == 0 || (isDashed && index == 1);
    case kChangeDash:
        return index == (isDashed ? 1 : 0); // the short first part is always solid
    case kChangeArrows:
        return index == 0 && section.info.tail == kHook && HasArrow(members[0]);
    default:
        // Labels and dividers come after the circle. If they took the pen color on a filled
        // bubble, they would vanish into it.
        return index <= section.circleIndex || !HasReversedText(section, members);
    }
}

bool Takes(short code, const aModSectInfo& section, size_t index, const TGObjectList& members)
{
    switch (code) {
    case kChangePenSize:
    case kChangeDash:
    case kChangeArrows:
    case kChangePenColor:
    case kChangePenPattern:
    case kChangePenAlpha:
        return IsMechanical(section.info.type) ? MechanicalTakes(code, members[index])
                                               : ArchitecturalTakes(code, section, index, members);
    case kChangeFillColor:
    case kChangeFillPattern:
    case kChangeFillAlpha:
        return members[index].ObjectType() == T::poly && members[index].Closed();
    default:
        return false;
    }
}

bool ChangeSectLineAttr(short code, TGObject* object, TGAttributeRec& values)
{
    const std::optional<aModSectInfo> section = GetModSectInfo(*object);
    if (!section)
        return ChangeGroupAttr(code, object, values);
    const TGObjectList members = object->GroupList();
    // Has to be read before the loop, which overwrites the pen color of the first member.
    const TGSharedResource<TGColor> before = members[0].PenColor();
    bool changed = false;
    for (size_t index = 0; index < members.size(); ++index) {
        if (!Takes(code, *section, index, members))
            continue;
        ChangeAttrRec(code, &members[index], values);
        changed = true;
    }
    if (code == kChangePenColor) { // parts that are filled with it stay filled with it
        // For example, when the pen goes from black to red, a solid black pointer becomes red, but
        // a part with a fill color of its own keeps it.
        for (TGObject& member : members)
            if (member.FillPattern() == kBlackPat() && member.FillColor() == before)
                member.SetFillColor(members[0].PenColor());
    }
    object->SetChanged();
    return changed;
}

} // namespace

void InstallSectionLineMethods()
{
    // Both kinds share this table. It is static because the registration keeps using the pointer
    // after this function returns.
    static TGMethodTable* const methods = CreateMethodTable();
    methods->Draw = DrawSectionLine;
    methods->FindHndl = FindSectLineHandles;
    methods->PaintHndls = PaintSectLineHandles;
    methods->ObjectAttr = ChangeSectLineAttr;
    methods->StretchHandler = StretchSectionLineHandler;
    methods->OwnPoints = &kEnds;
    for (const TGUUID& kind : {XTNLObjectUUID::SectLineObjID, XTNLObjectUUID::NewSectLineObjID})
        AddXTNLObject(kind, TGExternal::currentExternal(), methods);
}
