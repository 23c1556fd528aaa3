#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Text/RichText.h"
#include "QuorCommon/TGRect.h"

#include <QByteArray>

#include <memory>
#include <vector>

class TGText;

// Converts the texts of old drawings.

/// The styled part of an old text, as stored in its record.
struct OldStyledText
{
    struct Run
    {
        int start = 0; ///< in bytes
        int length = 0;
        short font = 0; ///< number of the font in old drawings
        quint8 face = 0;
        double size = 12;
        RGBColor color{};
    };

    QByteArray characters;
    std::vector<Run> runs;
    TGRect viewRect;
    bool isCaption = false;
    Platform::TextAlignment alignment = Platform::TextAlignment::Natural;
};

std::unique_ptr<TGText> CreateAdvancedTextFromWEHandle(const OldStyledText& styled, double angle);
void ApplyWEStylesToAdvancedText(const OldStyledText& styled, TGText* text);

/// For a record without a styled part. Only its position can be read, and the text is empty.
std::unique_ptr<TGText> CreateAdvancedTextFromHText2(const QByteArray& record);
