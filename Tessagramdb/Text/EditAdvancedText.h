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

/// The editor that is shown above a text in the drawing while the user edits it. Each edit creates a new one.
class TGTextEditor
{
public:
    struct Text
    {
        QByteArray rtf;
        bool isCaption = false;
        Platform::TextRange selection;
        Platform::Color backColor; ///< null if the drawing is visible behind the text
        bool* trueFlip = nullptr;  ///< null if the user may not change it
        TGRect bounds;
        double rotation = 0;
    };

    virtual ~TGTextEditor() = default;

    /// Returns when editing has ended; false if the text must not change. The drawing may have been closed by
    /// then.
    virtual bool RunEditor(TGPtr<TGDB> db, const Text& text) = 0;
    virtual QByteArray RTFData() const = 0;
    virtual QSizeF FinalTextSize() const = 0;

    /// The application registers its editor under this name. Without an editor, texts can't be edited.
    static constexpr const char* kName = "EditTextWindow";
    static Platform::Registry<TGTextEditor>& Registry();
};

// Lets the user edit a text in place, with this range selected. Returns whether the text has characters
// afterwards. An object is hidden while it is edited, and selected afterwards.

bool EditAdvancedText(TGPtr<TGDB> db, TGText* text, long selectionStart, long selectionEnd);
bool EditAdvancedText(TGPtr<TGDB> db, TGObject* object, long selectionStart, long selectionEnd);
bool EditAdvancedText(TGPtr<TGDB> db, const TGObjectSpec& object, long selectionStart, long selectionEnd);

/// Whether one of these edits is running.
bool EditTextActive();

/// Whether there is a text at the point. `group` is set to the group that contains it, if any.
bool TextPicked(TGPtr<TGDB> db, const TGPoint& point, TGObjectSpec& text, TGObjectSpec& group);
/// Whether a text with its own width (not a caption) is selected.
bool ParagraphTextSelected(TGPtr<TGDB> db);
