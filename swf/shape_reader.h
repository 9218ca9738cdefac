#pragma once

#include "swf/inventory.h"
#include "swf/triangulator.h"

namespace swf {

/// Reads one shape: its styles, and its outlines as triangles.
class ShapeReader {
public:
    /// version: which of the four kinds of shape the file holds.
    ShapeReader(Reader& reader, Inventory& inventory, int version);
    intrusive_ptr<ShapeDefinition> read();

private:
    /// A run of edges with the same styles, numbered from 1; 0 is none.
    struct Path {
        int leftFill = 0, rightFill = 0, line = 0;
        Outline vertices;
    };
    /// A mesh before its coordinates are fitted into 16 bits.
    struct Part {
        Mesh::Kind kind;
        int style;
        std::vector<Vertex> vertices;
    };

    void readStyles();
    Fill readFill();
    void readGradient(Fill& fill, int type);
    Line readLine();
    void readEdges();
    void readStyleChange(int flags);
    void readEdge();
    void curveTo(Vertex control, Vertex end);
    void lineTo(Vertex end);
    Vertex moved(Vertex from, int dx, int dy) const;
    void startPath();
    void finishLayer();
    void fitMeshes();

    Reader& reader;
    Inventory& inventory;
    const int version;
    const bool hasAlpha;
    intrusive_ptr<ShapeDefinition> shape;

    /// Styles can be given anew within a shape; what follows lies on top.
    size_t firstFill = 0, firstLine = 0;
    int fillBits = 0, lineBits = 0;
    bool nonZero = false;
    Vertex pen;
    Path style;
    std::vector<Path> paths;
    std::vector<Part> parts;
};

}  // namespace swf
