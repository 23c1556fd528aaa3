/*
 * Lays out the status line and fills it from the drawing. DidRefresh writes the layer's name, the
 * number of selected objects and the scale, then makeRoomForScale decides whether the number still
 * fits; a resize repeats only that last step. The scale popup is filled from the user's scale
 * menu, and a choice goes through ChangeScale to either the current layer or the whole drawing.
 * Scales are compared as numbers throughout, since the same scale can be written in several ways.
 */
#include "Tessagram/Window/Bars/WindowIndicators.h"

#include "BMUtilities/NumberStrings.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/ScaleMenus.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Inspectors/Layers/LayerCommands.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/Bars/PositionReadout.h"
#include "Tessagram/Window/Bars/TGSnapIndicatorView.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/FitNudge.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QLabel>
#include <QMenu>
#include <QPainter>

namespace {

QLabel* NewValue(const QString& outlet)
{
    auto* const value = new QLabel;
    value->setObjectName(outlet);
    value->setTextFormat(Qt::PlainText);
    return value;
}

QStringList ScalesFor(const TGDB& db)
{
    return copyScaleMenu(TGUserDefaults::ScaleMenu(), db.DefaultUnits());
}

/// "1" = 4'" compares two lengths, but "1 = 50" is a ratio, which menus write as "1 : 50".
QString InMenusForm(QString scale)
{
    // A letter or a quotation mark counts as a unit, so "1 cm = 1 m" stays as it is.
    const bool hasUnits =
        std::ranges::any_of(scale, [](QChar c) { return c.isLetter() || QStringView(u"\"'″′").contains(c); });
    return hasUnits ? scale : scale.replace(u'=', u':');
}

/// The scale of the current layer, as written in the menu. If it is not in the menu, the text that the user
/// entered, if that still matches.
QString ScaleTitle(const TGDB& db)
{
    const double scale = db.EffectiveScaleForList(db.CurrentList());
    // FindScaleMenuWithScale gives a null string when no menu text has this scale.
    if (const QString listed = FindScaleMenuWithScale(ScalesFor(db), scale); !listed.isNull())
        return listed;
    // The stored text can be out of step with the number, for example when the current layer has
    // its own scale. It is then passed over, and the number is written as a ratio.
    return TextMeansScale(db.ScaleString(), scale) ? InMenusForm(db.ScaleString()) : ScaleAsRatio(scale);
}

bool HasObjectsAtItsOwnScale(TGDB& db)
{
    // Layers with a custom scale don't count, since a new default scale leaves them as they are.
    // Neither do empty layers, which have no lengths that could change.
    return std::ranges::any_of(*db.Layers(), [&db](const std::shared_ptr<TGLayer>& layer) {
        return !layer->HasCustomScale() && !EmptyLayerContents(&db, layer);
    });
}

/// Changes the scale that is shown: the drawing's or, if the current layer has one, its own.
void ChangeScale(TGDB& db, const QString& text)
{
    TGDrawingToolBase::cancelToolInSession();
    const double scale = scaleMenuStringToScale(text);
    if (const auto layer = db.CurrentLayer(); layer && layer->HasCustomScale()) {
        SetLayerScale(db, {layer}, scale, text);
    } else {
        // Must come before the new scale is set, because the condition compares it with the old
        // one. Choosing the present scale again calls for no remark.
        SayUntilNextPress(u"Objects keep their size on paper, so lengths have changed. Undo does not restore "
                          "the scale"_qs,
                          scale != db.DefaultDrawingScale() && HasObjectsAtItsOwnScale(db));
        // The number and its text are set together, so that ScaleTitle can show what was chosen as
        // long as the two match.
        db.SetDefaultDrawingScale(scale);
        db.SetScaleString(text);
    }
    FitNudge(db);
    db.InvalRuler();
}

} // namespace

WindowIndicators::WindowIndicators(TGPtr<TGDB> db)
    : Form(static_cast<QWidget&>(*this), u"TGDrawingWindowController"_qs, Own),
      mLocationIndicatorView(new PositionReadout(db)), mSnapIndicatorView(new TGSnapIndicatorView),
      mLayerNameField(NewValue(u"layerNameField"_qs)), mSelection(new QWidget),
      mSelectedCount(NewValue(u"selectedCount"_qs)),
      mScalePopup(
          NewBarPopup(u"scalePopup"_qs, u"1 1/2\" = 1'"_qs, [this](QMenu& menu) { menuNeedsUpdate(menu); }))
{
    setSizeGripEnabled(false);
    // Keeps everything in place, whatever the texts are.
    mLayerNameField->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    // The policy above disregards the length of the name, so this alone guarantees some width. The
    // stretch factor given below adds whatever space is left.
    mLayerNameField->setMinimumWidth(fontMetrics().horizontalAdvance(u"Layer 10"_qs));
    // Room for six digits and the spaces that DidRefresh puts around the number, so a growing
    // selection doesn't shift the scale.
    mSelectedCount->setFixedWidth(fontMetrics().horizontalAdvance(u" 000000 "_qs));
    Describe(*mScalePopup, WindowText("Scale"));

    auto* const content = new QWidget;
    QBoxLayout* const line = NewTightLayout(QBoxLayout::LeftToRight, content);
    line->addWidget(mLocationIndicatorView);
    line->addWidget(mSnapIndicatorView);
    const auto addLabelled = [&](QBoxLayout* place, const char* label, QWidget* value, int stretch = 0) {
        place->addSpacing(fontMetrics().height());
        place->addWidget(new QLabel(WindowText(label) + u' '));
        place->addWidget(value, stretch);
    };
    addLabelled(line, "Layer:", mLayerNameField, 1);
    // The label and the number share a widget of their own, so that makeRoomForScale can hide them
    // in one step.
    line->addWidget(mSelection);
    addLabelled(NewTightLayout(QBoxLayout::LeftToRight, mSelection), "Selected:", mSelectedCount);
    addLabelled(line, "Scale:", mScalePopup);
    addPermanentWidget(content, 1);
    // In a narrow window, the line is cut off.
    line->setSizeConstraint(QLayout::SetMinimumSize);
    // An explicit minimum overrides the one from the contents, which would otherwise keep the
    // window as wide as the line. It is 1 because Qt takes 0 as not set.
    setMinimumWidth(1);
    // Measured only now, when all items are in the line.
    setFixedHeight(sizeHint().height());

    FollowDrawing(u"TGDBSelectionInfoInvalidNotification"_qs);
    FollowDrawing(u"TGDBSelectionInfoChangedNotification"_qs);
    setDb(db);
}

void WindowIndicators::DidRefresh()
{
    const TGPtr<TGDB> drawing = db();
    if (!drawing)
        return;
    mLocationIndicatorView->validate();
    // Without a current layer, the previous name stays.
    if (const auto layer = drawing->CurrentLayer())
        mLayerNameField->setText(layer->Name());
    mSelectedCount->setText(u" %1 "_qs.arg(drawing->GetSelectionInfo()->Count()));
    mScalePopup->setText(ScaleTitle(*drawing));
    // A new scale text can be wider or narrower than the last one.
    makeRoomForScale();
}

void WindowIndicators::makeRoomForScale()
{
    const QWidget& line = *mSelection->parentWidget();
    const int room = width() - line.x();
    const int selection = mSelection->minimumSizeHint().width();
    // A layout leaves hidden widgets out of its minimum, so the selection's width is subtracted
    // only while it is shown. The result is thus the same in both states, and the decision can't
    // flip back and forth. With 400 for the others, 90 for the selection and 450 of room, 490 is
    // too wide, and the selection stays hidden on every later call.
    const int others = line.minimumSizeHint().width() - (mSelection->isHidden() ? 0 : selection);
    mSelection->setHidden(others + selection > room);
}

void WindowIndicators::resizeEvent(QResizeEvent* event)
{
    QStatusBar::resizeEvent(event);
    makeRoomForScale();
}

void WindowIndicators::menuNeedsUpdate(QMenu& scaleMenu)
{
    for (const QString& text : ScalesFor(*db())) {
        // The lambda copies the text, since the list is gone by the time the user chooses an item.
        QAction* const item =
            scaleMenu.addAction(text, this, [this, text] { Act([&] { ChangeScale(*db(), text); }); });
        // Compares values rather than texts, so two spellings of the current scale are both
        // checked.
        CheckMenuItem(*item, TextMeansScale(text, db()->EffectiveScale()));
    }
}

/// Omits the frames that some styles draw around each item.
void WindowIndicators::paintEvent(QPaintEvent*)
{
    // QStatusBar's own painting is skipped entirely, so a text passed to showMessage() would not
    // be drawn either.
    QPainter painter(this);
    DrawDividingLine(painter, *this, Qt::TopEdge);
}
