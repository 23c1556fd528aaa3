/*
 * Decides by object type which attribute codes apply. The static TGMethods objects at the end
 * enter one function per set of types as CanChangeAttr in the method table, and
 * ObjectSupportsAttribute() fetches the function for the object and asks it. Most functions only
 * search a list of codes; those for groups also look at the object itself.
 */
#include "Tessagramdb/Attributes/Changes/SupportsAttribute.h"

#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGObject.h"

#include <string_view>

using T = TGObjectType;

// A type without an entry has no function and supports nothing. The object is dereferenced at
// once, so it must not be null.
bool ObjectSupportsAttribute(const TGObject* object, long code)
{
    const auto supports = object->CanChangeAttrProc();
    return supports && supports(object, code);
}

namespace {

/// Whether a list of four-letter codes, separated by spaces, contains this one.
constexpr bool Holds(std::string_view codes, long code)
{
    // Each step skips four letters and a space. The bound lets the last code end the string: in
    // "FLCL FLPT", with 9 characters, i = 5 still passes since 5 + 4 = 9, and i = 10 stops the
    // loop.
    for (std::size_t i = 0; i + 4 <= codes.size(); i += 5) {
        long value = 0;
        // Packs the letters with the first in the highest byte, so PNCL becomes 0x504E434C.
        for (const char letter : codes.substr(i, 4))
            value = value << 8 | letter;
        if (value == code)
            return true;
    }
    return false;
}

bool TextSupportsAttribute(const TGObject*, long code)
{
    return Holds("ALGN FLCL FLPT FONT PNCL SIZE SPAC STYL", code);
}

bool LineSupportsAttribute(const TGObject*, long code)
{
    return Holds("ARRW CAPS DASH LNWT PNCL PNPT", code);
}

bool DimSupportsAttribute(const TGObject*, long code)
{
    return Holds("ARRW DASH FLCL FLPT FONT LNWT PNCL PNPT SIZE", code);
}

bool RectSupportsAttribute(const TGObject*, long code)
{
    return Holds("AREA CAPS DASH FLCL FLPT HATC JOIN LNWT PNCL PNPT", code);
}

bool PolySupportsAttribute(const TGObject* object, long code)
{
    // Arrows are added to the list of the rectangle, so a code entered there reaches these types,
    // too.
    return RectSupportsAttribute(object, code) || Holds("ARRW", code);
}

bool UserSupportsAttribute(const TGObject*, long code)
{
    return Holds("ARRW CAPS DASH FLCL FLPT JOIN LNWT PNCL PNPT", code);
}

bool GroupSupportsAttribute(const TGObject* object, long code)
{
    const TGGroupType kind = object->SpecialGroupKind();
    // Tests only the kind, so that groups of plug-ins count as dimensions, too.
    const bool isDimension = kind >= TGGroupType::linearDim && kind <= TGGroupType::leaderDim;
    // The range above relies on the order of TGGroupType. A linear dimension thus supports FONT
    // but not ALGN, while a leader, the last kind in the range, supports both.
    return UserSupportsAttribute(object, code) || (isDimension && Holds("FONT SIZE", code)) ||
           (kind == TGGroupType::leaderDim && Holds("ALGN SPAC STYL", code));
}

bool XTNLGroupSupportsAttribute(const TGObject* object, long code)
{
    // If the plug-in has a procedure, its answer is final, even when it is false; the rules for
    // groups apply only without one.
    if (const ExternalProcedure own(object, &TGMethodTable::CanChangeAttr); own)
        return own(object, code);
    return GroupSupportsAttribute(object, code);
}

bool PointSupportsAttribute(const TGObject*, long code)
{
    return Holds("PNCL", code);
}

bool VectorsSupportsAttribute(const TGObject*, long code)
{
    return Holds("DASH LNWT PNCL PNPT", code);
}

bool PICTSupportsAttribute(const TGObject*, long code)
{
    return Holds("FLCL FLPT", code);
}

// Guide lines and references have no entry, since they support no attributes.
const TGMethods sTexts({T::kAdvText}, [](TGMethodTable& t) { t.CanChangeAttr = TextSupportsAttribute; });
const TGMethods sLines({T::line}, [](TGMethodTable& t) { t.CanChangeAttr = LineSupportsAttribute; });
const TGMethods sDimensions({T::dimLine, T::dimArc},
                            [](TGMethodTable& t) { t.CanChangeAttr = DimSupportsAttribute; });
const TGMethods sRects({T::rect, T::rtRect, T::rrect, T::oval, T::rOval},
                       [](TGMethodTable& t) { t.CanChangeAttr = RectSupportsAttribute; });
const TGMethods sPolygons({T::rtArc, T::arc, T::poly, T::smooth, T::bez, T::kPath},
                          [](TGMethodTable& t) { t.CanChangeAttr = PolySupportsAttribute; });
const TGMethods sSymbols({T::user}, [](TGMethodTable& t) { t.CanChangeAttr = UserSupportsAttribute; });
const TGMethods sGroups({T::grp}, [](TGMethodTable& t) { t.CanChangeAttr = GroupSupportsAttribute; });
const TGMethods sExternals({T::xtnlGrp},
                           [](TGMethodTable& t) { t.CanChangeAttr = XTNLGroupSupportsAttribute; });
const TGMethods sPoints({T::point}, [](TGMethodTable& t) { t.CanChangeAttr = PointSupportsAttribute; });
const TGMethods sHatches({T::vector}, [](TGMethodTable& t) { t.CanChangeAttr = VectorsSupportsAttribute; });
const TGMethods sPictures({T::bits, T::pict, T::subscriber, T::publisher, T::pdf},
                          [](TGMethodTable& t) { t.CanChangeAttr = PICTSupportsAttribute; });

} // namespace
