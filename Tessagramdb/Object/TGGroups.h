#pragma once

class TGObject;

/// Whether a group's members are those that its special kind needs: a dimension's line, extension lines and
/// arrow parts, a leader and its text. Plain groups hold anything.
bool GroupStructureValid(const TGObject& group);
