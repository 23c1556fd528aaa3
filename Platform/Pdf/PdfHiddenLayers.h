#pragma once

#include "Platform/Pdf/Qpdf.h"

#include <set>

namespace Platform {

/// The layers of a PDF file that are switched off on the screen, as the renderer sees them.
class PdfHiddenLayers
{
public:
    explicit PdfHiddenLayers(QPDF& file);

    bool AreNone() const { return mLayers.empty(); }
    /// Whether content is hidden that belongs to this layer, or to this set of layers with a rule. Null means
    /// no layer.
    bool Hide(QPDFObjectHandle layerOrSet) const;

private:
    std::set<QPDFObjGen> mLayers;
};

} // namespace Platform
