#pragma once

class TGObject;

/// Whether the object is the group of a linear, angular, radius or diameter dimension; or of a leader too.
bool DimensionGrp(const TGObject& object);
bool DimensionOrLeaderGrp(const TGObject& object);

/// Whether a group's members are those that its special kind needs: a dimension's line, extension lines and
/// arrow parts, a leader and its text. Plain groups hold anything.
bool GroupStructureValid(const TGObject& group);
