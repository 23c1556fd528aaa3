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

// Picking finds the object under a point: the frontmost one that the point hits, among the objects that may
// currently be picked. Details of the result are stored in globals. Only for the main thread.

/// A set of object kinds. Throws std::out_of_range for a kind code of 64 or more.
class SelDiscrimT
{
public:
    /// All kinds, or none.
    constexpr explicit SelDiscrimT(bool all) : mKinds(all ? ~std::uint64_t(0) : 0) {}
    /// Only this kind, or all kinds but this one.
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

/// The kinds that may be picked. Tools set their own for a pick, and restore the old ones afterwards.
extern SelDiscrimT gSelDiscrim;

void GetSelDescrim(SelDiscrimT& kinds);
void SetSelDescrim(SelDiscrimT kinds);
bool EqualDescrim(SelDiscrimT a, SelDiscrimT b);
void SetOneSelDescrim(TGObjectType kind);
void ClearOneSelDescrim(TGObjectType kind);
bool OneSelDescrimOn(TGObjectType kind);

/// The only kind that the current pick looks for; 0 means any.
extern short gMask;

// The results of the last pick.
extern TGObject gCurrentPickedObject; ///< last tested object; after a hit in a group, the member hit
/// The symbols that contain it, starting with the innermost.
extern std::vector<TGObject> gPickedSymbols;
extern TGObject gCurrSelObj;     ///< the object that was hit; for a group, the group itself
extern TGObjectSpec gCurSelSpec; ///< the innermost object hit
extern std::shared_ptr<TGLayer> gLayerOfPickedObject;
std::shared_ptr<TGLayer> PickedObjectLayer();

/// Whether the mark of the last snap is visible.
extern bool gSnapIndOn;

// These functions search a drawing: the layers that commands work on, then the guide lines if the user trims
// to them. If the mark of the last snapped point is visible, they then search the layers at that point. If
// nothing is hit, the spec has no object.

bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& object);
bool PickObject(TGPtr<TGDB> db, TGPoint point, unsigned long& index, TGObjectList& list);
/// Also returns the innermost object that was hit: a member of a group, or the outer object itself.
bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& outer, TGObjectSpec& inner);
// These pick only objects of the given kinds.
bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& outer, TGObjectSpec& inner, SelDiscrimT kinds);
bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& object, SelDiscrimT kinds);
/// Whether there is anything to pick. With discrimAllOff, uses the kinds that may currently be picked.
bool CanPickFirst(TGPtr<TGDB> db, TGPoint point, SelDiscrimT kinds);
/// Picks only objects of the kind with the code `mask`; 0 means any.
bool PickObjMask(TGPtr<TGDB> db, short mask, const TGPoint& point, TGObjectSpec& object);
bool PickObjMask(TGPtr<TGDB> db, short mask, const TGPoint& point, unsigned long& index, TGObjectList& list);

/// Searches only the layers that pass the filter, regardless of the preferences. For searches while the
/// pointer moves.
bool PickOnLayers(TGPtr<TGDB> db, const TGPoint& point, TGLayerFilter layers, TGObjectSpec& object);
/// The object at the point. If there is none, any that the frame contains or touches.
TGObjectSpec FindObject(TGPtr<TGDB> db, const TGPoint& point, const TGRect& frame, TGLayerFilter layers);

/// Searches one list. The drawing may be null.
bool PickObjList(TGPtr<TGDB> db, TGPoint point, TGObjectList list, TGObjectSpec& object);

/// Whether the point hits this object.
bool ObjectPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object);
bool ObjectPick(TGPtr<TGDB> db, const TGPoint& point, const TGObjectSpec& object);
/// Hit test for an arc, which need not belong to a drawing.
bool ArcPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* arc);

/// Returns how far from the object's outline a point still hits it.
double PickAperture(TGPtr<TGDB> db, const TGObject* object);

/// Picks the frontmost member of a group or of a reference's content at the point, whatever kinds may
/// currently be picked.
bool PickMember(TGPtr<TGDB> db, const TGPoint& point, const TGObjectList& members);

bool CanSelectObject(const TGObject* object);
/// Whether the plug-in that defines the object's kind lets it be selected.
bool CanSelectXTNLGrp(const TGObject* object);
