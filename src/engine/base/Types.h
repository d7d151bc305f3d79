#pragma once

#include "Record.h"

#include <concepts>
#include <deque>
#include <initializer_list>
#include <memory>

namespace engine {

// A class or enumeration that files can name. They are registered in tables:
//
//     static const TypeTable goalTypes{
//         Type::Of<AbstractLoseCondition>("Board.AbstractLoseCondition"),
//         Type::Of<MoveLoseCondition, AbstractLoseCondition>("Board.MoveLoseCondition"),
//         Type::Of<LoseConditionRecord>("Files.LoseConditionRecord").Serving<AbstractLoseCondition>(),
//         Type::Of<TileType>("Data.TileType")};
//
// A table belongs into a source file of which something else is used too, or the linker leaves it out.
class Type {
public:
    template<class T, class Base = void> static Type Of(std::string name) {
        Type type{.name = std::move(name), .id = &typeid(T)};
        if constexpr (std::is_enum_v<T>) type.enumeration = &EnumerationOf<T>;
        else type.members = &MembersOf<T>;
        if constexpr (std::is_default_constructible_v<T> && !std::is_enum_v<T>)
            type.make = []() -> void* { return new T(); };
        if constexpr (!std::is_void_v<Base>) {
            static_assert(std::derived_from<T, Base>);
            type.base = &typeid(Base);
            type.toBase = [](void* object) -> void* { return static_cast<Base*>(static_cast<T*>(object)); };
        }
        return type;
    }

    // Marks a class as the one that serves another class, and with it those derived classes that have none nearer.
    template<class Served> Type Serving() && {
        served = &typeid(Served);
        return std::move(*this);
    }

    // Null where a type has no base or serves no class, and where that other class isn't registered.
    const Type* Base() const;
    const Type* Served() const;

    bool Is(const std::type_info& ancestor) const;    // a class is itself, too

    // A new object with its defaults. Null when its class needs arguments, is abstract or is no T.
    template<class T> std::unique_ptr<T> Make() const {
        static_assert(std::has_virtual_destructor_v<T>);
        return std::unique_ptr<T>(static_cast<T*>(Make(typeid(T))));
    }

    std::string name;    // with its namespace; "Outer+Inner" when it stands in a class
    const std::type_info* id;
    const std::type_info* base = nullptr;
    const std::type_info* served = nullptr;
    Members (*members)() = nullptr;                   // null for an enumeration
    const Enumeration& (*enumeration)() = nullptr;    // null for a class
    void* (*make)() = nullptr;
    void* (*toBase)(void*) = nullptr;

private:
    void* Make(const std::type_info& ancestor) const;
};

class TypeTable {
public:
    TypeTable(std::initializer_list<Type> types);
};

using Classes = std::vector<const Type*>;

// All registered types, table by table.
const std::deque<Type>& AllTypes();

// Null for what isn't registered.
const Type* FindType(std::string_view name);
const Type* FindType(const std::type_info& id);
template<class T> const Type* FindType() { return FindType(typeid(T)); }
template<class T> const Type* TypeOf(const T& object) { return FindType(typeid(object)); }

// The Servant that serves this class, or else the one that serves the nearest of its bases.
const Type* FindServing(const Type& served, const std::type_info& servant);
template<class Servant> const Type* FindServing(const Type& served) { return FindServing(served, typeid(Servant)); }

// An object with the fields that its own class lists, whatever base it is held by.
template<class T> struct Whole {
    explicit Whole(T& object) : address(&object), members(MembersOf<std::remove_const_t<T>>()) {
        if constexpr (std::is_polymorphic_v<T>)
            if (auto* type = TypeOf(object)) {
                address = dynamic_cast<decltype(address)>(&object);
                members = type->members();
            }
    }
    std::conditional_t<std::is_const_v<T>, const void*, void*> address;
    Members members;
};

// The members of a live object by name. Objects of one class are compared by what is written of them.
//
//     Value settings = WriteMembers(condition);
//     ReadMembers(settings, otherCondition, problems);
template<class T> Value WriteMembers(const T& object) {
    Whole whole(object);
    return WriteRecord(whole.address, whole.members);
}
template<class T>
void ReadMembers(const Value& from, T& object, Problems& problems, const std::string& place = {}) {
    Whole whole(object);
    ReadRecord(from, whole.address, whole.members, problems, place);
}

// A record that is held by a pointer may be of a derived class. Its dictionary then begins with "$type": the name of
// the class and, after a comma, that of the program's code.
constexpr std::string_view typeKey = "$type";
constexpr std::string_view codeName = "Game";

void PutType(Value& record, const std::type_info& own);
std::string TypeNameIn(const Value& record);    // the class's name alone; empty when there is none

template<class T> Value WriteNamed(const T& from) {
    auto written = WriteMembers(from);
    if (typeid(from) != typeid(T)) PutType(written, typeid(from));
    return written;
}

// A new record of the class that the file names, or else of the declared one, still with its defaults. Null, and a
// problem, when there is none that fits.
template<class T> std::unique_ptr<T> MakeNamed(const Value& from, Problems& problems, const std::string& place) {
    std::unique_ptr<T> made;
    auto name = TypeNameIn(from);
    if (!from.As<Dictionary>()) return NoteMisplaced(from, problems, place), nullptr;
    if (auto* type = FindType(name)) made = type->Make<T>();
    if constexpr (std::is_default_constructible_v<T>)
        if (name.empty()) made = std::make_unique<T>();
    if (!made) problems.push_back(place + ": no class \"" + name + "\" fits here");
    return made;
}

template<class T> std::unique_ptr<T> ReadNamed(const Value& from, Problems& problems, const std::string& place) {
    auto made = MakeNamed<T>(from, problems, place);
    if (made) ReadMembers(from, *made, problems, place);
    return made;
}

template<class Pointer> struct PointerCodec {
    static constexpr bool neverNull = true;
    static Value Write(const Pointer& from) { return from ? WriteNamed(std::as_const(*from)) : Value(); }
    static void Read(const Value& from, Pointer& to, Problems& problems, const std::string& place) {
        if (auto read = ReadNamed<typename Pointer::element_type>(from, problems, place)) to = std::move(read);
    }
};
template<class T> struct Codec<std::unique_ptr<T>> : PointerCodec<std::unique_ptr<T>> {};
template<class T> struct Codec<std::shared_ptr<T>> : PointerCodec<std::shared_ptr<T>> {};

// A record that several hold together, always of exactly the declared class. It is never written as null: where there
// is none, one with its defaults is written.
template<class T> requires(!std::is_polymorphic_v<T>) struct Codec<std::shared_ptr<T>> {
    static constexpr bool neverNull = true;
    static Value Write(const std::shared_ptr<T>& from) { return engine::Write(from ? *from : T()); }
    static void Read(const Value& from, std::shared_ptr<T>& to, Problems& problems, const std::string& place) {
        if (!from.As<Dictionary>()) return NoteMisplaced(from, problems, place);
        auto read = std::make_shared<T>();
        engine::Read(from, *read, problems, place);
        to = std::move(read);
    }
};

}    // namespace engine
