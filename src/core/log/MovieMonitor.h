#pragma once
#include "core/names.h"
#include "engine/display/Container.h"
#include "engine/display/shapes.h"
#include "engine/text/TextField.h"

// The developer's overlay: figures of the frames, the memory and the display tree, and the latest lines of
// the log. It measures while it is on screen.
class MovieMonitor : public engine::Container {
public:
    void append(const std::string& line);  // the last 100 stay, as many as it takes to show them

protected:
    void init() override;

private:
    void enterFrame(double);
    void sample(double now);
    void showLines();
    size_t startOfLastLines();
    std::string figures() const;

    Ref<engine::TextField> figures_, lines_;
    Ref<engine::Quad> background_;  // of the figures
    std::string log_;
    bool isNew_ = false;
    int frames_ = 0;
    double sampled_ = 0, updated_ = 0, msPerFrame_ = 0;  // when, and how long
    double memory_ = 0, mostMemory_ = 0;
    std::vector<int> samples_;  // frames in each of the last 60 seconds
};
