/*
 * Carries the look of one layer between a live layer, a versioned binary stream and a dictionary.
 * Writing and reading branch on the stream's version at the same points, so a field added, moved
 * or resized in one needs the same change in the other. Old streams name the layer by a number,
 * which reading translates through a map. The alias's own identifier stays apart from the look and
 * takes no part in assignment or comparison.
 */
#include "Tessagramdb/Layers/TGLayerAlias.h"

#include "BMUtilities/TGStreamBase.h"
#include "Kitextras/Colors.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Files/SharedResourceStreams.h"
#include "Tessagramdb/Layers/TGLayer.h"

namespace {

// The stream versions in which these fields were added or got their present form.
constexpr qint64 kOwnID = 90;
constexpr qint64 kLayerUUID = 71;
constexpr qint64 kLongLayerNumber = 70;
constexpr qint64 kPlainColor = 69;
constexpr qint64 kLocked = 41;
constexpr qint64 kOutputSettings = 33;

} // namespace

TGUUID LayerWithLegacyID(long number, const QVariantMap& layerIDMap)
{
    // The map's keys are the texts of identifiers built from zero and the number, so the lookup
    // has to build its key in the same way.
    TGUUID legacy = TGUUID::Zero();
    legacy.SetLegacyID(number);
    return TGUUID(layerIDMap.value(legacy.UUIDString()).toString());
}

TGLayerAlias::TGLayerAlias(const TGLayer& layer)
    : mLook{.layer = layer.LayerID(),
            .color = layer.LayerHasCustomColor() ? layer.Color()->Color() : Platform::Color(),
            .alpha = layer.Alpha(),
            .hasColor = layer.LayerHasCustomColor(),
            .visible = layer.Visible(),
            .gray = layer.Gray(),
            .transparent = layer.Transparent(),
            .printable = layer.Printable(),
            .snappable = layer.Snapable(),
            .locked = layer.Locked()}
{
}

TGLayerAlias& TGLayerAlias::operator=(const TGLayerAlias& other)
{
    mLook = other.mLook;
    return *this;
}

bool TGLayerAlias::Matches(const TGLayerAlias& other) const
{
    // Without a color of its own, this alias takes over the other's for the comparison, so a
    // leftover color does not count. If only one of the two has a color, `hasColor` still differs
    // and they do not match.
    Look look = mLook;
    if (!look.hasColor)
        look.color = other.mLook.color;
    return look == other.mLook;
}

void TGLayerAlias::Put(TGStreamBase& stream) const
{
    const qint64 version = stream.streamVersion;
    if (version >= kOwnID)
        mID.Put(stream);
    // Holds a place in the layout: `Get` reads this number and drops it, as it does with the one
    // after the three switches.
    stream.PutSInt32(0);
    if (version >= kLayerUUID)
        mLook.layer.Put(stream);
    else if (version >= kLongLayerNumber)
        stream.PutUInt64(quint64(mLook.layer.LegacyID()));
    else
        stream.PutSInt32(qint32(mLook.layer.LegacyID()));
    stream.PutBool(mLook.visible);
    stream.PutBool(mLook.gray);
    stream.PutBool(mLook.transparent);
    stream.PutSInt32(0);
    if (version >= kPlainColor) {
        stream.PutRGBColor(mLook.color.IsNull() ? RGBColor() : ToRGBColor(mLook.color));
        stream.PutBool(mLook.hasColor);
    }
    if (version < kOutputSettings)
        return;
    stream.PutBool(mLook.printable);
    stream.PutBool(mLook.snappable);
    if (version < kPlainColor) {
        const bool hasColor = mLook.hasColor && !mLook.color.IsNull();
        // In versions 33 to 68 the color is a shared resource, and a null one stands for
        // `hasColor` being false, so no separate flag is written.
        PutRCP(stream, hasColor ? TGSharedResource<TGColor>(TGColor(mLook.color)) : nullptr);
    }
    stream.PutDouble(mLook.alpha);
    if (version >= kLocked)
        stream.PutBool(mLook.locked);
}

void TGLayerAlias::Get(TGStreamBase& stream, const QVariantMap& layerIDMap)
{
    const qint64 version = stream.streamVersion;
    if (version >= kOwnID)
        mID.Get(stream);
    stream.GetSInt32();
    if (version >= kLayerUUID)
        mLook.layer.Get(stream);
    else if (version >= kLongLayerNumber)
        mLook.layer = LayerWithLegacyID(long(stream.GetUInt64()), layerIDMap);
    else
        mLook.layer = LayerWithLegacyID(stream.GetSInt32(), layerIDMap);
    mLook.visible = stream.GetBool();
    mLook.gray = stream.GetBool();
    mLook.transparent = stream.GetBool();
    stream.GetSInt32();
    if (version >= kPlainColor) {
        mLook.color = ColorWithRGBColor(stream.GetRGBColor());
        mLook.hasColor = stream.GetBool();
    }
    // Whatever an old stream lacks keeps the value that the alias had, which for a new one means
    // alpha 1, printable, snappable and unlocked.
    if (version < kOutputSettings)
        return;
    mLook.printable = stream.GetBool();
    mLook.snappable = stream.GetBool();
    if (version < kPlainColor) {
        TGSharedResource<TGColor> color;
        GetRCP(stream, color);
        mLook.hasColor = color != nullptr;
        if (color)
            mLook.color = color->Color();
    }
    mLook.alpha = stream.GetDouble();
    if (version >= kLocked)
        mLook.locked = stream.GetBool();
}

TGLayerAlias::operator QVariantMap() const
{
    QVariantMap dictionary{
        {"alpha", mLook.alpha},         {"internalLayerID", mLook.layer.UUIDString()},
        {"hasColor", mLook.hasColor},   {"visible", mLook.visible},
        {"gray", mLook.gray},           {"transparent", mLook.transparent},
        {"printable", mLook.printable}, {"snappable", mLook.snappable},
        {"locked", mLook.locked},
    };
    if (!mLook.color.IsNull())
        dictionary.insert("color", RGBADictionary(mLook.color));
    return dictionary;
}
