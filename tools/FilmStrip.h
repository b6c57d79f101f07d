/*
 * Collects pictures of a movement at a steady rate and lays them out on one sheet. The caller asks
 * IsDue with the current time and, if it agrees, passes the picture to Add, which shrinks it and
 * writes its time on it; Sheet then joins what has been collected. The number of pictures is fixed
 * at the start, because the columns and with them the scale of each picture depend on it. Rows of
 * an Image count from the bottom, so both the sheet and the writing turn them round.
 */
#pragma once

#include "engine/render/Image.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <string_view>
#include <vector>

// Pictures of something that moves, each with its time, on one sheet that is read line by line.
class FilmStrip {
public:
    // The members are set in the order of their declaration, so count can use rate, and columns
    // can use count. Two seconds at 6 pictures a second give 12 pictures in 4 columns; a very
    // short time still gives one.
    FilmStrip(double start, double seconds, double newRate)
        : since(start), rate(newRate), count(std::max(1, static_cast<int>(std::lround(seconds * rate)))) {}

    bool IsDue(double time) const {
        const auto taken = static_cast<int>(pictures.size());
        // Due times follow from the number taken and not from the last picture, so delays do not
        // add up. The small allowance accepts a frame that misses its moment by rounding.
        return taken < count && time > since + taken / rate - 0.001;
    }
    void Add(const Image& picture, double time) {
        // The smallest whole factor that fits all columns into the widest sheet, rounded up. For 4
        // columns of 1920 it is 5, giving pictures 384 wide, 1536 together without the gaps.
        // Pixels left over at the right and top are dropped.
        const int times = std::max(1, (picture.width * columns + widest - 1) / widest);
        Image& small = pictures.emplace_back(picture.width / times, picture.height / times);
        for (int y = 0; y < small.height; y++)
            for (int x = 0; x < small.width; x++)
                small.At(x, y) = Mean(picture, x * times, y * times, times);
        char text[16] = "";
        std::snprintf(text, sizeof text, "%.2f", time - since);
        Write(small, text);
    }

    Image Sheet() const {
        if (pictures.empty()) return {};
        constexpr int gap = 2;
        // The first picture sets the size of every place, so all of them must be of one size.
        const int width = pictures[0].width + gap, height = pictures[0].height + gap;
        const int rows = (static_cast<int>(pictures.size()) + columns - 1) / columns;
        Image sheet(columns * width, rows * height, {255, 255, 255, 255});
        // The first row belongs at the top, which is the highest y. With 4 columns and 3 rows,
        // picture 5 goes to column 1 and to row 3 - 1 - 1 = 1 from below. The gaps keep the white
        // of the sheet.
        for (int i = 0; i < static_cast<int>(pictures.size()); i++)
            for (int y = 0; y < pictures[i].height; y++)
                std::copy_n(&pictures[i].pixels[static_cast<size_t>(y) * pictures[i].width],
                            pictures[i].width,
                            &sheet.At(i % columns * width, (rows - 1 - i / columns) * height + y));
        return sheet;
    }

private:
    static constexpr int widest = 1600; // of a sheet, in pixels

    static Color32 Mean(const Image& picture, int left, int bottom, int side) {
        int r = 0, g = 0, b = 0;
        for (int y = bottom; y < bottom + side; y++)
            for (int x = left; x < left + side; x++) {
                const Color32 one = picture.At(x, y);
                r += one.r, g += one.g, b += one.b;
            }
        // The division rounds down, and the result is opaque whatever the picture was.
        const auto mean = [=](int sum) { return static_cast<uint8_t>(sum / (side * side)); };
        return {mean(r), mean(g), mean(b), 255};
    }

    // In the top left corner.
    static void Write(Image& picture, std::string_view number) {
        constexpr int across = 3, down = 5, dot = 2;
        // Each digit is five rows of three dots, from the top down, where # is white.
        constexpr const char* digits[] = {
            "####.##.##.####", ".#.##..#..#.###", "###..#####..###", "###..####..####", "#.##.####..#..#",
            "####..###..####", "####..####.####", "###..#..#..#..#", "####.#####.####", "####.####..####"};
        // Every letter takes four dots across, the first of them an empty margin, and one more
        // margin closes the text: "0.50" is 4 * 4 * 2 + 2 = 34 pixels wide. A smaller picture cuts
        // the writing off.
        const int width = std::min((across + 1) * dot * static_cast<int>(number.size()) + dot, picture.width);
        for (int y = 0; y < std::min((down + 2) * dot, picture.height); y++)
            for (int x = 0; x < width; x++) {
                const int row = y / dot - 1, column = x / dot % (across + 1) - 1;
                // The closing margin lies past the last letter, so the index is held back to it.
                // Its column is -1 there, and isInside keeps the digits from being read.
                const char letter = number[std::min(x / dot / (across + 1), int(number.size()) - 1)];
                const bool isInside = row >= 0 && row < down && column >= 0;
                const bool isWhite =
                    isInside && (letter == '.' ? row == down - 1 && column == 1
                                               : digits[letter - '0'][row * across + column] == '#');
                const uint8_t grey = isWhite ? 255 : 0;
                picture.At(x, picture.height - 1 - y) = {grey, grey, grey, 255};
            }
    }

    const double since, rate;
    const int count, columns = static_cast<int>(std::ceil(std::sqrt(count)));
    std::vector<Image> pictures;
};
