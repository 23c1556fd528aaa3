#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <cstdint>
#include <memory>
#include <vector>

class TGDB;
class TGLayer;
class TGObject;

// Picking finds the object under a point: the frontmost that the point hits, among those that may be picked
// now. What it found stays behind in globals. For the main thread.

/// A set of object kinds. A kind code from 64 on throws std::out_of_range.
class SelDiscrimT
{
public:
    /// Every kind, or none.
    constexpr explicit SelDiscrimT(bool all) : mKinds(all ? ~std::uint64_t(0) : 0) {}
    /// Only that kind, or every kind but that one.
    SelDiscrimT(TGObjectType kind, bool only) : mKinds(only ? Bit(kind) : ~Bit(kind)) {}

    void Add(TGObjectType kind) { mKinds |= Bit(kind); }
    void Add(const std::vector<TGObjectType>& kinds);
    void Remove(TGObjectType kind) { mKinds &= ~Bit(kind); }
    void Remove(const std::vector<TGObjectType>& kinds);
    bool Contains(TGObjectType kind) const { return mKinds & Bit(kind); }

    bool operator==(const SelDiscrimT&) const = default;

private:
    static std::uint64_t Bit(TGObjectType kind);

    std::uint64_t mKinds;
};

constexpr SelDiscrimT discrimAllOn(true);
constexpr SelDiscrimT discrimAllOff(false);

/// What may be picked. Tools set their own for a pick and put the old one back.
extern SelDiscrimT gSelDiscrim;

void GetSelDescrim(SelDiscrimT& kinds);
void SetSelDescrim(SelDiscrimT kinds);
bool EqualDescrim(SelDiscrimT a, SelDiscrimT b);
void SetOneSelDescrim(TGObjectType kind);
void ClearOneSelDescrim(TGObjectType kind);
bool OneSelDescrimOn(TGObjectType kind);

/// The only kind that the present pick looks for; 0 means any.
extern short gMask;

// What the last pick left behind.
extern TGObject gCurrentPickedObject; ///< tested last: after a hit in a group the member that was hit
/// The symbols in which it lies, from the innermost.
extern std::vector<TGObject> gPickedSymbols;
extern TGObject gCurrSelObj;     ///< hit last: the group itself
extern TGObjectSpec gCurSelSpec; ///< the innermost object hit
extern std::shared_ptr<TGLayer> gLayerOfPickedObject;
std::shared_ptr<TGLayer> PickedObjectLayer();

/// Whether the mark of the last snap search is on the screen.
extern bool gSnapIndOn;

// In a drawing: the layers that commands reach, then the guide lines if the user trims to them, then all over
// again under the last snapped point while its mark is seen. A miss leaves the spec without an object.

bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& object);
bool PickObject(TGPtr<TGDB> db, TGPoint point, unsigned long& index, TGObjectList& list);
/// Also gives the innermost object hit, which lies in a group or is the outer object itself.
bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& outer, TGObjectSpec& inner);
// Among these kinds only.
bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& outer, TGObjectSpec& inner, SelDiscrimT kinds);
bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& object, SelDiscrimT kinds);
/// Whether there is anything to pick. With discrimAllOff the kinds in force count.
bool CanPickFirst(TGPtr<TGDB> db, TGPoint point, SelDiscrimT kinds);
/// Only objects of the kind with that code; 0 means any.
bool PickObjMask(TGPtr<TGDB> db, short mask, const TGPoint& point, TGObjectSpec& object);
bool PickObjMask(TGPtr<TGDB> db, short mask, const TGPoint& point, unsigned long& index, TGObjectList& list);

/// On the layers that pass the filter and nowhere else, whatever the preferences say. For searches that run
/// while the pointer moves.
bool PickOnLayers(TGPtr<TGDB> db, const TGPoint& point, TGLayerFilter layers, TGObjectSpec& object);

/// In one list. The drawing may be missing.
bool PickObjList(TGPtr<TGDB> db, TGPoint point, TGObjectList list, TGObjectSpec& object);

/// Whether the point hits this object.
bool ObjectPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object);
bool ObjectPick(TGPtr<TGDB> db, const TGPoint& point, const TGObjectSpec& object);
/// Of arcs, where there may be no object to pick in a drawing.
bool ArcPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* arc);

/// How far beside the object's outline a point still hits it.
double PickAperture(TGPtr<TGDB> db, const TGObject* object);

/// The frontmost member of a group or of a reference's content that the point hits, whatever kinds may be
/// picked now.
bool PickMember(TGPtr<TGDB> db, const TGPoint& point, const TGObjectList& members);

bool CanSelectObject(const TGObject* object);
/// Whether the plug-in that defines the object's kind lets it be selected.
bool CanSelectXTNLGrp(const TGObject* object);
