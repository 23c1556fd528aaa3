#pragma once

#include "Platform/Color.h"
#include "Tessagramdb/DB/TGUUID.h"

#include <QVariantMap>

class TGLayer;
class TGStreamBase;

/// How one layer looks while a sheet is shown.
class TGLayerAlias
{
public:
    TGLayerAlias() = default;
    /// As the layer is now.
    explicit TGLayerAlias(const TGLayer& layer);
    TGLayerAlias(const TGLayerAlias&) = default;
    /// Takes everything but the identifier.
    TGLayerAlias& operator=(const TGLayerAlias& other);

    /// Of the alias itself.
    const TGUUID& UUID() const { return mID; }
    void SetUUID(const TGUUID& id) { mID = id; }
    const TGUUID& LayerID() const { return mLook.layer; }
    void SetLayerID(const TGUUID& id) { mLook.layer = id; }
    /// Null for none; counts only while HasColor.
    const Platform::Color& Color() const { return mLook.color; }
    void SetColor(const Platform::Color& color) { mLook.color = color; }
    bool HasColor() const { return mLook.hasColor; }
    void SetHasColor(bool on) { mLook.hasColor = on; }
    double Alpha() const { return mLook.alpha; }
    void SetAlpha(double alpha) { mLook.alpha = alpha; }
    bool Visible() const { return mLook.visible; }
    void SetVisible(bool on) { mLook.visible = on; }
    bool Gray() const { return mLook.gray; }
    void SetGray(bool on) { mLook.gray = on; }
    bool Trans() const { return mLook.transparent; }
    void SetTrans(bool on) { mLook.transparent = on; }
    bool Printable() const { return mLook.printable; }
    void SetPrintable(bool on) { mLook.printable = on; }
    bool Snappable() const { return mLook.snappable; }
    void SetSnappable(bool on) { mLook.snappable = on; }
    bool Locked() const { return mLook.locked; }
    void SetLocked(bool on) { mLook.locked = on; }

    /// Whether both show the same layer alike; identifiers do not count.
    bool Matches(const TGLayerAlias& other) const;

    void Put(TGStreamBase& stream) const;
    /// Layers of old drawings are found by the map of numbers that reading them has filled.
    void Get(TGStreamBase& stream, const QVariantMap& layerIDMap);
    operator QVariantMap() const;

private:
    struct Look
    {
        TGUUID layer;
        Platform::Color color;
        double alpha = 1;
        bool hasColor = false;
        bool visible = true;
        bool gray = false;
        bool transparent = false;
        bool printable = true;
        bool snappable = true;
        bool locked = false;

        bool operator==(const Look&) const = default;
    };

    TGUUID mID;
    Look mLook;
};

/// The layer that an old file names by a number. Zero when no layer of that file had it.
TGUUID LayerWithLegacyID(long number, const QVariantMap& layerIDMap);
