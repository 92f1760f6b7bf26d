#pragma once

#include "core/widgets/Widget.h"

namespace game {

/// Makes a mod's `JxWidget` a fixture on the sides of a case.
class ModWidget : public Widget {
public:
    void Init();
    void Activate() override;
    std::string GetQueryResponse(std::string_view queryKey, std::string_view queryInfo) const override;

private:
    void OnCreated() override { Init(); }

    BOOST_DESCRIBE_CLASS(ModWidget, (Widget), (), (), ())
};

}  // namespace game
