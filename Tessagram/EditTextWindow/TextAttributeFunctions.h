#pragma once

#include "Platform/Text/Font.h"
#include "Platform/Text/TextAttributes.h"

#include <functional>

class EditedText;
class TGTextStyleRecord;

// Reading and changing the attributes of a text that is edited. Each change is one undo step.

/// A setter changes the typing attributes and the characters within reach. A getter tells of the first of
/// these; of the typing attributes when the reach is an empty selection.
enum class TextReach { selection, wholeText };

/// Gives each run another value of the attribute that TGTextIterator has under this name.
void ChangeTextRuns(EditedText& text, const QString& kind, TextReach reach,
                    const std::function<QVariant(const QVariant&)>& changed);

/// Sizes are kept within what CapText allows.
void SetTextSize(EditedText& text, double size, TextReach reach = {});
/// Each run by this step.
void AdjustTextSize(EditedText& text, double step, TextReach reach = {});
/// A family keeps the traits of each run, a face brings its own; the size counts when it is above 0.
void SetTextFont(EditedText& text, const Platform::Font& descriptor, TextReach reach = {});
void SetTextColor(EditedText& text, const Platform::Color& color, TextReach reach = {});
void SetTextBackgroundColor(EditedText& text, const Platform::Color& color, TextReach reach = {});
void SetTextOutline(EditedText& text, double width, TextReach reach = {});
void SetTextShadow(EditedText& text, bool on, TextReach reach = {});
/// `kind` is the name that TGTextIterator has for the trait.
void SetFontTrait(EditedText& text, const QString& kind, bool on, TextReach reach = {});
void SetTextBold(EditedText& text, bool on, TextReach reach = {});
void SetTextItalic(EditedText& text, bool on, TextReach reach = {});
void SetTextCondense(EditedText& text, bool on, TextReach reach = {});
void SetTextExtend(EditedText& text, bool on, TextReach reach = {});
void SetTextUnderline(EditedText& text, int style, TextReach reach = {});
void SetTextStrike(EditedText& text, int style, TextReach reach = {});
void SetTextKern(EditedText& text, double kerning, TextReach reach = {});
void SetTextBaseline(EditedText& text, double offset, TextReach reach = {});
void SetTextPlain(EditedText& text, TextReach reach = {});
/// Font, size, traits and colour, of the selection.
void SetTextStyle(EditedText& text, const TGTextStyleRecord& style);

// For these two an empty selection reaches the whole text.
void SetLineHeightMultiple(EditedText& text, double multiple, TextReach reach = {});
void SetLeading(EditedText& text, double amount, bool relative, TextReach reach = {});
// Of the paragraphs that the selection touches.
void ChangeSelectedParagraphs(EditedText& text, const std::function<void(Platform::ParagraphStyle&)>& change);
void SetTextAlignment(EditedText& text, Platform::TextAlignment alignment);

double FirstTextSize(const EditedText& text, TextReach reach = {});
Platform::Font FirstFontFamily(const EditedText& text, TextReach reach = {});
bool FirstFontTrait(const EditedText& text, const QString& kind, TextReach reach = {});
bool GetTextBold(const EditedText& text, TextReach reach = {});
bool GetTextItalic(const EditedText& text, TextReach reach = {});
bool GetTextCondense(const EditedText& text, TextReach reach = {});
bool GetTextExtend(const EditedText& text, TextReach reach = {});
double GetTextOutline(const EditedText& text, TextReach reach = {});
bool GetTextShadow(const EditedText& text, TextReach reach = {});
int GetTextUnderline(const EditedText& text, TextReach reach = {});
int GetTextStrike(const EditedText& text, TextReach reach = {});
// These two are rounded to hundredths.
double GetTextKern(const EditedText& text, TextReach reach = {});
double GetTextBaseline(const EditedText& text, TextReach reach = {});
