#pragma once

#include <deque>

#include "engine/scene/Component.h"

// A queue of idle copies of one component's object, such as the cells of a scrolling grid.
template <class T>
class GameObjectPool {
public:
    GameObjectPool(Ref<T> itemTemplate, GameObject* parentObject, int poolCapacity)
        : itemTemplate(itemTemplate),
          _parentObject(parentObject),
          _poolRoot(GameObject::Create(fmt::format("[{}] Pool", TypeName<T>()), parentObject)) {
        for (int i = 0; i < poolCapacity; ++i) {
            _itemsQueue.push_back(Instantiate(itemTemplate, _poolRoot));
            _itemsQueue.back()->gameObject().SetActive(false);
        }
    }

    // The idle items.
    int Count() const { return static_cast<int>(_itemsQueue.size()); }

    // The item that has been idle longest, or else a new one.
    Ref<T> GetNext() {
        if (_itemsQueue.empty()) return Instantiate(itemTemplate, _parentObject);
        const Ref<T> item = _itemsQueue.front();
        _itemsQueue.pop_front();
        item->gameObject().SetParent(_parentObject);
        item->gameObject().SetActive(true);
        return item;
    }

    void Return(Ref<T> item) {
        item->gameObject().SetActive(false);
        item->transform().SetPosition({});
        item->transform().SetLocalRotation({});
        item->gameObject().SetParent(_poolRoot);
        _itemsQueue.push_back(item);
    }

    // Destroys the idle items; those that are out are left alone.
    void Dispose() {
        Destroy(_poolRoot);
        _itemsQueue.clear();
        itemTemplate = nullptr;
        _parentObject = _poolRoot = nullptr;
    }

private:
    Ref<T> itemTemplate;
    Ref<GameObject> _parentObject;
    Ref<GameObject> _poolRoot;
    std::deque<Ref<T>> _itemsQueue;
};
