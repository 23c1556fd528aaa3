#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Text/RichText.h"
#include "QuorCommon/TGRect.h"

#include <QByteArray>

#include <memory>
#include <vector>

class TGText;

// Texts of old drawings, made into those of today.

/// The styled part of an old text, as its record tells it.
struct OldStyledText
{
    struct Run
    {
        int start = 0; ///< in bytes
        int length = 0;
        short font = 0; ///< by the numbers of old drawings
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

/// Of a record without a styled part only the place is understood: the text is empty.
std::unique_ptr<TGText> CreateAdvancedTextFromHText2(const QByteArray& record);
