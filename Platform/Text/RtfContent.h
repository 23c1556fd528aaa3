#pragma once

#include "Platform/Color.h"
#include "Platform/Text/Font.h"
#include "Platform/Text/TextAttributes.h"

#include <optional>
#include <variant>
#include <vector>

class QTextDocument;

namespace Platform {

/// What a file says of characters in numbers; at first the usual ones.
struct RtfNumbers
{
    int underline = 0;
    int strikethrough = 0;
    int superscript = 0;
    int ligatures = 1;
    double outline = 0;
    double kerning = 0;
    double baselineOffset = 0;

    friend bool operator==(const RtfNumbers&, const RtfNumbers&) = default;
};

/// What characters carry. The attributes that they have not are null or at their usual values.
struct RtfLook
{
    Font font;
    Color color;
    Color background;
    RtfNumbers numbers;
    std::optional<TextShadow> shadow;
    std::optional<TextPicture> picture;
    QString link;

    friend bool operator==(const RtfLook&, const RtfLook&) = default;
};

/// What a reader gathers before there is a document: tables have to be known whole before they can be made.
struct RtfParagraph
{
    struct Run
    {
        QString text;
        RtfLook look;
    };

    std::vector<Run> runs;
    RtfLook end;
    ParagraphStyle style;
};

using RtfCell = std::vector<RtfParagraph>;
using RtfRow = std::vector<RtfCell>;

/// At least one row, and equally many cells in each.
struct RtfTable
{
    std::vector<RtfRow> rows;
};

using RtfContent = std::vector<std::variant<RtfParagraph, RtfTable>>;

void Fill(QTextDocument& document, const RtfContent& content);

} // namespace Platform
