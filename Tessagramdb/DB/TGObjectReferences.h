#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <QString>

#include <memory>

class TGDB;
class TGLayer;

// References to other drawings, as the layers of this drawing see them.

/// Whether any reference shows something on the layer.
bool LayerIsReferenced(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer);
/// The area of the references that show something on the named layer.
TGRect AccumulateLayerRefInval(TGPtr<TGDB> db, const QString& layerName);
