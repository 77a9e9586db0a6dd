#include "platform/draw/Pictures.h"

#include <exception>
#include <fstream>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <set>
#include <system_error>
#include <utility>
#include <vector>

#include "platform/base/BoundingBox.h"
#include "platform/base/Log.h"
#include "platform/base/Names.h"
#include "platform/device/Device.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/widgets/Image.h"

namespace {
using nlohmann::json;

constexpr size_t MaxLoadingPages = 4;       // at a time, because a page needs twice its memory while it loads
constexpr size_t MaxUploadBytes = 1 << 20;  // per step; more would freeze the loading screen
// Preloaded pages stay in memory this long even if nothing draws them, for popups that open right after the scene.
constexpr int KeepFrames = 240;

struct PictureIndex {
    std::map<std::string, Picture::Data, std::less<>> pictures;
    std::vector<std::vector<std::unique_ptr<Page>>> pagesBySet;
};

// Large maps extend far to the left and right of the screen. Their distant parts are loaded when they come near.
bool IsNearScreen(const Image& image) {
    constexpr float Margin = 300;  // canvas units beyond the screen
    Rect bounds;
    image.Bounds(bounds);
    BoundingBox box;
    box.Add(image.node().ToCanvas(), bounds);
    const float halfWidth = TheDevice().canvasSize.x / 2 + Margin;
    return box.min.x < halfWidth && box.max.x > -halfWidth;
}

// Pictures.h describes the format of the file.
void ReadSet(PictureIndex& index, const std::filesystem::path& assets, const std::filesystem::path& file) {
    std::ifstream stream(file);
    json set = json::parse(stream);
    auto& pages = index.pagesBySet.emplace_back();
    for (auto& page : set.at("pages"))
        pages.push_back(std::make_unique<Page>(assets / page.get<std::string>()));

    auto toVec2 = [](const json& list) { return Vec2{list.at(0).get<float>(), list.at(1).get<float>()}; };
    for (auto& [name, entry] : set.at("pictures").items()) {
        Picture::Data data;
        data.name = name;
        data.page = pages.at(entry.at("page").get<size_t>()).get();
        data.scale = entry.value("scale", 2.0f);
        data.pageCorner = toVec2(entry.at("at"));
        Vec2 size = toVec2(entry.at("size")), anchor = toVec2(entry.at("anchor"));
        if (entry.contains("panel")) {
            // A panel's anchor is its upper left corner in the file, but its centre in the game.
            Vec2 panelSize = toVec2(entry["panel"]);
            anchor += panelSize / 2;
            data.bounds = {-panelSize / 2, panelSize};
        }
        // `anchor` is measured down from the upper left corner, but in the game y points up.
        data.drawnArea = {{-anchor.x, anchor.y - size.y}, size};
        if (!entry.contains("panel")) data.bounds = data.drawnArea;
        if (entry.contains("slice")) {
            data.sliceWidths = entry["slice"].get<std::array<float, 4>>();
            data.isNineSlice = true;
        }
        // Also draws two pixels of the transparent edge around the picture, which keeps its outline smooth. Tiles
        // of a landscape have no such edge, or seams would show. They start at the corner 0,0 of their page, so the
        // condition skips them.
        constexpr float EdgePixels = 2;
        if (data.pageCorner.x >= EdgePixels && data.pageCorner.y >= EdgePixels) {
            float edge = EdgePixels / data.scale;
            data.pageCorner -= {EdgePixels, EdgePixels};
            data.drawnArea = {data.drawnArea.origin - Vec2{edge, edge},
                              data.drawnArea.size + Vec2{2 * edge, 2 * edge}};
        }
        index.pictures[name] = std::move(data);  // in place, because existing Picture objects point to it
    }
}

void ReadFolder(PictureIndex& index, const std::filesystem::path& assets) {
    std::error_code ignored;  // the folder may be missing
    for (auto& entry : std::filesystem::directory_iterator(assets / "pictures", ignored)) try {
            if (entry.path().extension() == ".json") ReadSet(index, assets, entry.path());
        } catch (const std::exception& error) {
            LogError(entry.path().string() + ": " + error.what());
        }
}

PictureIndex& TheIndex() {
    static PictureIndex index = [] {
        PictureIndex newIndex;
        ReadFolder(newIndex, TheDevice().AssetFolder());
        return newIndex;
    }();
    return index;
}
}

void Pictures::AddPack(const std::filesystem::path& assets) { ReadFolder(TheIndex(), assets); }

float Pictures::Preload(Node& tree) {
    std::set<const Page*> pagesInUse;
    for (Image* image : tree.GetAll<Image>())
        if (image->picture && IsNearScreen(*image)) pagesInUse.insert(image->picture.data->page);
    // Figures count wherever they are, even far outside the screen.
    for (Skeleton* figure : tree.GetAll<Skeleton>())
        for (const Picture& picture : figure->Pictures()) pagesInUse.insert(picture.data->page);
    size_t total = 0, ready = 0, loading = 0;  // pages
    size_t uploadedBytes = 0;                  // to the graphics card, in this step
    for (auto& pages : TheIndex().pagesBySet)
        for (auto& page : pages) {
            // Includes pages that a scene has shown before, because its popups may need them.
            if (!pagesInUse.contains(page.get()) && !page->WasShownIn(tree.name)) continue;
            ++total;
            const bool mustWait = !page->IsUploaded() && ++loading > MaxLoadingPages;
            if (mustWait) continue;
            const bool isRead = page->Preload(KeepFrames);  // from the disk
            if (isRead && !page->IsUploaded() && uploadedBytes < MaxUploadBytes)
                uploadedBytes += page->GetTexture().Bytes();  // GetTexture uploads the page
            ready += page->IsUploaded();
        }
    Page::FreeUndrawn();
    return total == 0 ? 1 : static_cast<float>(ready) / static_cast<float>(total);
}

Picture Picture::TryFind(std::string_view name) {
    auto found = TheIndex().pictures.find(name);
    return {found == TheIndex().pictures.end() ? nullptr : &found->second};
}

Picture Picture::Find(std::string_view name) {
    Picture found = TryFind(name);
    if (!found)
        LogError("there is no picture " + std::string(name) + SpellingHint(name, KeysOf(TheIndex().pictures)));
    return found;
}

const std::string& Picture::Name() const {
    static const std::string none;
    return data ? data->name : none;
}
Rect Picture::Bounds() const { return data ? data->bounds : Rect{}; }
