/*
 * Fills the menus for font family, face, size and line spacing, and asks for a custom font size.
 * The menus are built from the attributes that the text at hand has in common, which decide on the
 * check marks. Items go through AddItem(), whose action tests its pointer to the document before
 * using it. Favorite families are kept in the user defaults and come first in the family menus.
 * The size dialog and ParseFontSize() share one rule for valid sizes.
 */
#include "Tessagram/EditTextWindow/FontMenus.h"

#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Documents/TextCommands.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/LocalizedText.h"

#include <QFontDatabase>
#include <QLineEdit>
#include <QMenu>

#include <cmath>
#include <set>

using Platform::Font;

namespace {

constexpr double kUsualSizes[] = {6, 7, 8, 9, 10, 11, 12, 14, 18, 24, 36, 48, 72};
constexpr double kLineHeightMultiples[] = {0.8, 0.9, 1, 1.2, 1.5, 2};

using Action = std::function<void(TGDrawingDocument&)>;

TGMenuItem* AddItem(TGDrawingDocument& document, QMenu& menu, const QString& title, qint64 command,
                    const Action& action)
{
    // The pointer is tested when the item is chosen, because the document may be gone by then. The
    // cast is valid, since the pointer was made from a TGDrawingDocument.
    return AddMenuItem(menu, title, command, [self = TGPtr<TGDBDocument>(&document), action] {
        if (self)
            action(static_cast<TGDrawingDocument&>(*self));
    });
}

void AddCommand(TGDrawingDocument& document, QMenu& menu, const char* title, qint64 command)
{
    // The state is read once, while the menu is filled, so the menu must be filled again to show a
    // change.
    AddItem(document, menu, LocalizedText(QString::fromUtf8(title)), command,
            [command](TGDrawingDocument& each) { PerformCommand(command, &each); })
        ->setEnabled(StateOfCommand(command, &document).isEnabled);
}

/// Shows the item in its own font, unless it has no Latin letters and the name would be unreadable. With
/// hundreds of families, loading them all would take many seconds.
void ShowInFont(QAction* item, const QString& family, const QFont& font)
{
    // Being static, this is counted once while the program runs.
    static const bool hasTooMany = QFontDatabase::families().size() > 500;
    if (!hasTooMany && QFontDatabase::writingSystems(family).contains(QFontDatabase::Latin))
        item->setFont(font);
}

/// Doesn't read the faces of the family, which takes long.
void ShowInFont(QAction* item, const QString& family)
{
    QFont font(family);
    font.setPixelSize(int(Font::SystemSize));
    ShowInFont(item, family, font);
}

TGMenuItem* AddFont(TGDrawingDocument& document, QMenu& menu, const QString& title, const Font& font,
                    bool isOn)
{
    TGMenuItem* const item = AddItem(document, menu, title, cmdSetFont,
                                     [font](TGDrawingDocument& each) { setFontFamily(each, font); });
    item->SetDescriptor(font);
    CheckMenuItem(*item, isOn);
    return item;
}

void AddFamily(TGDrawingDocument& document, QMenu& menu, const QString& family,
               const std::optional<QString>& inUse)
{
    // Without a common family `inUse` is empty and equals no name, so no family is checked.
    ShowInFont(AddFont(document, menu, family, Font(family, 0), inUse == family), family);
}

// The user's favorite fonts, by family.

const QString kFavoritesKey = u"FontFavorites"_qs;

QStringList FavoriteFonts()
{
    return Platform::Defaults::Standard().Value(kFavoritesKey).toStringList();
}

void ToggleFavorite(const QString& family)
{
    QStringList favorites = FavoriteFonts();
    // If nothing was removed, the family was not a favorite and is added. With favorites A and B,
    // toggling A leaves B, and toggling it again gives A and B, sorted.
    if (favorites.removeAll(family) == 0)
        favorites << family;
    favorites.sort(Qt::CaseInsensitive);
    Platform::Defaults::Standard().Set(kFavoritesKey, favorites);
}

/// Adds the installed favorites before all other fonts.
void AddFavorites(TGDrawingDocument& document, QMenu& menu, const std::optional<QString>& inUse)
{
    for (const QString& family : FavoriteFonts()) {
        // Favorites that are not installed are left out of the menu but stay in the stored list.
        if (QFontDatabase::hasFamily(family))
            AddFamily(document, menu, family, inUse);
    }
    // The item needs one family to act on, so it is missing if the text mixes several.
    if (inUse && !inUse->isEmpty()) {
        TGMenuItem* const item = AddItem(document, menu, LocalizedText(u"Favorite Font"_qs), cmdSetFont,
                                         [family = *inUse](TGDrawingDocument&) { ToggleFavorite(family); });
        item->setToolTip(LocalizedText(u"Adds the current font to the top of this menu, or removes it"_qs));
        CheckMenuItem(*item, FavoriteFonts().contains(*inUse));
    }
    menu.addSeparator();
}

void AddFaces(TGDrawingDocument& document, QMenu& menu, const QString& family,
              const CommonTextAttributes& common)
{
    // A face is checked only if the family matches too, since names such as "Bold" occur in many
    // families.
    for (const Font& face : Font::Faces(family, Font::SystemSize)) {
        const QString name = face.FaceName();
        ShowInFont(
            AddFont(document, menu, name, face.WithSize(0), common.family == family && common.face == name),
            family, face.ToWidgetFont());
    }
}

/// The columns of a long menu may not fit on the screen.
void MakeScrollable(QMenu& menu)
{
    // Does nothing if a style sheet is already set, as when the same menu is filled again.
    if (menu.styleSheet().isEmpty())
        menu.setStyleSheet(u"QMenu { menu-scrollable: 1 }"_qs);
}

} // namespace

void populateFontMenu(TGDrawingDocument& document, QMenu& menu)
{
    const CommonTextAttributes common = extractCommonAttributes(document);
    MakeScrollable(menu);
    // Clearing a QMenu deletes its actions but not its submenus, which would pile up with each
    // opening.
    qDeleteAll(menu.findChildren<QMenu*>(Qt::FindDirectChildrenOnly)); // submenus from the last opening
    AddFavorites(document, menu, common.family);
    for (const QString& family : Font::Families()) {
        // A family with fewer than two styles has no choice to offer and becomes a plain item.
        if (QFontDatabase::styles(family).size() < 2) {
            AddFamily(document, menu, family, common.family);
            continue;
        }
        // Qt takes a single & as the mark of a shortcut letter, so "A&B" must be written "A&&B".
        QMenu* const faces = menu.addMenu(QString(family).replace(u'&', u"&&"_qs));
        // The faces are read when the submenu first opens, since reading them for all families
        // takes long. The test for an empty menu keeps them from being added again. The submenu is
        // also the context of the connection, which ends when it is deleted.
        QObject::connect(faces, &QMenu::aboutToShow, faces, [=, self = TGPtr<TGDBDocument>(&document)] {
            if (self && faces->isEmpty())
                AddFaces(static_cast<TGDrawingDocument&>(*self), *faces, family, common);
        });
        ShowInFont(faces->menuAction(), family);
        CheckMenuItem(*faces->menuAction(), common.family == family);
    }
}

void FillFamilyMenu(TGDrawingDocument& document, QMenu& menu)
{
    const std::optional<QString> inUse = extractCommonAttributes(document).family;
    MakeScrollable(menu);
    AddFavorites(document, menu, inUse);
    for (const QString& family : Font::Families())
        AddFamily(document, menu, family, inUse);
}

void FillFaceMenu(TGDrawingDocument& document, QMenu& menu)
{
    // Without a common family nothing is added.
    if (const CommonTextAttributes common = extractCommonAttributes(document); common.family)
        AddFaces(document, menu, *common.family, common);
}

void FillSizeMenu(TGDrawingDocument& document, QMenu& menu)
{
    const std::optional<double> inUse = extractCommonAttributes(document).size;
    const auto add = [&](double size) {
        CheckMenuItem(*AddItem(document, menu, QString::number(size), cmdSetFontSize,
                               [size](TGDrawingDocument& each) { setFontSize(each, size); }),
                      size == inUse);
    };
    // The set sorts the sizes and drops duplicates: a size of 13 in use appears between 12 and 14,
    // while 12 is still listed once.
    std::set<double> sizes(std::begin(kUsualSizes), std::end(kUsualSizes));
    if (inUse)
        sizes.insert(*inUse);
    // A name that is not a number converts to 0 and is skipped.
    for (const TGKeyCommandRef& key : gTGkeyCmmds) // a keyboard shortcut only works with its menu item
        if (key->MenuCommand() == cmdSetFontSize && key->Name().toDouble() > 0)
            sizes.insert(key->Name().toDouble());
    std::ranges::for_each(sizes, add);
    menu.addSeparator();
    AddCommand(document, menu, "Bigger", cmdSetFontSizeBigger);
    AddCommand(document, menu, "Smaller", cmdSetFontSizeSmaller);
    AddCommand(document, menu, "Other…", cmdSetCustomFontSize);
}

void FillSpacingMenu(TGDrawingDocument& document, QMenu& menu)
{
    const std::optional<double> inUse = extractCommonAttributes(document).lineHeightMultiple;
    for (const double multiple : kLineHeightMultiples) {
        TGMenuItem* const item =
            AddItem(document, menu, QString::number(multiple, 'f', 1), cmdTextLineHeightMultiple,
                    [multiple](TGDrawingDocument& each) { setLineHeightMultiple(each, multiple); });
        // A multiple in use that is not in the list, such as 1.3, leaves all items unchecked.
        CheckMenuItem(*item, multiple == inUse);
        item->setEnabled(HasTextAtHand(document));
    }
    menu.addSeparator();
    AddCommand(document, menu, "Wider", cmdTextLeadingIncrease);
    AddCommand(document, menu, "Narrower", cmdTextLeadingDecrease);
}

// Asking for a size

std::optional<double> ParseFontSize(const QString& text, const QLocale& locale)
{
    const double size = locale.toDouble(text.trimmed()); // 0 if it is not a number
    // The test for finite values is needed because the conversion also accepts words for infinity
    // and "not a number".
    return std::isfinite(size) && size > 0 ? std::optional(size) : std::nullopt;
}

namespace {

class FontSizeDialog : public BMDialogBase
{
public:
    explicit FontSizeDialog(double proposal) : BMDialogBase(u"MainMenu"_qs, u"Font Size"_qs)
    {
        constexpr double kMillionths = 1e6;
        // With separators rejected, "1,234" is invalid where the comma groups thousands, instead
        // of being read as 1234.
        mLocale.setNumberOptions(QLocale::OmitGroupSeparator | QLocale::RejectGroupSeparator);
        // Rounds to six decimals, so that a calculated size of 12.00000004 is shown as 12. The
        // shortest form adds no trailing zeros.
        mTyped = mLocale.toString(std::round(proposal * kMillionths) / kMillionths, 'f',
                                  QLocale::FloatingPointShortest);
        // The function reads mAdvice each time, so Refresh() can show the error message in its
        // place.
        label("informativeText", [this] { return Text(mAdvice); });
        mField = static_cast<QLineEdit*>(text("sizeField", mTyped).Control());
        mField->setAccessibleName(windowTitle());
    }

    std::optional<double> size() const { return ParseFontSize(mTyped, mLocale); }

private:
    void showEvent(QShowEvent* event) override
    {
        BMDialogBase::showEvent(event);
        // Queued, so that the selection is made after the show event has been handled.
        QMetaObject::invokeMethod(mField, &QLineEdit::selectAll, Qt::QueuedConnection);
    }

    bool ValidateValues() override
    {
        // An invalid entry keeps the dialog open and is selected, so that typing replaces it.
        if (size())
            return true;
        mAdvice = u"Enter a valid number greater than zero."_qs;
        Refresh();
        mField->selectAll();
        return false;
    }

    QLocale mLocale;
    QString mTyped;
    QString mAdvice = u"Enter a positive font size in points."_qs;
    QLineEdit* mField = nullptr;
};

} // namespace

std::optional<double> RequestFontSize(double proposal)
{
    constexpr double kUsualSize = 12;
    // A proposal of zero, below zero or not finite is replaced by 12.
    FontSizeDialog dialog(std::isfinite(proposal) && proposal > 0 ? proposal : kUsualSize);
    // Canceling gives no value. After acceptance there is one, since ValidateValues() requires it.
    return dialog.runModal() == BMDialogBase::kAccepted ? dialog.size() : std::nullopt;
}
