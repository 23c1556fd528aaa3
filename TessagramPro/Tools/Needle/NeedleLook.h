#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Needle/NeedleSettings.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

#include <functional>

class TGDB;
class TGObject;
class TGObjectSpec;

/// The look that the needle copies from one object to others.
struct NeedleLook
{
    /// Picks up the attributes that this kind of object can show. If there are none, returns false and
    /// changes nothing.
    bool TakeFrom(const TGObject& object);
    /// Applies the attributes that were chosen and picked up. Returns false if the object already looked like
    /// this. With `alike`, the object changes because it looks like that one: it keeps its arrowheads, and
    /// its font unless both are of the same kind.
    bool ApplyTo(TGObject& object, const TGObject* alike = nullptr) const;
    /// Returns the look for a member of the group. In a group of attached lines, the outline gets only the
    /// fill, and the lines get only the pen. In a dimension, only some lines have arrowheads.
    NeedleLook For(const TGObject& member, const TGObject& group) const;

    NeedleChoiceRec choices;
    NeedleResults results;
    TGAttributeRec attributes;
    TGTextStyleRecord text;
    bool withGradient = true;  ///< or else objects keep their gradient
    bool enclosesFill = false; ///< for attached lines whose outline is filled, and seen without a pen
};

/// Copies the attributes that are chosen.
void CopyAttributes(const NeedleChoiceRec& choices, const TGAttributeRec& from, TGAttributeRec& to);

/// Applies the look to the parts of the object that pass `isMeant`: members of groups, and of those tool
/// objects that the needle can look into. An object without such members is its only part. Without `isMeant`,
/// changes the whole object; an object of a tool then changes as its kind does. The object must share nothing
/// with the drawing.
bool ApplyToParts(const NeedleLook& look, TGObject& object,
                  const std::function<bool(const TGObject&)>& isMeant);
/// Returns the innermost part under the point, or null.
const TGObject* PartUnder(TGPtr<TGDB> db, TGPoint point, const TGObject& object);

/// Whether both objects look alike at a glance. Ignores hatches, gradients, caps, and differences between
/// dash patterns.
bool AttributesMatch(const TGObject& object, const TGObject& source);
