/*
 * Turns one SVG file into the pictures and names that the atlas needs. The attributes are cut out
 * of the root tag as plain text, without an XML parser, while the drawing is left to the program
 * rsvg-convert, whose PNG comes back through a pipe. Without data-heights the file is drawn once,
 * otherwise once for each height, with its edges scaled alike. Bad numbers and failed drawings
 * leave FromFile as std::runtime_error.
 */
#include "atlas/Drawing.h"

#include <cstdio>
#include <memory>
#include <sstream>
#include <stdexcept>

namespace {

std::string Attribute(const std::string& svg, const std::string& name) {
    const std::string element = svg.substr(0, svg.find('>', svg.find("<svg")));
    // The space in front keeps "height" from matching the end of a longer name such as
    // "line-height". An attribute is therefore found only after a space, not after a line break,
    // and only with double quotes.
    const size_t at = element.find(' ' + name + "=\"");
    if (at == std::string::npos) return {};
    const size_t start = at + name.size() + 3;
    return element.substr(start, element.find('"', start) - start);
}

std::vector<float> Numbers(const std::string& text) {
    std::istringstream in(text);
    std::vector<float> numbers;
    for (float number; in >> number;)
        numbers.push_back(number);
    // Reading stops at the first thing that is no number; only at the end of the text is that
    // fine. So "80, 56" throws because of its comma, while an empty text gives an empty list.
    if (!in.eof()) throw std::runtime_error("not a list of numbers: \"" + text + "\"");
    return numbers;
}

Edges ReadEdges(const std::string& text) {
    const std::vector<float> n = Numbers(text);
    if (n.empty()) return {};
    if (n.size() == 1) return {n[0], n[0], n[0], n[0]};
    if (n.size() != 4) throw std::runtime_error("one or four numbers wanted: \"" + text + "\"");
    return {n[0], n[1], n[2], n[3]};
}

Edges Scaled(Edges edges, float by) {
    for (float& edge : edges)
        edge *= by;
    return edges;
}

Image Render(const Files::Path& file, float zoom) {
    // The last digit of the zoom must not cost a whole, empty row: pictures are rounded up to full pixels.
    const std::string command =
        "rsvg-convert --zoom " + std::to_string(zoom * 0.999999f) + " '" + file.string() + "'";
    // If the program cannot be started, the pipe is null, the loop reads nothing, and the empty
    // data goes on to Decode.
    const std::unique_ptr<FILE, int (*)(FILE*)> pipe(popen(command.c_str(), "r"), pclose);
    Bytes png;
    uint8_t part[65536];
    for (size_t count; pipe && (count = fread(part, 1, sizeof part, pipe.get())) > 0;)
        png.insert(png.end(), part, part + count);
    std::optional<Image> image = Image::Decode(png);
    if (!image) throw std::runtime_error("rsvg-convert cannot draw it");
    image->Premultiply();
    return std::move(*image);
}

std::vector<std::string> OtherNames(const std::string& text) {
    std::vector<std::string> names;
    std::istringstream in(text);
    // Skips blanks before a name but keeps those inside it: "A, B C" gives "A" and "B C".
    for (std::string name; std::getline(in >> std::ws, name, ',');)
        names.push_back(name);
    return names;
}

} // namespace

std::vector<Drawing> Drawing::FromFile(const Files::Path& file, float pixelsPerUnit) {
    const std::string svg = Files::ReadText(file).value_or("");
    const std::string name = file.stem().string();
    const Edges border = ReadEdges(Attribute(svg, "data-border"));
    const Edges outside = ReadEdges(Attribute(svg, "data-outside"));
    std::vector<std::string> names = OtherNames(Attribute(svg, "data-also"));
    // The file's own name must be first, because names[0] is replaced for each height below.
    names.insert(names.begin(), name);

    const std::vector<float> heights = Numbers(Attribute(svg, "data-heights"));
    if (heights.empty()) return {{names, border, outside, Render(file, pixelsPerUnit)}};
    const std::vector<float> full = Numbers(Attribute(svg, "height"));
    if (full.size() != 1) throw std::runtime_error("data-heights needs a height");
    std::vector<Drawing> drawings;
    for (const float height : heights) {
        // The wanted height is that of the widget without its shadows: a drawing 100 high with 12
        // outside above and 8 below has a widget of 80, so a height of 56 gives a scale of 0.7.
        const float scale = height / (full[0] - outside[2] - outside[3]);
        names[0] = name + '-' + std::to_string(static_cast<int>(height));
        drawings.push_back(
            {names, Scaled(border, scale), Scaled(outside, scale), Render(file, pixelsPerUnit * scale)});
        // The further names went with the first height; later ones carry only their own.
        names.resize(1);
    }
    return drawings;
}
