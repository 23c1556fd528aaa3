#pragma once

#include "Platform/Color.h"
#include "Platform/Registry.h"
#include "Platform/Text/RichText.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <QByteArray>

class TGDB;
class TGObject;
class TGObjectSpec;
class TGText;

/// The editor that lies over a text of the drawing while the user changes it. One is made for each edit.
class TGTextEditor
{
public:
    struct Text
    {
        QByteArray rtf;
        bool isCaption = false;
        Platform::TextRange selection;
        Platform::Color backColor; ///< null for a text that is edited over the drawing
        bool* trueFlip = nullptr;  ///< null where the user may not change it
        TGRect bounds;
        double rotation = 0;
    };

    virtual ~TGTextEditor() = default;

    /// Returns when the editing has ended; false when the text is to stay as it was. The drawing may be gone
    /// by then.
    virtual bool RunEditor(TGPtr<TGDB> db, const Text& text) = 0;
    virtual QByteArray RTFData() const = 0;
    virtual QSizeF FinalTextSize() const = 0;

    /// The application registers its editor here under this name. Without one, texts stay as they are.
    static constexpr const char* kName = "EditTextWindow";
    static Platform::Registry<TGTextEditor>& Registry();
};

// Each lets the user edit a text in place, with a range selected, and tells whether the text has characters
// afterwards. An object is hidden meanwhile and selected in the end.

bool EditAdvancedText(TGPtr<TGDB> db, TGText* text, long selectionStart, long selectionEnd);
bool EditAdvancedText(TGPtr<TGDB> db, TGObject* object, long selectionStart, long selectionEnd);
bool EditAdvancedText(TGPtr<TGDB> db, const TGObjectSpec& object, long selectionStart, long selectionEnd);

/// One of these edits is running.
bool EditTextActive();

/// Whether there is a text at the point; `group` is the one that it lies in, if any.
bool TextPicked(TGPtr<TGDB> db, const TGPoint& point, TGObjectSpec& text, TGObjectSpec& group);
/// Whether a text with a width of its own is among the selected objects.
bool ParagraphTextSelected(TGPtr<TGDB> db);
