/*
 * Builds the controls of the text bar and ties them to the drawing by closures. On a refresh, the
 * closures that read ask commonAttributes(), which reads the text for the first of them and keeps
 * the result for the others until DidRefresh() drops it. In the other direction, a menu, a color
 * well or a switch acts on the document, which is looked up again at that moment.
 */
#include "Tessagram/EditTextWindow/TGTextInspectorController.h"

#include "Platform/ThemedIcon.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/EditTextWindow/FontMenus.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Forms/FormWidgets.h"

#include <QPainter>

TGTextInspectorController::TGTextInspectorController(TGPtr<TGDBDocument> document)
    : FormPane(u"TGTextInspectorController"_qs, Strip), mDocument(document)
{
    // document() returns null while there is no database, so this comes before the closures that
    // call it.
    setDb(document->DB());
    Follow(EditTextWindow::kChangedNotification);
    Follow(kToolDidChangeNotification);
    Follow(u"TGToolAttributesChangedNotification"_qs);
    FollowDrawing(u"TGDBSelectionInfoInvalidNotification"_qs);
    const auto hasText = [this] { return this->document() && HasTextAtHand(*this->document()); };
    // No common value gives an empty title instead of 0. A size of 12.0 reads 12, and 12.5 reads
    // 12.5.
    const auto number = [](std::optional<double> value) {
        return value ? QString::number(*value) : QString();
    };

    addPopUp("fontControl", "Font", u"Liberation Sans Narrow"_qs, FillFamilyMenu,
             [this] { return commonAttributes().family.value_or(QString()); });
    // The face has three states. No value, as for mixed faces, gives an empty title but leaves the
    // menu enabled if the family is common. An empty string gives "Not installed" and disables the
    // menu. Anything else is the title itself.
    addPopUp("faceControl", "Face", u"Bold Oblique"_qs, FillFaceMenu, [this] {
        const std::optional<QString>& face = commonAttributes().face;
        return face == QString() ? Text(u"Not installed"_qs) : face.value_or(QString());
    }).EnabledWhen([this] { return commonAttributes().family && commonAttributes().face != QString(); });
    addPopUp("sizeControl", "Size", u"000.0"_qs, FillSizeMenu,
             [this, number] { return number(commonAttributes().size); });
    // The two calls at the end of the chain apply to the background well alone.
    group("colors", [&] {
        addColorWell("foregroundColorControl", "Text Color", &CommonTextAttributes::color, setFontColor);
        addColorWell("backgroundColorControl", "Background Color", &CommonTextAttributes::backgroundColor,
                     setTextBackgroundColor)
            .WithAlpha()
            .EnabledWhen(hasText);
    });
    group("styleControl", [&] {
        addSwitch("Bold", "Bold", cmdBold);
        addSwitch("Italic", "Italic", cmdItalic);
        addSwitch("Underline", "Underline", cmdUnderline);
        addSwitch("Superscript", "Superscript", cmdBaselineSuperscript);
        addSwitch("Subscript", "Subscript", cmdBaselineSubscript);
    });
    group("alignmentControl", [&] {
        addSwitch("AlignLeft", "Align Left", cmdLeftJustify);
        addSwitch("AlignCenter", "Center", cmdCenterJustify);
        addSwitch("AlignRight", "Align Right", cmdRightJustify);
        addSwitch("Justify", "Justify", cmdFullJustify);
    });
    addPopUp("spacingControl", "Line Spacing", u"↕ 0.00"_qs, FillSpacingMenu, [this, number] {
        return u"↕ "_qs + number(commonAttributes().lineHeightMultiple);
    }).EnabledWhen(hasText);

    // findChildren() also searches nested widgets, but finds only those that exist by now, so this
    // must stay after the last control.
    for (QWidget* const control : findChildren<QWidget*>())
        control->setFocusPolicy(Qt::NoFocus);
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed); // the window may be narrower
}

TGDrawingDocument* TGTextInspectorController::document() const
{
    // Once the database is gone, mDocument is not looked at. The cast also gives null for a
    // document that is not a drawing.
    return db() ? dynamic_cast<TGDrawingDocument*>(mDocument.Get()) : nullptr;
}

// The reference points into the cache and ends with DidRefresh(), so read from it at once and
// don't keep it. Without a document, the default attributes spare the callers a null check.
const CommonTextAttributes& TGTextInspectorController::commonAttributes()
{
    if (!mCommonAttributes)
        mCommonAttributes = document() ? extractCommonAttributes(*document()) : CommonTextAttributes();
    return *mCommonAttributes;
}

FormRow& TGTextInspectorController::addPopUp(const char* outlet, const char* tip, const QString& widest,
                                             void (*fill)(TGDrawingDocument&, QMenu&),
                                             std::function<QString()> title)
{
    // Captures the pane and not the document, so a drawing that has been closed adds nothing to
    // the menu.
    QToolButton* const button = NewBarPopup(QString::fromUtf8(outlet), widest, [this, fill](QMenu& menu) {
        if (document())
            fill(*document(), menu);
    });
    Describe(*button, Text(QString::fromUtf8(tip)));
    return custom(outlet, button, [button, title] { button->setText(title()); });
}

FormRow& TGTextInspectorController::addColorWell(const char* outlet, const char* tip,
                                                 std::optional<Platform::Color> CommonTextAttributes::*color,
                                                 void (*set)(TGDrawingDocument&, const Platform::Color&))
{
    const auto store = [this, set](const Platform::Color& chosen) {
        if (document())
            set(*document(), chosen);
    };
    return colorWell(
               outlet, [this, color] { return commonAttributes().*color; }, store)
        .Tip(QString::fromUtf8(tip));
}

/// `name` is also the name of the icon.
void TGTextInspectorController::addSwitch(const char* name, const char* tip, qint64 command)
{
    QToolButton* const button = NewBarButton(QString::fromUtf8(name));
    button->setCheckable(true);
    button->setIcon(Platform::ThemedIcon(u":/Tessagram/Text/%1.svg"_qs.arg(button->objectName())));
    button->setIconSize(kControlPictureSize);
    Describe(*button, Text(QString::fromUtf8(tip)));
    // A click emits clicked(), but setChecked() does not, so updating the button in a refresh
    // can't run the command again.
    connect(button, &QToolButton::clicked, this,
            [this, command] { Act([&] { PerformCommand(command, document()); }); });
    custom(name, button, [this, button, command] {
        button->setChecked(commonAttributes().commandsOn.contains(command));
    }).EnabledWhen([this, command] {
        // FindCommand() must know the command, because its result is used directly. A command
        // without canRun is enabled whenever there is a document.
        const auto& canRun = FindCommand(command)->canRun;
        return document() && (!canRun || canRun(document()));
    });
}

void TGTextInspectorController::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    DrawDividingLine(painter, *this, Qt::BottomEdge);
}
