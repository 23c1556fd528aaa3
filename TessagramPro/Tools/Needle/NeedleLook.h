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

/// The look that the needle carries from one object to others.
struct NeedleLook
{
    /// Takes up what the object's kind can show. False, and nothing changes, when that is nothing.
    bool TakeFrom(const TGObject& object);
    /// Gives the object what was chosen and taken up. False when it looked so before. An object that changes
    /// because it looks like another keeps the arrowheads that it has, and its letters too unless both are of
    /// one kind.
    bool ApplyTo(TGObject& object, const TGObject* alike = nullptr) const;
    /// What a member of the group is given. Of attached lines the outline is filled, and the others are
    /// drawn; of a dimension's lines only some have arrowheads.
    NeedleLook For(const TGObject& member, const TGObject& group) const;

    NeedleChoiceRec choices;
    NeedleResults results;
    TGAttributeRec attributes;
    TGTextStyleRecord text;
    bool withGradient = true; ///< else objects keep theirs
};

/// Those that the choices name.
void CopyAttributes(const NeedleChoiceRec& choices, const TGAttributeRec& from, TGAttributeRec& to);

/// Gives the look to those parts of the object that are meant: members of groups, and of the kinds of tools
/// that the needle opens. An object without such members is its only part. Without a test all of the object
/// is meant, and one of a tool's kind changes as that kind does. The object shares nothing with the drawing.
bool ApplyToParts(const NeedleLook& look, TGObject& object,
                  const std::function<bool(const TGObject&)>& isMeant);
/// The innermost part under the point, or null.
const TGObject* PartUnder(TGPtr<TGDB> db, TGPoint point, const TGObject& object);

/// Whether both look alike at a glance: hatches, gradients, dashes among each other and caps do not count.
bool AttributesMatch(const TGObject& object, const TGObject& source);
