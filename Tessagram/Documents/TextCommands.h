#pragma once

#include "Platform/Text/Font.h"
#include "Platform/Text/RichText.h"
#include "Platform/Text/TextAttributes.h"

#include <functional>
#include <optional>

class TGDrawingDocument;
class TGTextStyleRecord;

// The text commands of the menus and the text bar. They apply to the selection in the text that is being
// edited; without one, to the selected texts, as one undo step; and without these, to the text style of the
// current tool.

/// The attributes that all these texts have in common. Those that differ are empty.
struct CommonTextAttributes
{
    std::optional<QString> family;
    std::optional<QString> face;
    std::optional<double> size;
    std::optional<Platform::Color> color;
    std::optional<Platform::Color> backgroundColor;
    std::optional<double> lineHeightMultiple;
    /// The commands for styles and alignments that are on in all texts.
    QList<qint64> commandsOn;
};
CommonTextAttributes extractCommonAttributes(TGDrawingDocument& document);

/// The descriptor contains a family or a face.
void setFontFamily(TGDrawingDocument& document, const Platform::Font& descriptor);
void setFontSize(TGDrawingDocument& document, double size);
void setFontColor(TGDrawingDocument& document, const Platform::Color& color);
// These two don't apply to the text style of a tool.
void setTextBackgroundColor(TGDrawingDocument& document, const Platform::Color& color);
void setLineHeightMultiple(TGDrawingDocument& document, double multiple);
/// Sets font, size, traits and color.
void setTextStyle(TGDrawingDocument& document, const TGTextStyleRecord& style);
/// The style of the first text that a command would apply to.
TGTextStyleRecord CurrentTextStyle(TGDrawingDocument& document);
/// The name of a style. Without a name, as for two styles in new drawings, its font and size.
QString ShownStyleName(const TGTextStyleRecord& style);
/// Shows the list of the drawing's named styles, to add one from the current text, and to rename, reorder and
/// delete them.
void EditTextStyles(TGDrawingDocument& document);
/// Calls `change` for each text that commands apply to, with the range to change. It must return the new
/// position of that range.
void ChangeTexts(TGDrawingDocument& document,
                 const std::function<Platform::TextRange(Platform::RichText&, Platform::TextRange)>& change);
/// Changes whole paragraphs in all texts that commands apply to.
void ChangeParagraphs(TGDrawingDocument& document,
                      const std::function<void(Platform::ParagraphStyle&)>& change);
Platform::ParagraphStyle CurrentParagraph(TGDrawingDocument& document);
/// Whether a text is edited or selected.
bool HasTextAtHand(TGDrawingDocument& document);
/// Whether a text that is being edited handles this command itself.
bool IsTextCommand(qint64 command);
