#pragma once

#include "Platform/Text/Font.h"
#include "Platform/Text/TextAttributes.h"

#include <functional>

class EditedText;
class TGTextStyleRecord;

// These read and change the attributes of the text that is being edited. Each change is one undo step.

/// What a function applies to. A setter changes the typing attributes and the characters in this range. A
/// getter returns the value of the first character or, if the selection is empty, of the typing attributes.
enum class TextReach { selection, wholeText };

/// Calls `changed` with the value of each run, and stores its result. `kind` is the name of the attribute in
/// TGTextIterator.
void ChangeTextRuns(EditedText& text, const QString& kind, TextReach reach,
                    const std::function<QVariant(const QVariant&)>& changed);

/// CapText limits the size.
void SetTextSize(EditedText& text, double size, TextReach reach = {});
/// Changes the size of each run by this step.
void AdjustTextSize(EditedText& text, double step, TextReach reach = {});
/// A family keeps the traits of each run, and a face brings its own. Sets the size only if it is above 0.
void SetTextFont(EditedText& text, const Platform::Font& descriptor, TextReach reach = {});
void SetTextColor(EditedText& text, const Platform::Color& color, TextReach reach = {});
void SetTextBackgroundColor(EditedText& text, const Platform::Color& color, TextReach reach = {});
void SetTextOutline(EditedText& text, double width, TextReach reach = {});
void SetTextShadow(EditedText& text, bool on, TextReach reach = {});
/// `kind` is the name of the trait in TGTextIterator.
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
/// Sets font, size, traits and color of the selection.
void SetTextStyle(EditedText& text, const TGTextStyleRecord& style);

// If the selection is empty, these two apply to the whole text.
void SetLineHeightMultiple(EditedText& text, double multiple, TextReach reach = {});
void SetLeading(EditedText& text, double amount, bool relative, TextReach reach = {});
// These change all paragraphs that contain a part of the selection.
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
// These two round to hundredths.
double GetTextKern(const EditedText& text, TextReach reach = {});
double GetTextBaseline(const EditedText& text, TextReach reach = {});
