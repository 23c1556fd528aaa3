// The window with the settings of one drawing, and the commands that open it. Changes apply to the drawing at
// once, so there are no buttons to confirm or cancel.

#include "Tessagram/Application/Commands.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/Forms/ScrollingPage.h"
#include "Tessagramdb/Forms/WindowPlace.h"
#include "Tessagramdb/LocalizedText.h"

#include <QBoxLayout>
#include <QDialog>
#include <QDialogButtonBox>
#include <QTabWidget>

namespace {

using namespace TGAssignedUUID;

enum Tab { kSizeTab, kUnitsTab, kSnapTab, kDimensionsTab, kShowTab };
// The Tab values index this array, and the constructor adds the pages in its order, so both lists
// must stay in step: kSnapTab is 2, and kPanes[2] is drawingSetupSnapID.
constexpr QLatin1String kPanes[] = {drawingSetupSizeID, drawingSetupUnitsID, drawingSetupSnapID,
                                    drawingSetupDimensionsID, drawingSetupShowID};

class TGDrawingSetupWindow : public QDialog
{
public:
    TGDrawingSetupWindow(TGPtr<TGDB> db, Tab first)
    {
        setObjectName(u"TGDrawingSetupWindow"_qs);
        setWindowTitle(LocalizedText(u"Drawing Setup"_qs, objectName()));
        auto* const layout = new QVBoxLayout(this);
        // The window follows the size hint of its layout and can't be resized by hand. This is
        // what lets a change of tab alter its size.
        layout->setSizeConstraint(QLayout::SetFixedSize);

        mTabView->setObjectName(u"tabView"_qs);
        mTabView->setUsesScrollButtons(false);
        layout->addWidget(mTabView);
        for (const QLatin1String uuid : kPanes)
            addDrawingSetupTabViewItem(*FindInspectorKind(uuid), db);
        mTabView->setCurrentIndex(first);
        // Called directly because setCurrentIndex() emits nothing for a tab that is already
        // current, as tab 0 is after the pages are added.
        resizeWindowForTabViewItem(first);
        connect(mTabView, &QTabWidget::currentChanged, this,
                &TGDrawingSetupWindow::resizeWindowForTabViewItem);

        auto* const buttons = new QDialogButtonBox(QDialogButtonBox::Close);
        connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
        layout->addWidget(buttons);
    }
    // The tab widget is a child that ~QWidget() deletes, when mPages is already gone. A
    // currentChanged signal from then on must not reach resizeWindowForTabViewItem().
    ~TGDrawingSetupWindow() override { mTabView->disconnect(this); }

    // The Close button and Escape both get here through reject(). The edits end while the window
    // is still open.
    void done(int result) override
    {
        for (const ScrollingPage* const each : mPages)
            PaneOf(*each).EndEdits();
        QDialog::done(result);
    }

private:
    // The cast holds because addDrawingSetupTabViewItem() puts nothing but an InspectorPane into a
    // ScrollingPage.
    static InspectorPane& PaneOf(const ScrollingPage& page)
    {
        return static_cast<InspectorPane&>(*page.widget());
    }

    void addDrawingSetupTabViewItem(const InspectorKind& kind, TGPtr<TGDB> db)
    {
        // The tab widget shows and hides this outer widget itself. The ScrollingPage inside can
        // then be hidden separately, which leaves an empty page that takes up no room.
        auto* const page = new QWidget;
        auto* const layout = new QVBoxLayout(page);
        layout->setContentsMargins({});
        mPages.push_back(new ScrollingPage(static_cast<InspectorPane*>(kind.controllerWithDB(db).release())));
        layout->addWidget(mPages.back());
        mTabView->addTab(page, kind.name());
    }

    /// A tab widget takes the size of its largest page, so the content of all other pages is hidden.
    void resizeWindowForTabViewItem(int tab)
    {
        for (int each = 0; each < std::ssize(mPages); ++each) {
            PaneOf(*mPages[each]).EndEdits();
            mPages[each]->setVisible(each == tab);
        }
        // Tells the window's layout that the size hint has changed, so that it computes the fixed
        // size again.
        mTabView->updateGeometry();
    }

    QTabWidget* const mTabView = new QTabWidget;
    std::vector<ScrollingPage*> mPages;
};

// The tab is a template argument so that each instance is a plain function of the document, as the
// table below needs.
template <Tab first>
void drawingSetup(TGDrawingDocument& document)
{
    TGDrawingSetupWindow window(document.DB(), first);
    PlaceWindow(window, window.objectName());
    window.exec();
}

const Commands kCommands{
    {cmdDrawingSetup, drawingSetup<kSizeTab>},       {cmdDrawingSetupSize, drawingSetup<kSizeTab>},
    {cmdDrawingSetupUnits, drawingSetup<kUnitsTab>}, {cmdDrawingSetupSnap, drawingSetup<kSnapTab>},
    {cmdDrawingSetupShow, drawingSetup<kShowTab>},
};

} // namespace
