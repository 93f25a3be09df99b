#pragma once

#include <map>

#include "story/driver/ImageLayer.h"

namespace rosarium {

// The layers of one story screen, by name.
class LayerManager {
  public:
    explicit LayerManager(MasterLayer& master);

    // Image layers but the background follow the colours and the turning of the whole screen.
    void Add(ILayer& layer);

    rosarium::MasterLayer& MasterLayer() const { return _master; }

    // None when no layer has the name, or the one that has it cannot do what T asks for.
    template <class T>
    T* Find(const std::string& name) const {
        auto found = _layers.find(name);
        return found == _layers.end() ? nullptr : dynamic_cast<T*>(found->second);
    }

  private:
    rosarium::MasterLayer& _master;
    std::map<std::string, ILayer*> _layers;
};

}  // namespace rosarium
