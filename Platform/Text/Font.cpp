#include "Platform/Text/Font.h"

#include <QFontDatabase>
#include <QFontMetricsF>
#include <QGuiApplication>
#include <QHash>
#include <QPainterPath>
#include <QRawFont>
#include <QRegularExpression>
#include <QtEndian>

#include <algorithm>
#include <cmath>
#include <memory>
#include <optional>

namespace Platform {

namespace {

/// For these families, the system chooses the faces.
const QStringList kSubstitutes = {u"Sans Serif"_qs, u"Serif"_qs, u"Monospace"_qs};

struct Face
{
    QString family; ///< The name in the font database, possibly with its foundry: "Nimbus Sans [URW ]".
    QString style;
    QString postScriptName; ///< As in the font file.
    int weight = QFont::Normal;
    quint32 traits = 0;
    QString name; ///< For Font::Name. Leads back to this face.
};

/// Removes spaces and case to compare names: "LiberationSans" is the family "Liberation Sans".
QString Squeezed(const QString& name)
{
    return QString(name).remove(u' ').toLower();
}

QString WithoutFoundry(const QString& family)
{
    const qsizetype bracket = family.indexOf(u" [");
    return bracket < 0 ? family : family.first(bracket);
}

quint32 TraitsOfStyle(const QString& style)
{
    static constexpr struct
    {
        QLatin1String word;
        quint32 trait;
    } table[] = {
        {QLatin1String("bold"), Font::Bold},        {QLatin1String("black"), Font::Bold},
        {QLatin1String("heavy"), Font::Bold},       {QLatin1String("demi"), Font::Bold},
        {QLatin1String("ital"), Font::Italic},      {QLatin1String("obliq"), Font::Italic},
        {QLatin1String("slant"), Font::Italic},     {QLatin1String("cond"), Font::Condensed},
        {QLatin1String("narrow"), Font::Condensed}, {QLatin1String("expand"), Font::Expanded},
        {QLatin1String("extend"), Font::Expanded},  {QLatin1String("wide"), Font::Expanded},
    };
    quint32 traits = 0;
    for (const auto& [word, trait] : table)
        if (style.contains(word, Qt::CaseInsensitive))
            traits |= trait;
    return traits;
}

/// Splits a name. "DejaVuSansCondensed-BoldOblique" has the family "DejaVuSans" and the style "Condensed
/// BoldOblique".
struct NameParts
{
    QString family;
    QString style;

    explicit NameParts(const QString& name)
    {
        const qsizetype dash = name.lastIndexOf(u'-');
        family = dash > 0 ? name.first(dash) : name;
        style = dash > 0 ? name.sliced(dash + 1) : QString();
        for (const char16_t* word : {u"Condensed", u"Narrow", u"Expanded", u"Extended"}) {
            const QStringView width(word);
            if (family.size() > width.size() && family.endsWith(width)) {
                style.prepend(width.toString());
                family = family.chopped(width.size()).trimmed();
            }
        }
    }
};

/// "TimesNewRomanPSMT" → "Times New Roman", as families are called in the system's table of substitutes.
QString SpacedFamily(QString family)
{
    static const QRegularExpression maker(u"(PSMT|PS|MT)$"_qs);
    static const QRegularExpression border(u"(?<=[a-z])(?=[A-Z])"_qs);
    return family.remove(maker).replace(border, u" "_qs);
}

/// The families that a name can begin with.
QStringList FamiliesIn(const QString& name)
{
    const NameParts parts(name);
    const QString family = name.section(u'-', 0, -2);
    // A condensed face can belong both to its wide family and to one of its own. The wide family comes first,
    // so that the face can be changed to normal width.
    return {parts.family, SpacedFamily(parts.family), family.isEmpty() ? name : family, name};
}

/// Whether all faces of a family also belong to one with a shorter name: "Lato Black" is "Lato" with the face
/// "Black".
bool IsFaceOfAnother(const QString& family)
{
    using Fonts = QFontDatabase;
    for (qsizetype end = family.indexOf(u' '); end > 0; end = family.indexOf(u' ', end + 1)) {
        const QString other = family.first(end);
        const QString face = Squeezed(family.sliced(end));
        const auto isInOther = [&](const QString& style) {
            return std::ranges::any_of(Fonts::styles(other), [&](const QString& same) {
                return Squeezed(same).startsWith(face) &&
                       Fonts::weight(other, same) == Fonts::weight(family, style) &&
                       Fonts::italic(other, same) == Fonts::italic(family, style);
            });
        };
        if (std::ranges::all_of(Fonts::styles(family), isInOther))
            return true;
    }
    return false;
}

/// The PostScript name in the name table of a font file. Empty if there is none, as in Type 1 fonts.
QString PostScriptNameIn(const QByteArray& table)
{
    constexpr int kHeader = 6, kRecord = 12, kPostScriptName = 6, kMacintosh = 1;
    const auto number = [&](qsizetype at) {
        return at + 2 <= table.size() ? int(qFromBigEndian<quint16>(table.constData() + at)) : 0;
    };
    const int count = number(2), texts = number(4);
    for (int i = 0; i < count; ++i) {
        const int record = kHeader + i * kRecord;
        if (number(record + 6) != kPostScriptName)
            continue;
        const QByteArray text = table.mid(texts + number(record + 10), number(record + 8));
        if (number(record) == kMacintosh)
            return QString::fromLatin1(text);
        return QString::fromLatin1(QByteArray(text).replace('\0', "")); // ASCII characters in UTF-16
    }
    return {};
}

/// Whether the letters are slanted by design. A vertical bar fills the corners of its bounds.
bool IsSlanted(QFont font)
{
    font.setStyle(QFont::StyleNormal);
    QPainterPath bar;
    bar.addText({}, font, u"|"_qs);
    return !bar.contains(bar.boundingRect().topLeft() + QPointF(0.1, 0.1));
}

/// Bold and Italic if the letters have them by design, but the font file isn't marked so. Qt would add them
/// again: it slants the letters, and prints them twice, side by side.
quint32 UnmarkedTraits(const QFont& font)
{
    constexpr int kSelection = 62, kItalic = 0x1, kBold = 0x20, kOblique = 0x200;
    const QByteArray table = QRawFont::fromFont(font).fontTable("OS/2");
    if (table.size() < kSelection + 2)
        return 0;
    const int marks = qFromBigEndian<quint16>(table.constData() + kSelection);
    const bool isItalic = font.italic() && !(marks & (kItalic | kOblique)) && IsSlanted(font);
    return (marks & kBold ? 0u : Font::Bold) | (isItalic ? Font::Italic : 0u);
}

quint32 Combined(quint32 traits, quint32 added)
{
    if (added & Font::Condensed)
        traits &= ~Font::Expanded;
    if (added & Font::Expanded)
        traits &= ~Font::Condensed;
    return traits | added;
}

/// Returns the leading of a face at Font::PixelSize if Qt misses it: it reports none, although its ascent is
/// that of the table "hhea", which also contains a leading. Otherwise returns 0.
double MissingLeadingOf(const QFont& font, const QFontMetricsF& metrics)
{
    constexpr int kAscent = 4, kLeading = 8;
    constexpr double kRounding = 1;
    const QRawFont face = metrics.leading() == 0 ? QRawFont::fromFont(font) : QRawFont();
    const QByteArray table = face.isValid() ? face.fontTable("hhea") : QByteArray();
    const auto length = [&](qsizetype at) {
        const int units = at + 2 <= table.size() ? qFromBigEndian<qint16>(table.constData() + at) : 0;
        return units * double(Font::PixelSize) / face.unitsPerEm();
    };
    const bool isFromThere = !table.isEmpty() && std::abs(length(kAscent) - metrics.ascent()) < kRounding;
    return isFromThere ? std::max(length(kLeading), 0.0) : 0;
}

/// A face at Font::PixelSize. Measuring text takes as long as drawing it, and a dimension measures its text
/// several times at each repaint, so the sizes of short texts are cached.
class MeasuredFace
{
public:
    explicit MeasuredFace(const QFont& face)
        : font(face), metrics(face), missingLeading(MissingLeadingOf(font, metrics))
    {
    }

    double Width(const QString& text) const
    {
        return Remembered(mWidths, text, [&] { return metrics.horizontalAdvance(text); });
    }
    QRectF Ink(const QString& text) const
    {
        return Remembered(mInk, text, [&] { return metrics.tightBoundingRect(text); });
    }

    QFont font;
    QFontMetricsF metrics;
    double missingLeading;

private:
    template <typename Size, typename Measure>
    static Size Remembered(QHash<QString, Size>& sizes, const QString& text, const Measure& measure)
    {
        constexpr qsizetype kLongest = 40, kMost = 30'000; // a few megabytes
        if (text.size() > kLongest)
            return measure();
        const auto known = sizes.constFind(text);
        if (known != sizes.constEnd())
            return *known;
        if (sizes.size() >= kMost)
            sizes.clear();
        return *sizes.insert(text, measure());
    }

    mutable QHash<QString, double> mWidths;
    mutable QHash<QString, QRectF> mInk;
};

/// The installed fonts. Families are read from the font database when they are first needed.
class InstalledFonts
{
public:
    /// Null while there is no QGuiApplication, since fonts need one.
    static InstalledFonts* Get()
    {
        static std::unique_ptr<InstalledFonts> fonts;
        if (!fonts && qobject_cast<QGuiApplication*>(QCoreApplication::instance())) {
            fonts = std::make_unique<InstalledFonts>();
            qAddPostRoutine([] { fonts.reset(); }); // fonts must not outlive the application
            QObject::connect(qApp, &QGuiApplication::fontDatabaseChanged, qApp,
                             [] { *fonts = InstalledFonts(); });
        }
        return fonts.get();
    }

    InstalledFonts()
    {
        for (const QString& family : QFontDatabase::families())
            mFamilies[Squeezed(WithoutFoundry(family))].append(family);
    }

    const QList<Face>& FacesOf(const QString& family)
    {
        const QString key = Squeezed(family);
        const auto known = mFaces.constFind(key);
        return known != mFaces.constEnd() ? *known : *mFaces.insert(key, ReadFaces(mFamilies.value(key)));
    }

    const Face* Find(const QString& name)
    {
        auto found = mFound.constFind(name);
        if (found == mFound.constEnd())
            found = mFound.insert(name, Search(name));
        return *found ? &**found : nullptr;
    }

    /// The face that is drawn if these traits are added: that with most of them. A family without bold
    /// letters can still have its own italic.
    const Face* WithAdded(const Face& face, quint32 traits)
    {
        const quint32 all = Combined(face.traits, traits);
        for (const quint32 some :
             {all, all & (Font::Bold | Font::Italic), all & Font::Italic, all & Font::Bold})
            if (const Face* const sibling = Sibling(face, some))
                return sibling;
        return &face;
    }

    /// The face of the same family with exactly these traits, and the nearest weight.
    const Face* Sibling(const Face& face, quint32 traits)
    {
        if (face.traits == traits)
            return &face;
        int weight = face.weight;
        if ((traits ^ face.traits) & Font::Bold)
            weight = traits & Font::Bold ? QFont::Bold : QFont::Normal;
        const Face* nearest = nullptr;
        for (const Face& other : FacesOf(FamilyWith(face))) {
            const bool nearer =
                !nearest || std::abs(other.weight - weight) < std::abs(nearest->weight - weight);
            if (other.traits == traits && nearer)
                nearest = &other;
        }
        return nearest;
    }

    const MeasuredFace& Measure(const QString& name, quint32 traits)
    {
        const QPair<QString, quint32> key(name, traits);
        auto measured = mMeasured.constFind(key);
        if (measured == mMeasured.constEnd()) {
            QFont font = FontFor(name, traits & Font::AllTraits);
            font.setPixelSize(Font::PixelSize);
            font.setHintingPreference(QFont::PreferNoHinting);
            measured = mMeasured.insert(key, MeasuredFace(font));
        }
        return *measured;
    }

    QString MessageName()
    {
        if (mMessageName.isEmpty()) {
            const QFont font = QFontDatabase::systemFont(QFontDatabase::GeneralFont);
            mMessageName = PostScriptNameIn(QRawFont::fromFont(font).fontTable("name"));
            if (mMessageName.isEmpty())
                mMessageName = font.family();
        }
        return mMessageName;
    }

    /// The faces that replace these three families. The system's own substitutes differ between machines,
    /// especially in line height. Empty for other families.
    const QList<Face>& StandInsFor(const QString& family)
    {
        static const QHash<QString, QString> standIns = {{u"Helvetica"_qs, u"LiberationSans"_qs},
                                                         {u"Times"_qs, u"LiberationSerif"_qs},
                                                         {u"Courier"_qs, u"LiberationMono"_qs}};
        return FacesOf(standIns.value(family));
    }

private:
    /// A family can come from two foundries. Of two equal faces, the one that contains its PostScript name is
    /// kept.
    QList<Face> ReadFaces(const QStringList& families)
    {
        QList<Face> faces;
        for (const QString& family : families) {
            for (const QString& style : QFontDatabase::styles(family)) {
                const QRawFont raw = QRawFont::fromFont(QFontDatabase::font(family, style, 12));
                QString name = PostScriptNameIn(raw.fontTable("name"));
                const bool named = !name.isEmpty();
                if (!named)
                    name = WithoutFoundry(family).remove(u' ') + u'-' + QString(style).remove(u' ');
                const auto same = std::find_if(faces.begin(), faces.end(),
                                               [&](const Face& face) { return face.style == style; });
                if (same != faces.end() && !named)
                    continue;
                Face face{family, style, name, QFontDatabase::weight(family, style),
                          TraitsOfStyle(style) | TraitsOfStyle(NameParts(name).style)};
                if (face.weight >= QFont::DemiBold)
                    face.traits |= Font::Bold;
                if (QFontDatabase::italic(family, style))
                    face.traits |= Font::Italic;
                if (same != faces.end())
                    *same = face;
                else
                    faces.append(face);
            }
        }
        const auto order = [](const Face& face) {
            return std::tuple(face.traits & (Font::Condensed | Font::Expanded), face.weight,
                              face.traits & Font::Italic, face.style);
        };
        std::sort(faces.begin(), faces.end(),
                  [&](const Face& a, const Face& b) { return order(a) < order(b); });
        for (Face& face : faces)
            face.name = NameFor(face, faces);
        return faces;
    }

    /// The PostScript name, unless other faces have the same, as in a variable font, or it doesn't lead to
    /// this face, as "NanumGothicBold".
    QString NameFor(const Face& face, const QList<Face>& faces)
    {
        const QString& name = face.postScriptName;
        const QString family = Squeezed(FamilyWith(face));
        const auto leadsHere = [&](const QString& candidate) {
            const QString other = Squeezed(candidate);
            const auto isSame = [&](const Face& each) {
                return each.name == name && each.traits == face.traits;
            };
            // "Lato-Black" is a face of both "Lato Black" and "Lato".
            return other == family ||
                   (family.startsWith(other) && std::ranges::any_of(FacesOf(other), isSame));
        };
        // Choosing a family keeps bold and italic, so that "Regular" can't be called like it.
        if (name != FamilyWith(face) && std::ranges::count(faces, name, &Face::postScriptName) == 1 &&
            std::ranges::any_of(FamiliesIn(name), leadsHere))
            return name;
        return QString(FamilyWith(face) + u'-' + QString(face.style).remove(u'-')).remove(u' ');
    }

    std::optional<Face> Search(const QString& name)
    {
        const QStringList candidates = FamiliesIn(name);
        for (const QString& candidate : candidates)
            for (const Face& face : FacesOf(candidate))
                if (Squeezed(face.name) == Squeezed(name))
                    return face;
        if (const Face* regular = Nearest(FacesOf(name), 0))
            return *regular;
        const quint32 traits = TraitsOfStyle(NameParts(name).style);
        const QList<Face> called = FacesCalled(name);
        if (const Face* face = Nearest(called, traits))
            return *face;
        for (const QString& candidate : candidates)
            if (const Face* face = Nearest(FacesOf(candidate), traits))
                return *face;
        return std::nullopt;
    }

    /// Finds PostScript names that don't begin with the family, as older drawings have them: "LinLibertineOB"
    /// is a face of "Linux Libertine O". Only reads families that begin alike, since all would take seconds.
    QList<Face> FacesCalled(const QString& name)
    {
        constexpr int kAlike = 3;
        const QString wanted = Squeezed(name).remove(u'-');
        QList<Face> found;
        for (const QStringList& families : std::as_const(mFamilies)) {
            const QString family = WithoutFoundry(families.front()).toLower();
            const bool isShortened =
                wanted.startsWith(family.left(kAlike)) && !wanted.startsWith(family.section(u' ', 0, 0));
            if (isShortened || wanted.startsWith(Squeezed(family)))
                std::ranges::copy_if(FacesOf(family), std::back_inserter(found),
                                     [&](const Face& face) { return face.postScriptName == name; });
        }
        return found;
    }

    static const Face* Nearest(const QList<Face>& faces, quint32 traits)
    {
        const int weight = traits & Font::Bold ? QFont::Bold : QFont::Normal;
        const auto distance = [&](const Face& face) {
            return 1000 * qPopulationCount(face.traits ^ traits) + std::abs(face.weight - weight);
        };
        const auto nearest = std::min_element(faces.begin(), faces.end(), [&](const Face& a, const Face& b) {
            return distance(a) < distance(b);
        });
        return nearest == faces.end() ? nullptr : &*nearest;
    }

    static QString FamilyWith(const Face& face) { return WithoutFoundry(face.family); }

    const Face* StandInFor(const QString& name)
    {
        const NameParts parts(name);
        return Nearest(StandInsFor(parts.family), TraitsOfStyle(parts.style));
    }

    QFont FontFor(const QString& name, quint32 traits)
    {
        const Face* face = StandInFor(name);
        if (!face)
            face = Find(name);
        if (face)
            face = WithAdded(*face, traits);
        QFont font = face ? QFontDatabase::font(face->family, face->style, 12)
                          : QFont(SpacedFamily(NameParts(name).family));
        if (font.family().isEmpty()) // Qt aborts when it records a font without a family
            font.setFamilies({QFontDatabase::systemFont(QFontDatabase::GeneralFont).family()});
        // QPainter simulates traits for which there is no face.
        const quint32 missing = traits & ~(face ? face->traits : 0);
        const bool isSystemsChoice = !face || kSubstitutes.contains(face->family);
        if (isSystemsChoice && missing) {
            font.setStyleName({});
            if (missing & Font::Bold)
                font.setBold(true);
        }
        if (!isSystemsChoice) {
            const quint32 unmarked = UnmarkedTraits(font);
            // Almost bold, so that letters that are missing in this font still come from a bold one.
            if (unmarked & (face->traits | missing) & Font::Bold)
                font.setWeight(QFont::DemiBold);
            if (unmarked & Font::Italic)
                font.setStyle(QFont::StyleNormal);
            if (missing & Font::Expanded && face->traits & Font::Condensed)
                font.setStyleName({}); // or the narrow face would be stretched
        }
        if (missing & Font::Italic)
            font.setItalic(true);
        if (missing & Font::Condensed)
            font.setStretch(QFont::Condensed);
        if (missing & Font::Expanded)
            font.setStretch(QFont::Expanded);
        return font;
    }

    QHash<QString, QStringList> mFamilies;
    QHash<QString, QList<Face>> mFaces;
    QHash<QString, std::optional<Face>> mFound;
    QHash<QPair<QString, quint32>, MeasuredFace> mMeasured;
    QString mMessageName;
};

const Face* FindFace(const QString& name)
{
    InstalledFonts* const fonts = InstalledFonts::Get();
    return fonts ? fonts->Find(name) : nullptr;
}

const MeasuredFace& Measure(const QString& name, quint32 traits)
{
    InstalledFonts* const fonts = InstalledFonts::Get();
    if (!fonts)
        qFatal("Fonts can be measured only while there is an application");
    return fonts->Measure(name, traits);
}

double Scaled(double pixels, double size)
{
    return pixels * size / Font::PixelSize;
}

} // namespace

Font::Font(const QString& postScriptName, double size, quint32 traits)
    : mName(postScriptName), mSize(size), mTraits(traits | TraitsOfStyle(NameParts(postScriptName).style))
{
}

Font Font::User(double size)
{
    return {u"Helvetica"_qs, size};
}

Font Font::Message(double size)
{
    if (!InstalledFonts::Get())
        return User(size);
    return {InstalledFonts::Get()->MessageName(), size};
}

bool Font::IsInstalled() const
{
    InstalledFonts* const fonts = InstalledFonts::Get();
    return fonts && (fonts->Find(mName) || !fonts->StandInsFor(NameParts(mName).family).isEmpty());
}

quint32 Font::Traits() const
{
    const Face* const face = FindFace(mName);
    return mTraits | (face ? face->traits : 0);
}

QString Font::FamilyName() const
{
    const Face* const face = FindFace(mName);
    return face ? WithoutFoundry(face->family) : SpacedFamily(NameParts(mName).family);
}

QString Font::FaceName() const
{
    if (const Face* const face = FindFace(mName))
        return InstalledFonts::Get()->WithAdded(*face, mTraits & AllTraits)->style;
    if (InstalledFonts* const installed = InstalledFonts::Get())
        for (const Face& standIn : installed->StandInsFor(NameParts(mName).family))
            if (standIn.traits == (Traits() & (Bold | Italic)))
                return standIn.style;
    return {};
}

Font Font::WithSize(double size) const
{
    Font font = *this;
    font.mSize = size;
    return font;
}

Font Font::WithTraits(quint32 traits) const
{
    const quint32 now = Traits();
    if ((now & traits) == traits)
        return *this;
    const quint32 wanted = Combined(now, traits);
    Font font = *this;
    font.mTraits = wanted;
    if (const Face* const face = FindFace(mName)) {
        const Face* const sibling = InstalledFonts::Get()->Sibling(*face, wanted & AllTraits);
        if (!sibling)
            return *this;
        font.mName = sibling->name;
    }
    return font;
}

Font Font::WithoutTraits(quint32 traits) const
{
    const quint32 now = Traits();
    if (!(now & traits))
        return *this;
    const quint32 wanted = now & ~traits;
    Font font = *this;
    font.mTraits = wanted;
    if (const Face* const face = FindFace(mName)) {
        const Face* const sibling = InstalledFonts::Get()->Sibling(*face, wanted & AllTraits);
        if (!sibling)
            return *this;
        font.mName = sibling->name;
    } else if (const NameParts parts(mName); TraitsOfStyle(parts.style) & traits) {
        font.mName = parts.family; // the other traits are still in mTraits
    }
    return font;
}

double Font::Width(const QString& text) const
{
    return Scaled(Measure(mName, mTraits).Width(text), mSize);
}

QRectF Font::InkBounds(const QString& text) const
{
    const QRectF pixels = Measure(mName, mTraits).Ink(text);
    return {Scaled(pixels.left(), mSize), Scaled(-pixels.bottom(), mSize), Scaled(pixels.width(), mSize),
            Scaled(pixels.height(), mSize)};
}

double Font::Ascent() const
{
    return Scaled(Measure(mName, mTraits).metrics.ascent(), mSize);
}

double Font::Descent() const
{
    return -Scaled(Measure(mName, mTraits).metrics.descent(), mSize);
}

double Font::Leading() const
{
    return Scaled(Measure(mName, mTraits).metrics.leading(), mSize) + MissingLeading();
}

double Font::MissingLeading() const
{
    return Scaled(Measure(mName, mTraits).missingLeading, mSize);
}

double Font::CapHeight() const
{
    return Scaled(Measure(mName, mTraits).metrics.capHeight(), mSize);
}

double Font::MaximumAdvance() const
{
    return Scaled(Measure(mName, mTraits).metrics.maxWidth(), mSize);
}

QFont Font::ToQFont() const
{
    return Measure(mName, mTraits).font;
}

QFont Font::ToWidgetFont() const
{
    QFont font = ToQFont();
    font.setHintingPreference(QFont::PreferDefaultHinting);
    font.setPixelSize(std::max(1, int(std::lround(std::min(mSize, 10'000.0)))));
    return font;
}

QStringList Font::Families()
{
    QStringList families;
    for (const QString& family : QFontDatabase::families())
        if (const QString name = WithoutFoundry(family);
            !families.contains(name) && !kSubstitutes.contains(name) && !IsFaceOfAnother(name))
            families.append(name);
    return families;
}

QList<Font> Font::Faces(const QString& family, double size)
{
    QList<Font> fonts;
    InstalledFonts* const installed = InstalledFonts::Get();
    if (!installed)
        return fonts;
    for (const Face& face : installed->FacesOf(family))
        fonts.append({face.name, size, face.traits});
    if (fonts.isEmpty())
        for (const Face& standIn : installed->StandInsFor(family))
            fonts.append({family, size, standIn.traits});
    return fonts;
}

} // namespace Platform
