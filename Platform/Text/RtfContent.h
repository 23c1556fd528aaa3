#pragma once

#include "Platform/Color.h"
#include "Platform/Text/Font.h"
#include "Platform/Text/TextAttributes.h"

#include <optional>
#include <variant>
#include <vector>

class QTextDocument;

namespace Platform {

/// Character attributes that RTF stores as numbers, initially with their default values.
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

/// The look of characters. Attributes that are not set are null or have their default value.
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

/// What the reader collects before it fills a document, since a table must be complete before it can be
/// created.
struct RtfParagraph
{
    struct Run
    {
        QString text;
        RtfLook look;
        bool isSign = false;   ///< Whether it was in a symbol font.
        bool isMarker = false; ///< Whether it belongs to the marker of a list.
    };

    std::vector<Run> runs;
    RtfLook end;
    ParagraphStyle style;
};

using RtfCell = std::vector<RtfParagraph>;
using RtfRow = std::vector<RtfCell>;

/// Has at least one row, and the same number of cells in each row.
struct RtfTable
{
    std::vector<RtfRow> rows;
};

using RtfContent = std::vector<std::variant<RtfParagraph, RtfTable>>;

void Fill(QTextDocument& document, const RtfContent& content);

} // namespace Platform
