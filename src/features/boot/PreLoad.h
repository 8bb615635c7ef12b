#pragma once
#include "features/boot/ResourceUpdateManager.h"

// The start, and what stands on the screen meanwhile. Reads, step after step, what the client keeps for its whole run.
// A step that fails waits for a tap. When all is there, it takes itself away.
class PreLoad : public engine::Container {
public:
    explicit PreLoad(Callback<void()> ready) : ready_(std::move(ready)) {}

    static Ref<engine::Image> backdrop(const std::string& name);  // covers the screen, whatever its shape

protected:
    void init() override;

private:
    using Step = void (PreLoad::*)();
    void go(Step step);
    void load(std::vector<std::string> files, FileItem::Report read, Step next);
    void failed(FileItem& file);
    void holdTexture(FileItem& file);

    // In this order.
    void loadLocalConfig();
    void loadRegionConfig();
    void compareVersions();
    void update();
    void loadServerList();
    void loadResources();
    void loadTextures();
    void loadFonts();
    void loadEffects();
    void finish();

    Callback<void()> ready_;
    Step step_ = nullptr;
    bool hasFailed_ = false;  // the current step
    Ref<FileList> list_ = make<FileList>();
    Ref<PreLoadingBar> bar_;
    Ref<ResourceUpdateManager> update_;
    std::vector<Ref<FileItem>> textures_;  // until all are there
};
