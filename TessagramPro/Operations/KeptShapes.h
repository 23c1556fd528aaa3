#pragma once

#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <QStringList>

#include <functional>
#include <vector>

class TGObject;

/// For what slants or distorts: names the kinds among these objects that it cannot bend, with the way out. Of
/// a group only those members count that pass the test.
QStringList WhatKeepsItsShape(const std::vector<TGObjectSpec>& objects,
                              const std::function<bool(const TGObject&)>& isReached);
