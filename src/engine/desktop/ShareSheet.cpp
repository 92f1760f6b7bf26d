#include "engine/desktop/ShareSheet.h"

#include "engine/desktop/Desktop.h"

namespace engine {
namespace {

class DesktopShareSheet : public ShareSheet {
    void Share(const Offer& offer, std::function<void()> onFailure) override {
        Desktop::Show(offer.File, std::move(onFailure));
    }
};

std::unique_ptr<ShareSheet> currentShareSheet;

}  // namespace

ShareSheet& ShareSheet::Instance() {
    if (!currentShareSheet) currentShareSheet = std::make_unique<DesktopShareSheet>();
    return *currentShareSheet;
}

void ShareSheet::SetInstance(std::unique_ptr<ShareSheet> sheet) {
    currentShareSheet = std::move(sheet);
}

}  // namespace engine
