#pragma once

#include <optional>
#include <string_view>
#include <vector>

// A list of game sessions as answers hold it: the way to each session leads through an "edge".

template <class Node> struct GameSessionEdge {
    static constexpr std::string_view typeName = "GameSessionEdge";

    std::optional<Node> node;

    bool operator==(const GameSessionEdge&) const = default;
};

template <class Node> struct GameSessionConnection {
    static constexpr std::string_view typeName = "GameSessionConnection";

    std::optional<std::vector<GameSessionEdge<Node>>> edges;

    // The sessions that are there, in order.
    std::vector<Node> nodes() const {
        std::vector<Node> nodes;
        if (edges)
            for (const GameSessionEdge<Node>& edge : *edges)
                if (edge.node)
                    nodes.push_back(*edge.node);
        return nodes;
    }

    bool operator==(const GameSessionConnection&) const = default;
};
