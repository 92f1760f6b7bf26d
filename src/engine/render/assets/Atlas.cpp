#include "engine/render/assets/Atlas.h"

#include <stb/stb_rect_pack.h>

#include <algorithm>
#include <stdexcept>

#include "engine/render/assets/Texture.h"

namespace engine {
namespace {

/// Gives the boxes their places in a square, doubled until it holds them. Answers its side, or 0 when none does.
int Arrange(std::vector<stbrp_rect>& boxes, int longestSide) {
    for (int side = 1;; side = std::min(2 * side, longestSide)) {
        std::vector<stbrp_node> nodes(side);
        stbrp_context context;
        stbrp_init_target(&context, side, side, nodes.data(), side);
        if (stbrp_pack_rects(&context, boxes.data(), static_cast<int>(boxes.size()))) return side;
        if (side >= longestSide) return 0;
    }
}

void CopyInto(Texture& atlas, const Texture& picture, const stbrp_rect& box) {
    for (int y = 0; y < box.h; ++y)
        for (int x = 0; x < box.w; ++x) atlas.SetPixel(box.x + x, box.y + y, picture.Pixel(x, y));
}

}  // namespace

Atlas Atlas::Pack(const std::vector<TexturePtr>& pictures, int longestSide) {
    std::vector<TexturePtr> distinct;
    std::vector<std::size_t> numbers;
    for (const TexturePtr& picture : pictures) {
        numbers.push_back(std::ranges::find(distinct, picture) - distinct.begin());
        if (numbers.back() == distinct.size()) distinct.push_back(picture);
    }
    if (longestSide < 1 || (distinct.size() - 1) / longestSide >= static_cast<std::size_t>(longestSide))
        throw std::invalid_argument("An atlas needs pictures, and at least a pixel for each");

    std::vector<stbrp_rect> boxes(distinct.size());
    int side = 0;
    while (true) {
        for (std::size_t i = 0; i < boxes.size(); ++i) {
            boxes[i].w = distinct[i]->Width();
            boxes[i].h = distinct[i]->Height();
        }
        side = Arrange(boxes, longestSide);
        if (side > 0) break;
        for (TexturePtr& picture : distinct) picture = picture->Halved();
    }

    Atlas atlas{std::make_shared<engine::Texture>(side, side), {}};
    for (std::size_t i = 0; i < boxes.size(); ++i) CopyInto(*atlas.Texture, *distinct[i], boxes[i]);
    // A place reaches to the middles of its outer pixels, so that no neighbour shows at its edge.
    for (const std::size_t number : numbers) {
        const stbrp_rect& box = boxes[number];
        const auto whole = static_cast<float>(side);
        atlas.Places.push_back({(Vec2(box.x, box.y) + 0.5f) / whole, (Vec2(box.w, box.h) - 1.0f) / whole});
    }
    return atlas;
}

}  // namespace engine
