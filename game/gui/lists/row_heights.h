#pragma once

#include <bit>
#include <vector>

/// The heights of many rows below one another. Where a row begins, and which row is where, takes the same few
/// steps in lists of any length (a binary indexed tree).
class RowHeights {
public:
    void assign(const std::vector<int>& rowHeights) {
        heights = rowHeights;
        sums.assign(heights.size() + 1, 0);
        for (size_t i = 1; i < sums.size(); ++i) {
            sums[i] += heights[i - 1];
            const size_t next = i + (i & -i);
            if (next < sums.size()) sums[next] += sums[i];
        }
    }

    int count() const { return int(heights.size()); }
    int height(int row) const { return heights[row]; }
    int total() const { return top(count()); }

    void set(int row, int height) {
        const int change = height - heights[row];
        heights[row] = height;
        for (size_t i = row + 1; i < sums.size(); i += i & -i) sums[i] += change;
    }

    /// From the top of the list to the top of the row.
    int top(int row) const {
        int sum = 0;
        for (size_t i = row; i > 0; i -= i & -i) sum += sums[i];
        return sum;
    }

    /// The first row that ends there or below; the count when the list ends above.
    int rowAt(int y) const {
        size_t row = 0;
        for (size_t step = std::bit_floor(heights.size()); step > 0; step /= 2) {
            if (row + step > heights.size() || sums[row + step] >= y) continue;
            row += step;
            y -= sums[row];
        }
        return int(row);
    }

private:
    std::vector<int> heights;
    std::vector<int> sums;  // sums[i]: of as many rows before i as the lowest bit of i says
};
