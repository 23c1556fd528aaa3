/*
 * Works out once, from the entries in the file's catalog, which layers are off, and answers later
 * questions from that set of object ids. The constructor applies the default settings first and
 * each layer's own view state last, so the latter wins. Hide looks up a single layer directly, and
 * applies the rule of a membership dictionary to the layers it lists.
 */
#include "Platform/Pdf/PdfHiddenLayers.h"

#include <algorithm>
#include <vector>

namespace Platform {

namespace {

std::vector<QPDFObjectHandle> Members(QPDFObjectHandle array)
{
    return array.isArray() ? array.getArrayAsVector() : std::vector<QPDFObjectHandle>();
}

} // namespace

PdfHiddenLayers::PdfHiddenLayers(QPDF& file)
{
    QPDFObjectHandle properties = file.getRoot().getKeyIfDict("/OCProperties");
    QPDFObjectHandle look = properties.getKeyIfDict("/D");
    const std::vector<QPDFObjectHandle> layers = Members(properties.getKeyIfDict("/OCGs"));
    if (look.getKeyIfDict("/BaseState").isNameAndEquals("/OFF"))
        for (const QPDFObjectHandle& layer : layers)
            mLayers.insert(layer.getObjGen());
    for (const QPDFObjectHandle& layer : Members(look.getKeyIfDict("/ON")))
        mLayers.erase(layer.getObjGen());
    for (const QPDFObjectHandle& layer : Members(look.getKeyIfDict("/OFF")))
        mLayers.insert(layer.getObjGen());

    // The renderer follows a layer's own entry first.
    for (QPDFObjectHandle layer : layers) {
        QPDFObjectHandle state =
            layer.getKeyIfDict("/Usage").getKeyIfDict("/View").getKeyIfDict("/ViewState");
        if (state.isNameAndEquals("/OFF"))
            mLayers.insert(layer.getObjGen());
        else if (state.isName())
            mLayers.erase(layer.getObjGen());
    }
    // Null and direct objects share this id. If it stayed in the set, Hide would report content
    // without a layer as hidden.
    mLayers.erase(QPDFObjGen()); // damaged entries
}

bool PdfHiddenLayers::Hide(QPDFObjectHandle layerOrSet) const
{
    if (!layerOrSet.getKeyIfDict("/Type").isNameAndEquals("/OCMD"))
        return mLayers.contains(layerOrSet.getObjGen());
    QPDFObjectHandle layers = layerOrSet.getKey("/OCGs"), rule = layerOrSet.getKey("/P");
    if (!layers.isArray())
        return mLayers.contains(layers.getObjGen());
    // Without a rule both flags are false, which means that one visible layer is enough to show
    // the content.
    const bool wantsHidden = rule.isNameAndEquals("/AllOff") || rule.isNameAndEquals("/AnyOff");
    const bool wantsAll = rule.isNameAndEquals("/AllOff") || rule.isNameAndEquals("/AllOn");
    const auto fits = [&](const QPDFObjectHandle& layer) {
        return mLayers.contains(layer.getObjGen()) == wantsHidden;
    };
    const std::vector<QPDFObjectHandle> all = Members(layers);
    // An empty list hides nothing. With /AllOff and only one of two layers off, all_of fails, so
    // the content is hidden.
    return !all.empty() && !(wantsAll ? std::ranges::all_of(all, fits) : std::ranges::any_of(all, fits));
}

} // namespace Platform
