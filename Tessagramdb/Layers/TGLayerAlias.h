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
    /// Copies the current look of the layer.
    explicit TGLayerAlias(const TGLayer& layer);
    TGLayerAlias(const TGLayerAlias&) = default;
    /// Copies everything except the identifier.
    TGLayerAlias& operator=(const TGLayerAlias& other);

    /// Identifies this alias, not its layer.
    const TGUUID& UUID() const { return mID; }
    void SetUUID(const TGUUID& id) { mID = id; }
    const TGUUID& LayerID() const { return mLook.layer; }
    void SetLayerID(const TGUUID& id) { mLook.layer = id; }
    /// Null if there is none. Used only if HasColor().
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

    /// Whether both show the same layer in the same way. Identifiers are not compared.
    bool Matches(const TGLayerAlias& other) const;

    void Put(TGStreamBase& stream) const;
    /// Old drawings identify layers by number. `layerIDMap` translates these; it is filled when the layers
    /// are read.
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

/// Returns the layer that an old file identifies by a number; zero if no layer of that file had this number.
TGUUID LayerWithLegacyID(long number, const QVariantMap& layerIDMap);
