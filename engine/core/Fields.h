#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdlib>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>

// Stored JSON takes its keys from the names of fields, so renaming a field changes a stored format. Each
// stored record has a test with its literal text, which says so. A record has at most 32 fields.
//
// The fields of a plain struct, by name and in order, so that its declaration is the only list of them:
//
//     struct Player { std::string name; int score; };
//     ForEachField(player, [](std::string_view name, auto& value) { ... }); // "name", then "score"
//
// The language can neither count nor name fields. But it takes as many initialisers as there are
// fields; it binds all fields at once if their number is known; and a function that has the address of
// a field as a template argument shows the name of the field in its own.
//
// A struct may derive from another and add no fields: the other one then says `using Fields = ...` with
// its own name. A field whose name would be a reserved word ends with an underscore, which is left out.
// A struct that derives from Joined has the fields of several others, one after the other.

template <class Record> struct FieldOwnerOf {
    using Type = Record;
};

template <class Record>
    requires requires { typename Record::Fields; }
struct FieldOwnerOf<Record> {
    using Type = typename Record::Fields;
};

template <class Record> using FieldOwner = typename FieldOwnerOf<std::remove_const_t<Record>>::Type;

struct AnyInitialiser {
    template <class T> operator T() const { std::abort(); } // never called
};

template <class Record, class... Initialisers> consteval std::size_t CountFields() {
    if constexpr (requires { Record {Initialisers {}..., AnyInitialiser {}}; })
        return CountFields<Record, Initialisers..., AnyInitialiser>();
    else
        return sizeof...(Initialisers);
}

template <class Record>
concept JoinedRecord = requires(Record& record) { FieldOwner<Record>::FieldsOfParts(record); };

// References to all fields.
template <class Record> constexpr auto FieldsOf(Record& record) {
    using Owner = std::conditional_t<std::is_const_v<Record>, const FieldOwner<Record>, FieldOwner<Record>>;
    Owner& fields = record;
    if constexpr (JoinedRecord<Record>) {
        return Owner::FieldsOfParts(fields);
    } else {
        constexpr std::size_t count = CountFields<FieldOwner<Record>>(); // clang-format off

        #define FIRST_16 a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p
        #define BIND(number, ...) if constexpr (count == number) { auto& [__VA_ARGS__] = fields; return std::tie(__VA_ARGS__); }
        if constexpr (count == 0) return std::tuple<>();
        BIND(1, a)
        BIND(2, a, b)
        BIND(3, a, b, c)
        BIND(4, a, b, c, d)
        BIND(5, a, b, c, d, e)
        BIND(6, a, b, c, d, e, f)
        BIND(7, a, b, c, d, e, f, g)
        BIND(8, a, b, c, d, e, f, g, h)
        BIND(9, a, b, c, d, e, f, g, h, i)
        BIND(10, a, b, c, d, e, f, g, h, i, j)
        BIND(11, a, b, c, d, e, f, g, h, i, j, k)
        BIND(12, a, b, c, d, e, f, g, h, i, j, k, l)
        BIND(13, a, b, c, d, e, f, g, h, i, j, k, l, m)
        BIND(14, a, b, c, d, e, f, g, h, i, j, k, l, m, n)
        BIND(15, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o)
        BIND(16, FIRST_16)
        BIND(17, FIRST_16, A)
        BIND(18, FIRST_16, A, B)
        BIND(19, FIRST_16, A, B, C)
        BIND(20, FIRST_16, A, B, C, D)
        BIND(21, FIRST_16, A, B, C, D, E)
        BIND(22, FIRST_16, A, B, C, D, E, F)
        BIND(23, FIRST_16, A, B, C, D, E, F, G)
        BIND(24, FIRST_16, A, B, C, D, E, F, G, H)
        BIND(25, FIRST_16, A, B, C, D, E, F, G, H, I)
        BIND(26, FIRST_16, A, B, C, D, E, F, G, H, I, J)
        BIND(27, FIRST_16, A, B, C, D, E, F, G, H, I, J, K)
        BIND(28, FIRST_16, A, B, C, D, E, F, G, H, I, J, K, L)
        BIND(29, FIRST_16, A, B, C, D, E, F, G, H, I, J, K, L, M)
        BIND(30, FIRST_16, A, B, C, D, E, F, G, H, I, J, K, L, M, N)
        BIND(31, FIRST_16, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O)
        BIND(32, FIRST_16, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P)
        #undef BIND
        #undef FIRST_16
        // clang-format on
        static_assert(count <= 32, "Add a line for this number of fields.");
    }
}

template <class Record>
constexpr std::size_t FieldCount = std::tuple_size_v<decltype(FieldsOf(std::declval<Record&>()))>;

// A place for a record that is never made: only the addresses of its fields are asked for.
template <class Record> union PlaceFor {
    constexpr PlaceFor() : nothing() {}
    constexpr ~PlaceFor() {}

    char nothing;
    Record record;
};

template <class Record> inline PlaceFor<Record> placeFor;

template <class Field> struct FieldAddress {
    const Field* address;
};

template <auto address> consteval std::string_view NameInAddress() {
    constexpr std::string_view function = __PRETTY_FUNCTION__; // ends with "record.name}]"
    constexpr std::size_t start = function.rfind('.') + 1;
    constexpr std::string_view name = function.substr(start, function.rfind('}') - start);
    return name.ends_with('_') ? name.substr(0, name.size() - 1) : name;
}

template <class Record, std::size_t index> consteval std::string_view FieldNameAt() {
    constexpr auto* address = &std::get<index>(FieldsOf(placeFor<FieldOwner<Record>>.record));
    return NameInAddress<FieldAddress<std::remove_cvref_t<decltype(*address)>> {address}>();
}

template <class Record> consteval std::array<std::string_view, FieldCount<Record>> NamesOfFields() {
    if constexpr (JoinedRecord<Record>)
        return FieldOwner<Record>::NamesOfParts();
    else
        return []<std::size_t... index>(std::index_sequence<index...>) {
            return std::array<std::string_view, sizeof...(index)> {FieldNameAt<Record, index>()...};
        }(std::make_index_sequence<FieldCount<Record>>());
}

template <class Record> constexpr auto FieldNames = NamesOfFields<Record>();

template <class Record, std::size_t index>
using FieldType =
    std::remove_reference_t<std::tuple_element_t<index, decltype(FieldsOf(std::declval<Record&>()))>>;

template <class Record> consteval std::size_t FieldIndex(std::string_view name) {
    const auto& names = FieldNames<Record>;
    return std::find(names.begin(), names.end(), name) - names.begin();
}

template <class... Parts> struct Joined : Parts... {
    template <class Record> static constexpr auto FieldsOfParts(Record& record) {
        return std::tuple_cat(FieldsOf(
            static_cast<std::conditional_t<std::is_const_v<Record>, const Parts, Parts>&>(record))...);
    }

    static consteval auto NamesOfParts() {
        std::array<std::string_view, (FieldCount<Parts> + ...)> names;
        auto end = names.begin();
        ((end = std::copy(FieldNames<Parts>.begin(), FieldNames<Parts>.end(), end)), ...);
        return names;
    }

    bool operator==(const Joined&) const = default;
};

template <class Record, class Call> constexpr void ForEachField(Record& record, Call&& call) {
    [&]<std::size_t... index>(std::index_sequence<index...>, auto fields) {
        (call(FieldNames<Record>[index], std::get<index>(fields)), ...);
    }(std::make_index_sequence<FieldCount<Record>>(), FieldsOf(record));
}
