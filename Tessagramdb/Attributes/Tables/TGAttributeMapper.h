#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;
class TGObjectList;

/// When objects come from another drawing, the colours, patterns, end marks, dashes and hatches that they use
/// join the tables of this one, so that its menus offer them. The objects themselves stay as they are.
class TGAttributeMapper
{
public:
    explicit TGAttributeMapper(TGPtr<TGDB> destination) : mDestination(destination) {}

    /// Does not look into groups.
    void AddAttr(const TGObject& object) const;
    void AddListAttr(const TGObjectList& list) const;

private:
    TGPtr<TGDB> mDestination;
};
