#pragma once

#include "Tessagramdb/Attributes/TGAttributeRec.h"

#include <QRectF>

/// Shows in a dialog what lines look like: one from side to side, with its width above it.
void DrawAttributeSample(const TGAttributeRec& attributes, const QRectF& frame);
