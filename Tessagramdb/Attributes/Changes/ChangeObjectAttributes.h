#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"

class TGAttributeRec;
class TGObject;
class TGObjectSpec;

// Changes of attributes, one at a time: a code says which attribute, and a record carries the new value in
// the field of that attribute. The other fields do not count.

/// Plug-ins know the numbers.
enum TGAttributeChange : short {
    kChangePenSize = 1,
    kChangePenColor = 2,
    kChangePenPattern = 3,
    kChangePenAlpha = 4,
    kChangeFillColor = 5,
    kChangeFillPattern = 6,
    kChangeFillAlpha = 7,
    kChangeArrows = 11,    ///< which end marks; both ends get one where the object had none
    kChangeArrowEnds = 12, ///< at which ends
    kChangeDash = 13,
    kChangeHatch = 14,
    kChangeEndCaps = 15,
    kChangeLineJoin = 16,
    kChangeShadowColor = 17, ///< this one and the next three give a shadow to objects without one
    kChangeShadowAlpha = 18,
    kChangeShadowBlur = 19,
    kChangeShadowOffset = 20,
    kRemoveShadow = 21,
    kAddShadow = 22, ///< where there is none
};

/// True while the change is for a single object. Then a colour becomes visible at once: it makes a missing or
/// white pattern solid.
extern bool gOneSelected;
/// While a person chooses a colour for it: then it shows although it is the one that was there.
extern bool gColorIsChosen;

/// Changes another record, whatever it belongs to.
void ChangeAttribute(short code, const TGAttributeRec& values, TGAttributeRec& record);

/// From both ends.
void RemoveArrows(TGObject& object);
/// The area and the text along the outline speak of one object; what only looks like it has neither.
void RemoveLabels(TGObject& object);

// The rest tells whether anything changed. An object takes only what its kind has.

/// By the procedure of the object's kind.
bool SetObjectAttr(const TGObjectSpec& object, short code, TGAttributeRec& values);
/// The live members of a group, selected or not.
bool ChangListAttr(short code, TGAttributeRec& values, const TGObjectList& list);

// The procedures: of ordinary kinds, of groups, which hand most changes on to their members, and of the kinds
// of plug-ins, which may have their own.

bool ChangeAttrRec(short code, TGObject* object, TGAttributeRec& values);
bool ChangeGroupAttr(short code, TGObject* object, TGAttributeRec& values);
bool ChangeXTNLAttr(short code, TGObject* object, TGAttributeRec& values);
