// Compiled once for all files, which saves most of their compile time. Files must still include what they
// use. Don't add headers of this project: changing them would rebuild everything.

// Clang warns of a deprecated function that std::stable_sort itself calls.
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wdeprecated-declarations"
#include <algorithm>
#pragma GCC diagnostic pop

#include <QAction>
#include <QApplication>
#include <QBoxLayout>
#include <QByteArray>
#include <QDateTime>
#include <QDialog>
#include <QDir>
#include <QFile>
#include <QHash>
#include <QImage>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPainter>
#include <QPainterPath>
#include <QPointer>
#include <QString>
#include <QStringList>
#include <QTimer>
#include <QTransform>
#include <QUrl>
#include <QUuid>
#include <QVariant>
#include <QVariantMap>
#include <QWidget>

#include <array>
#include <chrono>
#include <cmath>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <numbers>
#include <optional>
#include <span>
#include <string>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>
