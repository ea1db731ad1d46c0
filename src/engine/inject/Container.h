#pragma once

#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Engine {

struct InjectError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// A type's name as the source spells it, for messages and logs.
template<class T>
std::string TypeName() {
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("T = ") + 4);
    return std::string(text.substr(0, text.find_first_of(";]")));
}

/// The same without namespaces.
template<class T>
std::string ShortTypeName() {
    std::string name = TypeName<T>();
    return name.substr(name.rfind(':') + 1);
}

/// Knows who gets what. A binding says how the object for a contract (a type, perhaps with a text id) is
/// made; the `Inject` members of objects that are made here fill themselves.
///
///     container.Bind<LocalizationContext>().One<LocalizationContextImpl>().Eager();
///     container.Bind<Validator>("email").Each<EmailValidator>();
///
/// A later binding for the same contract takes the place of an earlier one.
class Container {
    using Any = std::shared_ptr<void>;

    struct Provider {
        std::string name;
        std::function<Any(Container&)> make;
        bool shared = true;
        bool eager = false;
        bool making = false;
        Any one;
        std::function<void(void*)> start;
    };
    struct Contract {
        std::shared_ptr<Provider> provider;
        std::function<Any(const Any&)> cast;
    };
    using Key = std::pair<const void*, std::string>; ///< the type's `mark`, and the text id

    /// Tells types apart by its address, also those that are only declared.
    template<class T>
    inline static char mark = 0;
    template<class T>
    static Key KeyOf(const std::string& id) {
        return {&mark<std::remove_const_t<T>>, id};
    }

public:
    Container() = default;
    ~Container();
    Container(const Container&) = delete;
    Container& operator=(const Container&) = delete;

    /// What can be added to a binding.
    template<class Impl>
    class Binding {
    public:
        explicit Binding(Provider& provider) : provider(provider) {}
        /// Made by `Start`, though nobody may have asked for it.
        Binding& Eager() {
            provider.eager = true;
            return *this;
        }
        /// Made by `Start`, which then calls `start`.
        Binding& OnStart(std::function<void(Impl&)> start) {
            provider.start = [start = std::move(start)](void* object) { start(*static_cast<Impl*>(object)); };
            return Eager();
        }

    private:
        Provider& provider;
    };

    template<class First, class... Others>
    class Binder {
    public:
        /// One object for all who ask.
        template<class Impl = First>
        Binding<Impl> One() {
            return By<Impl>([](Container& c) { return c.New<Impl>(); }, true);
        }
        /// A new object for each who asks.
        template<class Impl = First>
        Binding<Impl> Each() {
            return By<Impl>([](Container& c) { return c.New<Impl>(); }, false);
        }
        /// The given object, which stays somebody else's.
        template<class Impl>
        Binding<Impl> To(Impl& object) {
            return To(std::shared_ptr<Impl>(std::shared_ptr<void>(), &object));
        }
        template<class Impl>
        Binding<Impl> To(std::shared_ptr<Impl> object) {
            return By<Impl>([object](Container&) { return object; }, true);
        }
        /// What `make` gives: once, or anew for each who asks.
        template<class Impl = First>
        Binding<Impl> By(std::function<std::shared_ptr<Impl>(Container&)> make, bool shared = true) {
            auto provider = std::make_shared<Provider>();
            provider->name = TypeName<Impl>();
            provider->shared = shared;
            provider->make = [make = std::move(make)](Container& c) -> Any { return make(c); };
            Add<First, Impl>(provider);
            (Add<Others, Impl>(provider), ...);
            return Binding<Impl>(*provider);
        }

    private:
        friend class Container;
        Binder(Container& container, std::string id) : container(container), id(std::move(id)) {}

        template<class T, class Impl>
        void Add(const std::shared_ptr<Provider>& provider) {
            container.Set(KeyOf<T>(id), {provider, [](const Any& any) -> Any {
                                             return std::shared_ptr<T>(std::static_pointer_cast<Impl>(any));
                                         }});
        }
        Container& container;
        std::string id;
    };

    /// Begins a binding for one or more contracts, which then share it.
    template<class First, class... Others>
    Binder<First, Others...> Bind(std::string id = {}) {
        return {*this, std::move(id)};
    }

    template<class T>
    std::shared_ptr<T> Get(const std::string& id = {}) {
        auto found = Find<T>(id);
        if (!found) throw InjectError("Nothing is bound for " + Describe(TypeName<T>(), id) + Path());
        return found;
    }
    /// Nothing when the contract isn't bound.
    template<class T>
    std::shared_ptr<T> Find(const std::string& id = {}) {
        return std::static_pointer_cast<T>(Resolve(KeyOf<T>(id)));
    }

    /// Makes an object that nobody bound; its `Inject` members fill themselves from here.
    template<class T, class... Args>
    std::shared_ptr<T> New(Args&&... args) {
        Scope scope(*this);
        return std::make_shared<T>(std::forward<Args>(args)...);
    }

    /// Makes the eager objects in the order of their bindings and starts them.
    void Start();
    /// Resolves every binding once. Throws for the first that can't be; meant for a test.
    void ResolveAll();

    /// The container that is making an object on this thread.
    static Container& Current();
    /// Objects made while a scope stands fill their `Inject` members from its container.
    class Scope {
    public:
        explicit Scope(Container& container) : previous(std::exchange(current, &container)) {}
        ~Scope() { current = previous; }
        Scope(const Scope&) = delete;
        Scope& operator=(const Scope&) = delete;

    private:
        Container* previous;
    };

private:
    void Set(Key key, Contract contract);
    Any Resolve(const Key& key);
    static std::string Describe(const std::string& type, const std::string& id);
    std::string Path() const;

    static thread_local Container* current;
    std::map<Key, Contract> contracts;
    std::vector<std::shared_ptr<Provider>> inOrder;
    std::vector<Provider*> making;
    std::vector<Any> made; // shared objects, in the order in which they were finished
};

} // namespace Engine
