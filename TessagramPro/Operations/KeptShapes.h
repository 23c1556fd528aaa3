#pragma once

#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <QStringList>

#include <functional>
#include <vector>

class TGObject;

/// For tools that slant or distort objects. Returns a remark for each kind of object that stays as it is,
/// with a way to convert it first. Of groups, only the members that pass the test count.
QStringList WhatKeepsItsShape(const std::vector<TGObjectSpec>& objects,
                              const std::function<bool(const TGObject&)>& isReached);
