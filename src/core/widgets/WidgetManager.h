#pragma once

#include "core/widgets/Widget.h"
#include "rules/IBombFacts.h"

namespace game {

/// The widgets of one bomb, in the order of their placing. Rules and modules learn what is on the bomb
/// from their answers, which `WidgetHelpers` reads.
class WidgetManager : public IBombFacts {
public:
    void AddWidget(Widget& widget) { widgets.push_back(&widget); }
    const std::vector<engine::Ptr<Widget>>& GetWidgets() const { return widgets; }
    void ActivateAllWidgets();
    /// The answers that are not empty.
    std::vector<std::string> GetWidgetQueryResponses(std::string_view queryKey, std::string_view queryInfo = {}) const;

    /// The first widget of exactly this class, or none.
    template <class T>
    T* GetBehavior() const {
        for (Widget* widget : widgets)
            if (widget && typeid(*widget) == typeid(T)) return static_cast<T*>(widget);
        return nullptr;
    }

    std::string GetSerialNumber() const override;
    int GetTotalBatteries() const override;
    bool HasLitIndicator(const std::string& label) const override;
    bool HasParallelPort() const override;

private:
    std::vector<engine::Ptr<Widget>> widgets;
};

}  // namespace game
