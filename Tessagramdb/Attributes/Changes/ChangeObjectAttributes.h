#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"

class TGAttributeRec;
class TGObject;
class TGObjectSpec;

// Changes one attribute at a time: a code says which attribute, and a record holds the new value in the field
// of that attribute. All other fields are ignored.

/// Plug-ins use these numbers, so they must not change.
enum TGAttributeChange : short {
    kChangePenSize = 1,
    kChangePenColor = 2,
    kChangePenPattern = 3,
    kChangePenAlpha = 4,
    kChangeFillColor = 5,
    kChangeFillPattern = 6,
    kChangeFillAlpha = 7,
    kChangeArrows = 11, ///< the shapes of the end marks; an object without end marks gets them at both ends
    kChangeArrowEnds = 12, ///< which ends have an end mark
    kChangeDash = 13,
    kChangeHatch = 14,
    kChangeEndCaps = 15,
    kChangeLineJoin = 16,
    kChangeShadowColor = 17, ///< this and the next three add a shadow to objects without one
    kChangeShadowAlpha = 18,
    kChangeShadowBlur = 19,
    kChangeShadowOffset = 20,
    kRemoveShadow = 21,
    kAddShadow = 22, ///< only to objects without one
};

/// True while a single object is changed. A new color is then made visible at once: a missing or white
/// pattern becomes solid.
extern bool gOneSelected;
/// True while the user chooses a color for that object. It is then made visible even if the color is the same
/// as before.
extern bool gColorIsChosen;

/// Changes any attribute record, whether it belongs to an object or to a tool.
void ChangeAttribute(short code, const TGAttributeRec& values, TGAttributeRec& record);

/// Removes the end marks from both ends.
void RemoveArrows(TGObject& object);
/// Removes the area label and the text along the outline. They describe one object, so objects that only copy
/// its look must not have them.
void RemoveLabels(TGObject& object);

// These functions return whether anything changed. Attributes that the object's kind does not support are
// ignored.

/// Applies the change through the method table of the object's kind.
bool SetObjectAttr(const TGObjectSpec& object, short code, TGAttributeRec& values);
/// Changes all members of a group that are not deleted, selected or not.
bool ChangListAttr(short code, TGAttributeRec& values, const TGObjectList& list);

// The entries of the method tables: for ordinary kinds; for groups, which pass most changes on to their
// members; and for plug-in kinds, which may have their own procedure.

bool ChangeAttrRec(short code, TGObject* object, TGAttributeRec& values);
bool ChangeGroupAttr(short code, TGObject* object, TGAttributeRec& values);
bool ChangeXTNLAttr(short code, TGObject* object, TGAttributeRec& values);
