#pragma once

#include "Tessagramdb/DB/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <cstdint>
#include <memory>
#include <vector>

class TGLayer;
class TGObject;

// Which objects can be picked now, and what the last pick found. For the main thread.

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
extern TGObject gCurrentPickedObject; ///< tested last
extern TGObject gCurrSelObj;          ///< hit last
extern TGObjectSpec gCurSelSpec;      ///< the innermost object hit
extern std::shared_ptr<TGLayer> gLayerOfPickedObject;
std::shared_ptr<TGLayer> PickedObjectLayer();

bool CanSelectObject(const TGObject* object);
/// Whether the plug-in that defines the object's kind lets it be selected.
bool CanSelectXTNLGrp(const TGObject* object);
