#pragma once

#include "Platform/Text/Font.h"
#include "Platform/Text/RichText.h"
#include "Platform/Text/TextAttributes.h"

#include <functional>
#include <optional>

class TGDrawingDocument;
class TGTextStyleRecord;

// What the menus and the text bar do to text. It reaches the selection of the text that is edited; or else
// the selected texts, in one undo step; or else the style that the current tool writes in.

/// What all that is reached has in common; nothing where it differs.
struct CommonTextAttributes
{
    std::optional<QString> family;
    std::optional<QString> face;
    std::optional<double> size;
    std::optional<Platform::Color> color;
    std::optional<Platform::Color> backgroundColor;
    std::optional<double> lineHeightMultiple;
    /// The commands for styles and alignments that hold everywhere.
    QList<qint64> commandsOn;
};
CommonTextAttributes extractCommonAttributes(TGDrawingDocument& document);

/// A family or a face.
void setFontFamily(TGDrawingDocument& document, const Platform::Font& descriptor);
void setFontSize(TGDrawingDocument& document, double size);
void setFontColor(TGDrawingDocument& document, const Platform::Color& color);
// A tool's style has neither of these two.
void setTextBackgroundColor(TGDrawingDocument& document, const Platform::Color& color);
void setLineHeightMultiple(TGDrawingDocument& document, double multiple);
/// Font, size, traits and colour.
void setTextStyle(TGDrawingDocument& document, const TGTextStyleRecord& style);
/// Of the first of what is reached.
TGTextStyleRecord CurrentTextStyle(TGDrawingDocument& document);
/// An unnamed one, of which new drawings have two, goes by its font and size.
QString ShownStyleName(const TGTextStyleRecord& style);
/// Lists the drawing's named styles, to be made of the text at hand, renamed, ordered and deleted.
void EditTextStyles(TGDrawingDocument& document);
/// Gives each text that is reached to the change, with the range that is meant; that answers where it is
/// then.
void ChangeTexts(TGDrawingDocument& document,
                 const std::function<Platform::TextRange(Platform::RichText&, Platform::TextRange)>& change);
/// All that are reached, whole.
void ChangeParagraphs(TGDrawingDocument& document,
                      const std::function<void(Platform::ParagraphStyle&)>& change);
Platform::ParagraphStyle CurrentParagraph(TGDrawingDocument& document);
/// Whether a text is edited or selected.
bool HasTextAtHand(TGDrawingDocument& document);
/// These find an open editor by themselves.
bool IsTextCommand(qint64 command);
