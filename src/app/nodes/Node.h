#pragma once

#include "data/Engine.h"
#include "engine/base/Object.h"

#include <any>
#include <vector>

namespace game {

class NodeFSMGraph;
class NodePort;

// A part of a graph: a state, or a node that answers what a state asks.
class Node : public Object {
public:
    // What a connected node gets when it asks this one.
    virtual std::any GetValue(const NodePort& /*asking*/) { return {}; }

    NodeFSMGraph* graph = nullptr;
};

// Where the connections of a node begin or end. Ports are fields of their nodes:
//
//     NodePort exit{this};
class NodePort {
public:
    explicit NodePort(Node* node) : node(node) {}

    Node* FirstConnected() const { return connected.empty() ? nullptr : connected.front().Get(); }

    // The answer of the connected node. Empty when there is none, or when it answers something else.
    template<class T> T Value() const {
        auto* asked = FirstConnected();
        auto answer = asked ? asked->GetValue(*this) : std::any();
        auto* value = std::any_cast<T>(&answer);
        return value ? *value : T();
    }

    Ref<Node> node;
    std::vector<Ref<Node>> connected;    // in the order in which they were connected
};

inline void Connect(NodePort& output, NodePort& input) {
    output.connected.push_back(input.node);
    input.connected.push_back(output.node);
}

}    // namespace game
