#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramProTools/Colors/FrameColors.h"

/// Where the color of a setting comes from: one of the lists of FrameColors.h, or the user's own choice.
enum aColorSource : qint32 { kFrameColors1, kFrameColors2, kPrismaColors, kFreeColor };

constexpr bool IsKnown(aColorSource source)
{
    return source >= kFrameColors1 && source <= kFreeColor;
}

/// References to the parts of a settings record that store a color: the color itself, its source, and the
/// last choice from each list.
struct SourcedColor
{
    RGBColor& color;
    aColorSource& source;
    quint8& choice1;
    quint8& choice2;
    quint8& prismaChoice;
};

/// Adds a button for each source and, beside them, the list or the user's own color. The names of the
/// controls begin with the prefix: "mMat…".
FormRow& AddColorSourceRow(FWDialog& dialog, const QString& prefix, const QString& label, SourcedColor color);
