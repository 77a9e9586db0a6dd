// Ref<T> is a weak reference to a node, component or other Removable. It becomes null the moment its target
// is removed. Store a Ref wherever the reference outlives the current function; a raw pointer is only safe
// within that function.
#pragma once
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <utility>

class Removable {
  public:
    Removable() = default;
    Removable(const Removable&) = delete;
    Removable& operator=(const Removable&) = delete;
    virtual ~Removable() {
        MarkRemoved();
        if (block) Release(block);
    }

    bool IsRemoved() const { return removed; }

  protected:
    // Removed nodes and their components are marked at once, but freed only at the end of the game step (Stage.h).
    void MarkRemoved() {
        removed = true;
        if (block) block->alive = false;
    }

  private:
    friend class RefBase;
    struct ControlBlock {
        uint32_t refCount = 1;  // the target itself counts as one
        bool alive = true;
    };
    // If this were inlined, g++ 12 would give a false warning.
    [[gnu::noinline]] static void Release(ControlBlock* block) {
        if (--block->refCount == 0) delete block;
    }
    ControlBlock* block = nullptr;  // created by the first Ref
    bool removed = false;
};

class RefBase {
  protected:
    RefBase() = default;
    explicit RefBase(Removable* target) {
        if (!target) return;
        if (!target->block) target->block = new Removable::ControlBlock{.alive = !target->removed};
        block = target->block;
        ++block->refCount;
    }
    RefBase(const RefBase& other) : block(other.block) {
        if (block) ++block->refCount;
    }
    RefBase& operator=(const RefBase& other) {
        RefBase copy(other);
        std::swap(block, copy.block);
        return *this;
    }
    ~RefBase() {
        if (block) Removable::Release(block);
    }
    bool IsAlive() const { return block && block->alive; }

  private:
    Removable::ControlBlock* block = nullptr;
};

template <class T>
class Ref : private RefBase {
  public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : RefBase(object), target(object) {}
    Ref(T& object) : Ref(&object) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : Ref(other.Get()) {}

    T* Get() const { return IsAlive() ? target : nullptr; }
    explicit operator bool() const { return IsAlive(); }
    T& operator*() const { return *operator->(); }
    T* operator->() const {
        if (!IsAlive())
            throw std::logic_error("dereferenced a Ref that is empty or whose target has been removed");
        return target;
    }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

  private:
    T* target = nullptr;
};
