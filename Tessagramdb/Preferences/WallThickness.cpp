#include "Tessagramdb/Preferences/WallThickness.h"

#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/PreferredLength.h"

namespace {

const QString kScale = QStringLiteral("wallThicknessScale"); // in the drawing's dictionary

} // namespace

WallThickness WallThickness::Of(TGDB& db)
{
    const double scale = db.DocumentDictionary().value(kScale).toDouble();
    return {LengthTypedAt(scale, db.ToolSettings().LeftOffset(), &db),
            LengthTypedAt(scale, db.ToolSettings().RightOffset(), &db)};
}

void WallThickness::Type(TGDB& db) const
{
    db.ToolSettings().SetLeftOffset(left);
    db.ToolSettings().SetRightOffset(right);
    db.DocumentDictionary().insert(kScale, db.EffectiveScale());
    db.NoteChange();
}

void FindScaleOfWallThickness(TGDB& db)
{
    const MiscPalSettings& settings = db.ToolSettings();
    const auto isFirst = [&](double offset) {
        return settings.LeftOffset() == offset && settings.RightOffset() == offset;
    };
    QVariantMap& dictionary = db.DocumentDictionary();
    if (!dictionary.contains(kScale) && !isFirst(MiscPalSettings::kFirstOffset) &&
        !isFirst(MiscPalSettings::kFirstMetricOffset))
        dictionary.insert(kScale, db.EffectiveScale());
}
