#pragma once

#include "QuorCommon/TGLog.h"

#include <QStringList>

/// Collects log messages during the lifetime of this object. They don't reach the usual log.
class LogLines final : public TGLogSink
{
public:
    LogLines() : mPrevious(Log()) { SetLog(this); }
    ~LogLines() { SetLog(mPrevious); }
    LogLines(const LogLines&) = delete;
    LogLines& operator=(const LogLines&) = delete;

    bool Enabled(TGLogLevel) const override { return true; }
    void Write(TGLogLevel, const QString& line) override { lines += line; }

    QStringList lines;

private:
    TGLogSink* mPrevious;
};
