#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramProTools/Colors/FrameColors.h"

/// Where a setting's colour comes from: one of the lists of FrameColors.h, or the user's own.
enum aColorSource : qint32 { kFrameColors1, kFrameColors2, kPrismaColors, kFreeColor };

constexpr bool IsKnown(aColorSource source)
{
    return source >= kFrameColors1 && source <= kFreeColor;
}

/// The parts of a settings record that keep a colour: the colour itself, its source, and what was last chosen
/// in each list.
struct SourcedColor
{
    RGBColor& color;
    aColorSource& source;
    quint8& choice1;
    quint8& choice2;
    quint8& prismaChoice;
};

/// The buttons of the sources, each with its colour, and beside them the list, or the user's colour. The
/// outlet names begin with the prefix: "mMat…".
FormRow& AddColorSourceRow(FWDialog& dialog, const QString& prefix, const QString& label, SourcedColor color);
