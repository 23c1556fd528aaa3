#pragma once

#include "QuorCommon/TGRect.h"

#include <QByteArray>

#include <memory>

class TGStrokeworks;

namespace Platform {
class GraphicsContext;
}

/// Records what is drawn into one PDF page in memory: previews, pictures of objects, feedback of tools.
///
/// The page shows the frame with v growing upwards. Replaying into a drawing, where it grows downwards, turns
/// the page over again; whoever wants an upright page for other programs turns the context first.
class TGDrawingContainer
{
public:
    TGDrawingContainer(const TGRect& frame, double zoom, bool wysiwyg, double minimumThinLine);
    virtual ~TGDrawingContainer();
    TGDrawingContainer(const TGDrawingContainer&) = delete;
    TGDrawingContainer& operator=(const TGDrawingContainer&) = delete;

    /// Forgets what was recorded before. Until the end the recording's context is the current one.
    void BeginRecording();
    void EndRecording();
    /// Null while nothing is recorded, as the context is.
    TGStrokeworks* Strokeworks() const;
    Platform::GraphicsContext* Context() const;

    const TGRect& Frame() const { return mFrame; }
    const QByteArray& PDFData() const { return mData; }

    void Replay(TGStrokeworks* env, const TGRect& rect) const;
    void Replay(TGStrokeworks* env) const { Replay(env, mFrame); }
    /// Into the current context.
    void Replay() const;

private:
    struct Recording;

    TGRect mFrame;
    double mZoom;
    bool mWYSIWYG;
    double mMinimumThinLine;
    QByteArray mData;
    std::unique_ptr<Recording> mRecording;
};
