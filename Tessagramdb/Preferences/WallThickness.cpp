#include "Tessagramdb/Preferences/WallThickness.h"

#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/PreferredLength.h"

namespace {

const QString kScale = QStringLiteral("wallThicknessScale"); // in the drawing's dictionary

/// Whether nobody has typed a thickness.
bool IsFirst(TGDB& db)
{
    const MiscPalSettings& settings = db.ToolSettings();
    const auto areBoth = [&](double offset) {
        return settings.LeftOffset() == offset && settings.RightOffset() == offset;
    };
    return !db.DocumentDictionary().contains(kScale) &&
           (areBoth(MiscPalSettings::kFirstOffset) || areBoth(MiscPalSettings::kFirstMetricOffset));
}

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

void FitFirstWallThickness(TGDB& db)
{
    if (!IsFirst(db))
        return;
    const bool isInches = db.EffectiveUnits().IsInches();
    const double first = isInches ? MiscPalSettings::kFirstOffset : MiscPalSettings::kFirstMetricOffset;
    db.ToolSettings().SetLeftOffset(first);
    db.ToolSettings().SetRightOffset(first);
}

void FindScaleOfWallThickness(TGDB& db)
{
    if (!db.DocumentDictionary().contains(kScale) && !IsFirst(db))
        db.DocumentDictionary().insert(kScale, db.EffectiveScale());
}
