#pragma once

// A display object that holds resources of its own. Whoever takes it out of the tree for good calls
// destroy() first, which may be repeated.
class ICache {
public:
    virtual ~ICache() = default;
    virtual void destroy() = 0;
};
