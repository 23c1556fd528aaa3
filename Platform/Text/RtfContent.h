#pragma once

#include <QTextCharFormat>

#include <optional>
#include <variant>
#include <vector>

class QTextDocument;

namespace Platform {

/// What a reader gathers before there is a document: tables have to be known whole before they can be made.
struct RtfParagraph
{
    struct Run
    {
        QString text;
        QTextCharFormat format;
    };

    std::vector<Run> runs;
    QTextCharFormat end;
    QTextBlockFormat format;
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

/// What is in a text of one paragraph that has one look and no style of its own. Nothing for any other.
std::optional<RtfParagraph::Run> OnlyRun(const QByteArray& rtf);

} // namespace Platform
