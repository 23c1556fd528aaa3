/*
 * Loads a Markdown guide into a text browser, lists its headings beside it and searches it.
 * ShowGuide() fills mHeadings and mPlaces together, so a row of the list is also the index of that
 * heading's position in the text. Choosing a heading and finding a word both end in ShowAtTop(),
 * which scrolls a paragraph to the top of the view. Pictures are measured and painted by a handler
 * of their own, which the layout of the document calls.
 */
#include "Kitextras/Views.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/Forms/SharedFormWindow.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QAbstractTextDocumentLayout>
#include <QCoreApplication>
#include <QFile>
#include <QHBoxLayout>
#include <QLineEdit>
#include <QListWidget>
#include <QScreen>
#include <QScrollBar>
#include <QShortcut>
#include <QTextBlock>
#include <QTextBrowser>
#include <QTextObjectInterface>
#include <QTextTable>

namespace {

/// Shows the pictures of the guide, which have two pixels per unit, no wider than the text.
class GuidePictures : public QObject, public QTextObjectInterface
{
    Q_OBJECT
    Q_INTERFACES(QTextObjectInterface)

public:
    using QObject::QObject;

    // A picture of 1600 by 800 pixels measures 800 by 400 units. If the text is 632 wide with
    // margins of 16, 600 remain, and the picture shrinks to 600 by 300. Smaller pictures are not
    // enlarged.
    QSizeF intrinsicSize(QTextDocument* guide, int, const QTextFormat& format) override
    {
        const QSizeF size = QSizeF(PictureOf(*guide, format).size()) / 2;
        const double widest = guide->textWidth() - 2 * guide->documentMargin();
        return size.width() > widest ? size * (widest / size.width()) : size;
    }

    void drawObject(QPainter* painter, const QRectF& rect, QTextDocument* guide, int,
                    const QTextFormat& format) override
    {
        // SmoothPixmapTransform would leave out thin lines if the picture becomes much smaller.
        const QRect place = rect.toRect();
        // Scaled to the pixels of the device, not to units: on a screen with ratio 2, a place of
        // 300 by 150 gets 600 by 300 pixels and stays sharp. The proportions may be ignored
        // because intrinsicSize() has kept them.
        painter->drawPixmap(place, PictureOf(*guide, format)
                                       .scaled(place.size() * painter->device()->devicePixelRatioF(),
                                               Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    }

private:
    static QPixmap PictureOf(const QTextDocument& guide, const QTextFormat& format)
    {
        return guide.resource(QTextDocument::ImageResource, format.toImageFormat().name()).value<QPixmap>();
    }
};

/// Shows the guide, docs/drawing.md, and its headings. Leaves half of the screen to the drawing.
class HelpWindow : public SharedFormWindow
{
public:
    HelpWindow() : SharedFormWindow(u"TGHelpWindow"_qs, u"Tessagram Help"_qs, Own)
    {
        mFind->setPlaceholderText(Text(u"Find"_qs));
        mFind->setAccessibleName(Text(u"Find"_qs));
        mFind->setClearButtonEnabled(true);
        mHeadings->setAccessibleName(Text(u"Headings"_qs));
        mGuide->setAccessibleName(Text(u"Guide"_qs));
        mGuide->setFrameShape(QFrame::NoFrame);
        mGuide->document()->setDocumentMargin(fontMetrics().height());
        mGuide->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        // Must come before the window gets its size, since resizeEvent() relies on the list width
        // set here, and before the list's signals are connected, so that filling it scrolls
        // nothing.
        ShowGuide();

        auto* const rows = new QVBoxLayout(this);
        auto* const columns = new QHBoxLayout;
        rows->addWidget(mFind);
        rows->addLayout(columns, 1);
        columns->addWidget(mHeadings);
        columns->addWidget(mGuide, 1);
        const QSize size(fontMetrics().averageCharWidth() * 135, fontMetrics().height() * 40);
        const QSize screenSize = screen()->availableSize();
        resize(size.boundedTo({screenSize.width() / 2, screenSize.height() * 3 / 4}));

        connect(mHeadings, &QListWidget::currentRowChanged, this, &HelpWindow::JumpTo);
        // The same heading can be clicked again after scrolling.
        connect(mHeadings, &QListWidget::itemClicked, this, [this] { JumpTo(mHeadings->currentRow()); });
        // Each change of the text searches from the start again, so a word being typed stays at
        // its first match instead of moving on with every letter. Return leaves the cursor in
        // place and so goes to the next match.
        connect(mFind, &QLineEdit::textEdited, this, [this] {
            mGuide->moveCursor(QTextCursor::Start);
            FindNext();
        });
        connect(mFind, &QLineEdit::returnPressed, this, &HelpWindow::FindNext);
        connect(new QShortcut(QKeySequence::Find, this), &QShortcut::activated, mFind, [this] {
            mFind->setFocus();
            mFind->selectAll();
        });
    }

    /// Ctrl+F searches the guide instead of zooming the drawing.
    bool keepsKeys() const override { return true; }

protected:
    /// The first time, the window opens in the lower right corner of the screen, so that the Tool Settings
    /// stay visible, then where it was left.
    void showEvent(QShowEvent* event) override
    {
        // Spontaneous events come from the window system, for example when a minimized window
        // returns, and must not move the window. A null rectangle means that no place has been
        // saved yet.
        if (!event->spontaneous() && TGUserDefaults::GetWindowRect(objectName()).Null()) {
            QRect place = geometry();
            place.moveBottomRight(screen()->availableGeometry().bottomRight());
            setGeometry(place);
        }
        SharedFormWindow::showEvent(event);
    }

    void resizeEvent(QResizeEvent* event) override
    {
        constexpr int kFewestLetters = 80; // in a line of the guide
        // Uses the maximum width because a hidden list has no current width to rely on. With
        // letters 7 pixels wide and a list of 200, the window must be wider than 760 to show it.
        // If the guide is missing, the maximum is still Qt's huge default, so the empty list stays
        // hidden.
        mHeadings->setVisible(width() - mHeadings->maximumWidth() >
                              kFewestLetters * fontMetrics().averageCharWidth());
        SharedFormWindow::resizeEvent(event);
    }

private:
    void ShowGuide()
    {
        const QString folder = QCoreApplication::applicationDirPath() + u"/../docs"_qs;
        QFile file(folder + u"/drawing.md"_qs);
        if (!file.open(QIODevice::ReadOnly))
            return mGuide->setPlainText(Text(u"The guide is missing: %1"_qs).arg(file.fileName()));
        // Lets the relative names of pictures in the guide be found in its folder. This and the
        // handler are set before the text, so that its first layout already has the right picture
        // sizes.
        mGuide->setSearchPaths({folder});
        mGuide->document()->documentLayout()->registerHandler(QTextFormat::ImageObject,
                                                              new GuidePictures(mGuide));
        mGuide->setMarkdown(QString::fromUtf8(file.readAll()));
        for (QTextBlock block = mGuide->document()->begin(); block.isValid(); block = block.next()) {
            // Ordinary paragraphs have level 0. For a heading, the row and its position must be
            // added together, or JumpTo() would go to the wrong one.
            if (block.blockFormat().headingLevel() == 0)
                continue;
            mHeadings->addItem(block.text());
            mPlaces.push_back(block.position());
        }
        // Changes only formats, not characters, so the positions just collected remain valid.
        SpaceTables();
        mHeadings->setFixedWidth(mHeadings->sizeHintForColumn(0) + fontMetrics().height() * 2);
    }

    void SpaceTables()
    {
        // Visits the tables directly in the text, not those nested in other frames. The format is
        // a copy and has to be set again to take effect.
        for (QTextFrame* const frame : mGuide->document()->rootFrame()->childFrames()) {
            if (auto* const table = qobject_cast<QTextTable*>(frame)) {
                QTextTableFormat format = table->format();
                format.setBorderCollapse(true);
                format.setCellPadding(fontMetrics().height() / 4.0);
                table->setFormat(format);
            }
        }
    }

    // The row must exist in mPlaces; there is no check for -1.
    void JumpTo(int heading) { ShowAtTop(mGuide->document()->findBlock(mPlaces[heading])); }

    void ShowAtTop(const QTextBlock& block)
    {
        // The layout measures from the top of the document in the units of the scroll bar, so no
        // conversion is needed. The scroll bar limits the value, so a heading near the end may
        // stay below the top.
        const QRectF place = mGuide->document()->documentLayout()->blockBoundingRect(block);
        mGuide->verticalScrollBar()->setValue(int(place.top()));
    }

    /// Continues at the top after the last match. Shows the match with its paragraph and what follows.
    void FindNext()
    {
        // A failed search leaves the cursor where it was, hence the second try from the start. If
        // that fails too, the cursor stays at the start and the guide scrolls to its top.
        if (!mGuide->find(mFind->text())) {
            mGuide->moveCursor(QTextCursor::Start);
            mGuide->find(mFind->text());
        }
        ShowAtTop(mGuide->textCursor().block());
        // Has to follow ShowAtTop(): in a paragraph taller than the view, the match could still be
        // below the edge.
        mGuide->ensureCursorVisible();
    }

    QLineEdit* mFind = new QLineEdit;
    QListWidget* mHeadings = new QListWidget;
    QTextBrowser* mGuide = new QTextBrowser;
    std::vector<int> mPlaces; // positions of the headings in the text
};

const Commands
    kCommands(Commands::KeepingTheEntry,
              {{cmdTessagramHelp, [] { SharedFormWindow::sharedDialog<HelpWindow>().showWindow(); }}});

} // namespace

#include "HelpWindow.moc"
