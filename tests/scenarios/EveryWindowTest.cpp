// Opens whatever the menus lead to, in light, in dark and in a large font, and looks for text that is cut
// off. With TESSAGRAM_WINDOW_PICTURES=FOLDER a picture of each window is left there.

#include "Kitextras/Views.h"
#include "MenuWalk.h"
#include "Scenario.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/DB/TGSheet.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <QAccessible>
#include <QCheckBox>
#include <QDialog>
#include <QDir>
#include <QFileDialog>
#include <QFontDialog>
#include <QLabel>
#include <QMenuBar>
#include <QPushButton>
#include <QRadioButton>
#include <QTabWidget>
#include <QTimer>

#include <map>

namespace {

constexpr QSize kSmallScreen(1366, 768);

QPalette DarkPalette()
{
    QPalette palette(QColor(60, 60, 60), QColor(48, 48, 48));
    palette.setColor(QPalette::Base, QColor(30, 30, 30));
    palette.setColor(QPalette::AlternateBase, QColor(40, 40, 40));
    palette.setColor(QPalette::PlaceholderText, Qt::gray);
    for (const QPalette::ColorRole role : {QPalette::Text, QPalette::WindowText, QPalette::ButtonText})
        palette.setColor(QPalette::Disabled, role, Qt::gray);
    return palette;
}

QFont LargeFont()
{
    QFont font = QApplication::font();
    font.setPointSize(14);
    return font;
}

/// Empty unless the widget is too small for it.
QString CutText(const QWidget& widget)
{
    const bool hasText = qobject_cast<const QLabel*>(&widget) || qobject_cast<const QPushButton*>(&widget) ||
                         qobject_cast<const QCheckBox*>(&widget) ||
                         qobject_cast<const QRadioButton*>(&widget);
    if (!hasText || !widget.isVisible())
        return {};
    const bool fits = widget.property("wordWrap").toBool()
                          ? widget.heightForWidth(widget.width()) <= widget.height()
                          : widget.minimumSizeHint().width() <= widget.width();
    return fits ? QString() : widget.property("text").toString();
}

bool IsControl(const QObject& object)
{
    constexpr const char* kKinds[] = {"QAbstractButton", "QAbstractItemView", "QAbstractSpinBox",
                                      "QComboBox",       "QLineEdit",         "QSlider",
                                      "QTabBar",         "TGDrawingCanvas"};
    return std::ranges::any_of(kKinds, [&](const char* kind) { return object.inherits(kind); });
}

/// Whether a screen reader would find a control without a name. Parts of a control leave speaking to it.
bool IsNameless(QWidget& widget)
{
    if (!widget.isVisible() || !IsControl(widget))
        return false;
    for (const QWidget* outer = widget.parentWidget(); outer; outer = outer->parentWidget()) {
        if (IsControl(*outer))
            return false;
    }
    const bool isTabBar = widget.inherits("QTabBar"); // its tabs have names
    return !isTabBar && QAccessible::queryAccessibleInterface(&widget)->text(QAccessible::Name).isEmpty();
}

/// A new size travels one level of widgets in each round of events.
void LetLayoutsSettle()
{
    constexpr int kDeepest = 12;
    for (int level = 0; level < kDeepest; ++level)
        QCoreApplication::processEvents();
}

/// Looks at every window that appears and at those that its buttons lead to, and closes it.
class Onlooker : public QObject
{
public:
    explicit Onlooker(const QString& theme) : mTheme(theme) { qApp->installEventFilter(this); }

    int Windows() const { return mWindows; }

    void LookAt(QWidget& window)
    {
        ++mWindows;
        auto* const tabs = window.findChild<QTabWidget*>();
        for (int tab = 0; tab < (tabs ? tabs->count() : 1); ++tab) {
            if (tabs)
                tabs->setCurrentIndex(tab);
            LetLayoutsSettle();
            LookAtPage(window, window.windowTitle() + (tabs ? u' ' + tabs->tabText(tab) : QString()));
        }
    }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        auto* const window = qobject_cast<QDialog*>(watched);
        if (window && event->type() == QEvent::Show) {
            QTimer::singleShot(0, window, [this, window] {
                LookAt(*window);
                FollowButtons(*window);
                window->close();
            });
        }
        return false;
    }

private:
    static void FollowButtons(QDialog& window)
    {
        for (QPushButton* const button : window.findChildren<QPushButton*>()) {
            if (button->isVisible() && button->text().endsWith(u'…'))
                button->click();
        }
    }

    void LookAtPage(QWidget& window, const QString& name)
    {
        if (qobject_cast<QFileDialog*>(&window) || qobject_cast<QFontDialog*>(&window)) // the desktop's
            return;
        EXPECT_EQ(window.size().boundedTo(kSmallScreen), window.size()) << qPrintable(name);
        for (QWidget* const widget : window.findChildren<QWidget*>()) {
            EXPECT_EQ(CutText(*widget).toStdString(), "") << qPrintable(name);
            EXPECT_FALSE(IsNameless(*widget))
                << widget->metaObject()->className() << ' ' << qPrintable(widget->objectName()) << " in "
                << qPrintable(name);
        }
        if (const QString folder = qEnvironmentVariable("TESSAGRAM_WINDOW_PICTURES"); !folder.isEmpty())
            window.grab().save(
                QDir(folder).filePath(u"%1 %2 %3.png"_qs.arg(mTheme).arg(100 + mWindows).arg(name)));
    }

    QString mTheme;
    int mWindows = 0;
};

TGObject HatchedRoom()
{
    return HatchedShape(PolyShape({{100, 100}, {300, 100}, {300, 300}, {100, 100}}), TGHatchType::vector);
}

TGObject Caption(const QString& words)
{
    TGObject object;
    CreateTextObject(words, 12, false, false, 0, {100, 100}, object);
    return object;
}

struct EveryWindow : Scenario, testing::WithParamInterface<const char*>
{
    EveryWindow()
    {
        if (theme == u"dark")
            QApplication::setPalette(DarkPalette());
        if (theme == u"large") {
            QApplication::setFont(LargeFont());
            Show(NewDocument()); // the window of before has the sizes of before
        }
    }
    ~EveryWindow() override
    {
        QApplication::setPalette(before);
        QApplication::setFont(fontBefore);
    }

    void SelectOnly(const std::vector<TGObject>& objects)
    {
        db->SelectAll();
        PerformCommand(cmdClear, document);
        Given(objects);
        db->SelectAll();
    }

    /// Those that promise a window and have not shown it yet.
    void OpenEnabledItems(Onlooker& onlooker)
    {
        std::vector<qint64> commands;
        for (const TGMenuItem* const item : ItemsOf(*window->menuBar()))
            commands.push_back(item->Command());
        for (const qint64 command : commands) {
            const int seen = onlooker.Windows();
            if (waiting.contains(command))
                PerformCommand(command, document);
            player->Run();
            if (onlooker.Windows() > seen)
                waiting.erase(command);
        }
    }

    const QString theme = QString::fromLatin1(GetParam());
    const QPalette before = QApplication::palette();
    const QFont fontBefore = QApplication::font();
    std::map<qint64, QString> waiting;
};

} // namespace

TEST_P(EveryWindow, ThatAnItemPromisesOpensAndShowsAllItsText)
{
    waiting = {{cmdAboutTessagram, u"About"_qs}, {cmdLoader, u"Plug-ins"_qs}};
    for (const MenuItem& row : MenuItems()) {
        if (const QString title = QString::fromUtf8(row.title);
            title.endsWith(u'…') && FindMenuItemMatchingCommand(AllMenuItems(window->menuBar()), row.command))
            waiting[row.command] = title;
    }
    waiting.erase(cmdEdit);               // types on the canvas
    waiting.erase(cmdFind);               // waits for that
    waiting.erase(cmdFontShowTablePanel); // so does this
    waiting.erase(cmdModalMove);          // shows its pane
    TGSymbolDataRef symbol;
    symbol.List().Append(db, HatchedRoom());
    db->AddSymbol(symbol);
    db->Sheets().push_back(CreateSheet(db, u"Plan"_qs));

    Onlooker onlooker(theme);
    for (const std::vector<TGObject>& objects :
         std::vector<std::vector<TGObject>>{{HatchedRoom(), Caption(u"Kitchn"_qs)},
                                            {HatchedRoom()},
                                            {LineShape({400, 100}, {500, 200})},
                                            {Caption(u"Hall"_qs)},
                                            {db->SymbolList()[0].Copy()}}) {
        SelectOnly(objects);
        OpenEnabledItems(onlooker);
    }
    for (const auto& [command, title] : waiting)
        ADD_FAILURE() << qPrintable(title) << " opened nothing";
}

TEST_P(EveryWindow, PanesShowAllTheirText)
{
    SelectOnly({HatchedRoom()});
    Onlooker onlooker(theme);
    for (const InspectorKind* const kind : InspectorCatalogue()) {
        const auto pane = kind->controllerWithDB(db);
        pane->view()->setWindowTitle(u"Pane "_qs + kind->name());
        pane->view()->show();
        player->Run();
        onlooker.LookAt(*pane->view());
    }
    onlooker.LookAt(*window);
}

// The large font comes first: shared windows are made once.
INSTANTIATE_TEST_SUITE_P(, EveryWindow, testing::Values("large", "light", "dark"));
