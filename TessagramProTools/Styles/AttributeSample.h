#pragma once

#include "Tessagramdb/Attributes/TGAttributeRec.h"

#include <QRectF>

/// Draws a sample of these attributes for a dialog: a line from side to side, with its width above it.
void DrawAttributeSample(const TGAttributeRec& attributes, const QRectF& frame);
