/*
 * Holds how a drawing is viewed, how large it is and how it lies on the printed page. Without a
 * valid drawing, the getters return fixed fallbacks and the setters change nothing. Setters of
 * lasting properties usually store the value, note the change, post a notification and repaint,
 * while zoom, window position and view rectangle are just stored. Page values are not kept in the
 * drawing but read from and written to the print settings, and the printable area is derived from
 * them each time.
 */
#include "Platform/PrintInfo.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Drawing/DrawEffects.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <limits>
#include <utility>

// Zoom and views

double TGDB::Zoom() const
{
    return ValidScribble() ? mImpl->zoom : 1;
}

double TGDB::SetZoom(double zoom)
{
    // Returns the zoom before the change. The value is stored as given, without applying MinZoom()
    // or MaxZoom(), and nothing is repainted.
    return ValidScribble() ? std::exchange(mImpl->zoom, zoom) : 1;
}

double TGDB::MinZoom() const
{
    if (!ValidScribble())
        return 1.0 / 64;
    // A drawing of 1000 by 500 gives 4, so the smallest zoom is 0.25. If the longer side is 250 or
    // less, the result is 1, which also avoids dividing by zero for an empty drawing.
    const double m = std::max(mImpl->drawingSize.h, mImpl->drawingSize.v) / 250;
    return m > 1 ? 1 / m : 1;
}

double TGDB::MaxZoom() const
{
    return ValidScribble() ? 1000 : 250;
}

ViewRec TGDB::GetCurrentView() const
{
    ViewRec view;
    if (ValidScribble()) {
        view.SetFocusRect(TGDBDelegate::Current()->DrawingRectForDB(const_cast<TGDB*>(this)));
        view.SetZoom(Zoom());
        view.SetOrigin(GetWindowPos());
    }
    return view;
}

ViewRec TGDB::GetPreviousView() const
{
    return ValidScribble() ? mImpl->previousView : ViewRec();
}

void TGDB::SavePreviousView()
{
    if (ValidScribble())
        mImpl->previousView = GetCurrentView();
}

void TGDB::ShowView(ViewRec view)
{
    if (!ValidScribble())
        return;
    // Must happen before the focus moves, or the view being left would be lost. Showing
    // GetPreviousView() twice therefore leads back to where one started.
    SavePreviousView();
    TGRect focus = view.FocusRect();
    if (focus.Null() && view.Zoom() > 0) { // old files only store the origin and the zoom
        // The visible part shrinks as the zoom grows. If 800 by 600 is visible at zoom 2, a stored
        // zoom of 4 gives 400 by 300. The zoom was checked above because it is the divisor here.
        const TGPoint size = TGDBDelegate::Current()->DrawingRectForDB(this).Size() * (Zoom() / view.Zoom());
        focus = TGRect(view.Origin(), view.Origin() + size);
    }
    TGDBDelegate::Current()->FocusDrawingRect(focus, this);
}

std::vector<ViewRec>& TGDB::Views()
{
    static std::vector<ViewRec> none;
    // The caller gets the list itself and can edit it in place. Without a valid drawing it gets a
    // shared list, emptied at each call.
    if (ValidScribble())
        return mImpl->views;
    none.clear();
    return none;
}

TGRect TGDB::ViewRect() const
{
    constexpr double kMost = std::numeric_limits<double>::max();
    // The fallback spans the whole range of coordinates, so intersecting with it cuts nothing off.
    return ValidScribble() ? mImpl->viewRect : TGRect(-kMost, -kMost, kMost, kMost);
}

void TGDB::SetViewRect(TGRect rect)
{
    if (ValidScribble())
        mImpl->viewRect = rect;
}

TGPoint TGDB::GetWindowPos() const
{
    return ValidScribble() ? mImpl->windowPosition : TGPoint();
}

void TGDB::SetWindowPos(const TGPoint& position)
{
    if (ValidScribble())
        mImpl->windowPosition = position;
}

std::shared_ptr<WindowPositionData_> TGDB::WindowPosition() const
{
    return ValidScribble() ? mImpl->windowPositionData : nullptr;
}

// The drawing's size. The canvas is never smaller than the drawing.

TGPoint TGDB::DrawingSize() const
{
    return ValidScribble() ? mImpl->drawingSize : TGPoint();
}

void TGDB::SetDrawingSize(TGPoint size)
{
    constexpr double kLargest = 72000; // a thousand inches
    if (!ValidScribble())
        return;
    // Each side is limited on its own, so a negative width becomes 0 while the height is kept.
    mImpl->drawingSize = {std::clamp(size.h, 0.0, kLargest), std::clamp(size.v, 0.0, kLargest)};
    NoteChange();
    PostStateChangeNotification__(QStringLiteral("TGDBSizeChangedNotification"));
    // Passing the present canvas size again enlarges it where the drawing has outgrown it. A
    // canvas 1000 wide becomes 1200 with a drawing of that width, and stays at 1200 when the
    // drawing shrinks to 800.
    SetCanvasSize(mImpl->canvasSize);
    InvalWindow();
}

TGPoint TGDB::CanvasSize() const
{
    return ValidScribble() ? mImpl->canvasSize : TGPoint();
}

void TGDB::SetCanvasSize(TGPoint size)
{
    if (!ValidScribble())
        return;
    // Each side is compared separately: with a drawing of 800 by 600, a request for 1000 by 400
    // gives 1000 by 600.
    size = {std::max(size.h, mImpl->drawingSize.h), std::max(size.v, mImpl->drawingSize.v)};
    if (size == mImpl->canvasSize)
        return;
    mImpl->canvasSize = size;
    PostStateChangeNotification__(QStringLiteral("TGDBCanvasSizeChangedNotification"));
    InvalWindow();
}

TGRect TGDB::DrawingRect() const
{
    const TGPoint size = DrawingSize();
    return {0, 0, size.h, size.v};
}

TGRect TGDB::CanvasRect() const
{
    const TGPoint size = CanvasSize();
    return {0, 0, size.h, size.v};
}

QString TGDB::DrawingSizeName() const
{
    return ValidScribble() ? mImpl->drawingSizeName : QStringLiteral("");
}

void TGDB::SetDrawingSizeName(const QString& name)
{
    if (!ValidScribble())
        return;
    // The name is independent of the size: setting one does not update the other.
    mImpl->drawingSizeName = name;
    NoteChange();
    PostStateChangeNotification__(QStringLiteral("TGDBDrawingSizeNameChangeNotification"));
}

// The page, as the document prints it

Platform::PrintInfo& TGDB::impl::PrintInfo() const
{
    // A drawing without a document, or whose document has no print settings, uses the shared ones.
    // Margins and scale set through this reference then change the shared settings too.
    Platform::PrintInfo* own = document ? document->PrintInfo() : nullptr;
    return own ? *own : Platform::PrintInfo::Shared();
}

TGPoint TGDB::impl::PaperSize() const
{
    return TGPoint(PrintInfo().PaperSize());
}

TGEdgeInsets TGDB::impl::PrintMargins() const
{
    const Platform::PrintInfo& info = PrintInfo();
    // The insets are listed as top, left, bottom, right, unlike QMarginsF, which starts with the
    // left.
    if (!usePrinterMargins)
        return {info.margins.top(), info.margins.left(), info.margins.bottom(), info.margins.right()};
    const TGPoint paper = PaperSize();
    const QRectF page = info.ImageablePageBounds(); // measured from the bottom left corner
    // The top inset is what remains above the page area. On paper 792 high, an area that starts at
    // 36 and is 740 high leaves 16 at the top and 36 at the bottom.
    return {paper.v - (page.y() + page.height()), page.x(), page.y(), paper.h - (page.x() + page.width())};
}

void TGDB::impl::SetPrintMargins(const TGEdgeInsets& margins)
{
    // While the printer's margins are in use, PrintMargins() does not return what is stored here.
    PrintInfo().margins = QMarginsF(margins.left, margins.top, margins.right, margins.bottom);
}

TGRect TGDB::impl::PrintableRect() const
{
    const TGPoint paper = PaperSize();
    const TGEdgeInsets margins = PrintMargins();
    const double scale = PrintInfo().format.scale;
    // The result is in drawing units. Paper 612 wide with margins of 36 on both sides leaves 540,
    // which holds 1080 units at a scale of 0.5.
    return {0, 0, (paper.h - margins.left - margins.right) / scale,
            (paper.v - margins.top - margins.bottom) / scale};
}

TGPoint TGDB::impl::PrintableSize() const
{
    const TGRect rect = PrintableRect();
    // The rectangle starts at zero, so its right and bottom sides are its width and height.
    return {rect.right, rect.bottom};
}

Platform::PrintInfo& TGDB::PrintInfo() const
{
    return ValidScribble() ? mImpl->PrintInfo() : Platform::PrintInfo::Shared();
}

TGPoint TGDB::PaperSize() const
{
    return ValidScribble() ? mImpl->PaperSize() : TGPoint();
}

TGEdgeInsets TGDB::PrintMargins() const
{
    return ValidScribble() ? mImpl->PrintMargins() : TGEdgeInsets();
}

void TGDB::SetPrintMargins(TGEdgeInsets margins)
{
    if (!ValidScribble())
        return;
    mImpl->SetPrintMargins(margins);
    NoteChange();
    PostStateChangeNotification__(QStringLiteral("TGDBPrintMarginsChangedNotification"));
    InvalWindow();
}

TGRect TGDB::PrintableRect() const
{
    return ValidScribble() ? mImpl->PrintableRect() : TGRect();
}

TGPoint TGDB::PrintableSize() const
{
    return ValidScribble() ? mImpl->PrintableSize() : TGPoint(792, 612);
}

double TGDB::PrintScale() const
{
    return ValidScribble() ? mImpl->PrintInfo().format.scale : 1;
}

void TGDB::SetPrintScale(double scale)
{
    // An unchanged scale neither marks the drawing as changed nor repaints it.
    if (!ValidScribble() || scale == PrintScale())
        return;
    mImpl->PrintInfo().format.scale = scale;
    NoteChange();
    PostStateChangeNotification__(QStringLiteral("TGDBPrintScaleChangedNotification"));
    InvalWindow();
}

TGRect TGDB::PrintRect(TGPrintSource source) const
{
    if (!ValidScribble())
        return {};
    switch (source) {
    case TGPrintSource::drawing:
        return DrawingRect();
    case TGPrintSource::selection: {
        TGRect inked;
        // Unites the extents of the selected objects on visible layers, shadows included, so that
        // a shadow reaching beyond its object is printed too. What lies outside the drawing is cut
        // off afterwards.
        for (TGObjectIterator each(const_cast<TGDB*>(this), false, &TGObject::SelectedObjectTest,
                                   VisibleLayers);
             each.Next();)
            inked |= WithShadows(each.Object()->Extents(), *each.Object(), 1);
        return inked & DrawingRect();
    }
    case TGPrintSource::window:
        return ViewRect() & DrawingRect();
    }
    return {};
}

bool TGDB::UsePrinterMargins() const
{
    return ValidScribble() && mImpl->usePrinterMargins;
}

bool TGDB::SetUsePrinterMargins(bool on)
{
    if (!ValidScribble())
        return false;
    const bool before = std::exchange(mImpl->usePrinterMargins, on);
    NoteChange();
    PostStateChangeNotification__(QStringLiteral("TGDBUsePrinterMarginsChangedNotification"));
    // The switch decides which margins PrintMargins() returns, so observers of the margins must
    // hear of it as well. Both notifications are sent even if the value stays the same.
    PostStateChangeNotification__(QStringLiteral("TGDBPrintMarginsChangedNotification"));
    InvalWindow();
    return before;
}

bool TGDB::UsePrinterPages() const
{
    return ValidScribble() && mImpl->usePrinterPages;
}

bool TGDB::SetUsePrinterPages(bool on)
{
    if (!ValidScribble())
        return false;
    const bool before = std::exchange(mImpl->usePrinterPages, on);
    // Unlike SetUsePrinterMargins(), this stays silent when nothing changes.
    if (before != on) {
        NoteChange();
        PostStateChangeNotification__(QStringLiteral("TGDBUsePrinterPagesChangedNotification"));
        InvalWindow();
    }
    return before;
}

bool TGDB::PageBreaksOn() const
{
    return ValidScribble() && mImpl->ruler->PageBreaksOn();
}

bool TGDB::SetPageBreaksOn(bool on)
{
    const bool before = PageBreaksOn();
    if (ValidScribble() && before != on) {
        // The ruler holds this setting, and switching it does not count as a change to the
        // drawing.
        mImpl->ruler->SetPageBreaksOn(on);
        PostStateChangeNotification__(QStringLiteral("TGDBPageBreaksVisibilityChangedNotification"));
        InvalWindow();
    }
    return before;
}
