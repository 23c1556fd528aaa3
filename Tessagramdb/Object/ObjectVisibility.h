#pragma once

#include <QTransform>

class TGObject;

/// Whether the object is left out of the picture, since it would be a speck at most. The transform is that of
/// the symbol in which it stands.
bool IsTooSmallToSee(const TGObject& object, double zoom, const QTransform& symbol = {});
