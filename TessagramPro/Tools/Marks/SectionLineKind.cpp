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
#include "Tessagramdb/Edit/Gestures/StretchGeometry.h"
#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Text/TGText.h"

using T = TGObjectType;

namespace {

// Handles

/// In the order in which they are found.
std::vector<KindHandle> HandlesOf(const aModSectInfo& section)
{
    const KindHandle start{kSectionStart, section.start}, centre{kSectionCentre, section.centre},
        pointer{kSectionPointer, section.pointer}, tail{kSectionTail, section.tailEnd};
    if (IsMechanical(section.info.type))
        return {start, centre, pointer, tail};
    std::vector<KindHandle> handles;
    if (section.pointerIndex && !section.info.isOld)
        handles.push_back(pointer);
    handles.insert(handles.end(), {start, centre});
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
    const std::optional<aModSectInfo> section = GetModSectInfo(*object);
    if (!section)
        return MethodTable(T::grp).PaintHndls(env, object);
    PaintHandles(env, HandlesOf(*section));
}

class SectionLineHandler : public StretchedCopyHandler
{
    TGObject StretchedCopy() const override
    {
        // The tool leads its points to an angle from where the drag began; a section line keeps to its own
        // direction.
        const bool shift = Constraining();
        if (GetModSectInfo(*mTarget))
            return ReshapedSectionLine(*mTarget, long(mHandle), shift ? mDB->SnappedPt() : mCurrent, shift);
        TGObject group = mTarget->CopyPreservingIdentity();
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
    return section ? std::vector{section->start, section->centre} : std::vector<TGPoint>();
}

void PlaceEnds(TGPtr<TGDB>, TGObject& section, const std::vector<TGPoint>& ends)
{
    section = SectionLineBetween(section, ends[0], ends[1]);
}

/// In a bubble the number stands above the sheets, and the one that shows the section on the right.
void PutLabelsBack(TGObject& section)
{
    const std::optional<aModSectInfo> info = GetModSectInfo(section);
    if (!info || IsMechanical(info->info.type))
        return;
    const TGObjectList members = section.GroupList();
    std::vector<TGPoint> labels;
    double angle = 0;
    const auto fromCentre = [&](const TGObject& member) {
        TGPoint place = member.Bounds().MidPt();
        RotatePtAbout(place, angle, info->centre);
        return place - info->centre;
    };
    for (size_t index = info->circleIndex + 1; index < members.size(); ++index) {
        if (const TGText* const text = members[index].TextData()) {
            angle = RadToDeg(text->Angle());
            labels.push_back(fromCentre(members[index]));
        }
    }
    const bool isOnItsHead = labels.size() > 1 && labels[0].v > labels[1].v;
    const bool isSwapped = labels.size() > 2 && labels[1].h < labels[2].h;
    for (size_t index = info->circleIndex + 1; index < members.size(); ++index) {
        TGPoint way = fromCentre(members[index]) * TGPoint(isSwapped ? -2 : 0, isOnItsHead ? -2 : 0);
        RotatePtAbout(way, -angle, {});
        members[index].Offset(nullptr, way);
    }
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
        return member.WhatObjInSet(T::line, T::poly);
    case kChangeArrows:
        return member.ObjectType() == T::poly && HasArrow(member);
    default:
        return true;
    }
}

/// On a ground in the colour of the pen, labels and dividers are white and stay so.
bool HasReversedText(const aModSectInfo& section, const TGObjectList& members)
{
    return !IsMechanical(section.info.type) && members[section.circleIndex].FillPattern() == kBlackPat();
}

bool ArchitecturalTakes(short code, const aModSectInfo& section, size_t index, const TGObjectList& members)
{
    const bool isDashed = section.info.tail == kDashedTail;
    switch (code) {
    case kChangePenSize:
        return index == 0 || (isDashed && index == 1);
    case kChangeDash:
        return index == (isDashed ? 1 : 0); // the stub is always solid
    case kChangeArrows:
        return index == 0 && section.info.tail == kHook && HasArrow(members[0]);
    default:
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
    bool changed = false;
    for (size_t index = 0; index < members.size(); ++index) {
        if (!Takes(code, *section, index, members))
            continue;
        ChangeAttrRec(code, &members[index], values);
        changed = true;
    }
    if (code == kChangePenColor && HasReversedText(*section, members)) {
        for (size_t index = 1; index <= section->circleIndex; ++index) {
            if (members[index].FillPattern() == kBlackPat())
                members[index].SetFillColor(members[index].PenColor());
        }
    }
    object->SetChanged();
    return changed;
}

} // namespace

void InstallSectionLineMethods()
{
    static TGMethodTable* const methods = CreateMethodTable();
    methods->FindHndl = FindSectLineHandles;
    methods->PaintHndls = PaintSectLineHandles;
    methods->ObjectAttr = ChangeSectLineAttr;
    methods->StretchHandler = StretchSectionLineHandler;
    methods->OwnPoints = &kEnds;
    for (const TGUUID& kind : {XTNLObjectUUID::SectLineObjID, XTNLObjectUUID::NewSectLineObjID})
        AddXTNLObject(kind, TGExternal::currentExternal(), methods);
}
