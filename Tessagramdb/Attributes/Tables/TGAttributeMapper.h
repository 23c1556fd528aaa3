#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;
class TGObjectList;

/// When objects come from another drawing, adds their colors, patterns, end marks, dashes and hatches to the
/// tables of the destination, so that its menus offer them. Does not change the objects.
class TGAttributeMapper
{
public:
    explicit TGAttributeMapper(TGPtr<TGDB> destination) : mDestination(destination) {}

    /// Ignores the members of groups.
    void AddAttr(const TGObject& object) const;
    void AddListAttr(const TGObjectList& list) const;

private:
    TGPtr<TGDB> mDestination;
};
