/*
 * Reduces an SVG's element tree to plain markup and has that rasterised. Flatten lets SvgFlattener
 * walk the tree once, collecting shapes in one string and the gradients they refer to in another,
 * then joins the two with the gradients in front. Recolor edits colours in the finished text, and
 * Rasterise wraps the text in an <svg> of the wanted pixel size. What the walk does not know how
 * to draw makes it throw.
 */
#include "engine/render/art/SvgImage.h"

#include "engine/base/Strings.h"
#include "engine/skeleton/PuppetDrawing.h"

namespace {

constexpr int kDeepestNesting = 64;

bool IsAnyOf(std::string_view name, std::initializer_list<std::string_view> names) {
    return std::find(names.begin(), names.end(), name) != names.end();
}

bool IsGradient(const XmlElement& element) {
    return IsAnyOf(element.name, {"linearGradient", "radialGradient"});
}

// Searches depth first, starting with the element itself; of equal ids the first in the document
// wins.
const XmlElement* FindById(const XmlElement& element, std::string_view id) {
    if (const std::string* own = element.Find("id"); own && *own == id) return &element;
    for (const XmlElement& child : element.children) {
        if (const XmlElement* found = FindById(child, id)) return found;
    }
    return nullptr;
}

const std::string* FindLink(const XmlElement& element) {
    const std::string* link = element.Find("href");
    return link ? link : element.Find("xlink:href");
}

void AppendAttribute(std::string& out, std::string_view name, std::string_view value) {
    out.append(" ").append(name).append("=\"").append(value).append("\"");
}

// Serves for one Run, since both strings only grow. It holds references, so the tree has to
// outlive it.
class SvgFlattener {
public:
    SvgFlattener(const XmlElement& svg, const XmlElement& file) : svg(svg), file(file) {}

    std::string Run() {
        // Where no color is set, currentColor becomes this black, written in a form that Recolor
        // can find.
        Write(svg, "#000000", 0);
        return "<defs>" + gradients + "</defs>" + shapes;
    }

private:
    void Write(const XmlElement& element, std::string_view currentColor, int depth) {
        // A <use> that leads back to itself would otherwise recurse without end. Plain nesting
        // counts towards the same limit.
        if (depth > kDeepestNesting) element.Fail("this shape uses itself");
        if (element.name == "puppet") return element.Blame([&] { shapes += DrawPuppetAsSvg(element); });
        const bool isGroup = IsAnyOf(element.name, {"g", "svg", "symbol", "use"});
        if (!isGroup && !IsAnyOf(element.name, {"path", "rect", "circle", "ellipse", "line", "polyline", "polygon"})) {
            element.Fail(fmt::format("<{}> cannot be drawn", element.name));
        }
        // Changes only this call's copy, so the colour holds for the element and what is below it,
        // not for its siblings.
        if (const std::string* color = element.Find("color")) currentColor = *color;

        const std::string tag = isGroup ? "g" : element.name;
        shapes += "<" + tag;
        WriteAttributes(element, currentColor);
        shapes += ">";
        if (element.name == "use") WriteUsed(element, currentColor, depth);
        for (const XmlElement& child : element.children) {
            // Symbols and gradients show nothing where they stand. They are written when a <use>
            // or a paint refers to them.
            if (IsGradient(child) || IsAnyOf(child.name, {"defs", "symbol", "title", "desc"})) continue;
            Write(child, currentColor, depth + 1);
        }
        shapes += "</" + tag + ">";
    }

    void WriteUsed(const XmlElement& use, std::string_view currentColor, int depth) {
        const std::string* link = FindLink(use);
        if (!link) use.Fail("<use> needs an href");
        // The <use> has become a <g>, on which x and y have no effect, so its offset is written as
        // a transform: x="3" y="4" gives translate(3 4).
        shapes += fmt::format("<g transform=\"translate({} {})\">", use.Get<float>("x"), use.Get<float>("y"));
        // The colour in force at the <use> is passed on, so one symbol can appear in several
        // colours.
        Write(Resolve(*link, use), currentColor, depth + 1);
        shapes += "</g>";
    }

    void WriteAttributes(const XmlElement& element, std::string_view currentColor) {
        for (const auto& [name, value] : element.attributes) {
            if (IsAnyOf(name, {"clip-path", "mask", "filter"})) element.Fail(name + " cannot be drawn");
            if (const size_t start = value.find("url("); start != value.npos) {
                // In "url(#shade)" the link starts at 4 and the bracket is at 10, which leaves the
                // six characters "#shade".
                const size_t link = start + std::string_view("url(").size();
                WriteGradient(Resolve(value.substr(link, value.find(')', link) - link), element));
            }
            // A shape used twice would repeat its id, and with each <use> expanded nothing refers
            // to it any more.
            if (name != "id") AppendAttribute(shapes, name, value == "currentColor" ? currentColor : value);
        }
    }

    void WriteGradient(const XmlElement& gradient) {
        if (!IsGradient(gradient)) gradient.Fail("only a gradient can be used as paint");
        // Several shapes may share a gradient, but its id must be defined once.
        if (written.Contains(&gradient)) return;
        written.push_back(&gradient);
        const std::string* link = FindLink(gradient);
        // A gradient without children borrows the stops of the one it links to, and keeps its own
        // attributes.
        const XmlElement& stops = link && gradient.children.empty() ? Resolve(*link, gradient) : gradient;

        // The rasteriser understands fractions of the shape's box only as percentages.
        const bool fractions = gradient.Get<std::string>("gradientUnits") != "userSpaceOnUse";
        gradients += "<" + gradient.name;
        for (const auto& [name, value] : gradient.attributes) {
            // 0.25 becomes "25%". The id is left out, since one like "5" would turn into "500%"
            // and its shapes would no longer find it.
            const auto number = fractions && name != "id" ? Strings::TryParse<float>(value) : std::nullopt;
            AppendAttribute(gradients, name, number ? fmt::format("{}%", *number * 100) : value);
        }
        gradients += ">";
        for (const XmlElement& stop : stops.children) {
            gradients += "<stop";
            for (const auto& [name, value] : stop.attributes) AppendAttribute(gradients, name, value);
            gradients += "/>";
        }
        gradients += "</" + gradient.name + ">";
    }

    const XmlElement& Resolve(std::string_view link, const XmlElement& user) const {
        // A link into another file has no leading '#' and ends in the failure below.
        if (link.starts_with('#')) {
            for (const XmlElement* scope : {&svg, &file}) {
                if (const XmlElement* found = FindById(*scope, link.substr(1))) return *found;
            }
        }
        user.Fail(fmt::format("there is no \"{}\" in this file", link));
    }

    const XmlElement& svg;
    const XmlElement& file;
    List<const XmlElement*> written;
    std::string gradients;
    std::string shapes;
};

}  // namespace

Vec2 SvgImage::SizeOf(const XmlElement& svg) {
    const Rect viewBox = svg.Get<Rect>("viewBox");
    const Vec2 size(svg.Get("width", viewBox.width), svg.Get("height", viewBox.height));
    // The negated test catches NaN as well as zero and negative sides.
    if (!(size.x > 0 && size.y > 0)) svg.Fail("a picture needs a width and a height");
    return size;
}

SvgImage SvgImage::Flatten(const XmlElement& svg, const XmlElement& file) {
    return {svg.Get("viewBox", Rect::FromCorners({0, 0}, SizeOf(svg))), SvgFlattener(svg, file).Run()};
}

bool SvgImage::Recolor(const Sprite::ColorMap& colors) {
    bool changed = false;
    // The search goes on behind the '#' just handled, so a new colour is not changed again, and a
    // map can swap two colours.
    for (size_t at = markup.find('#'); at != markup.npos; at = markup.find('#', at + 1)) {
        // Compares the whole colour up to its delimiter: "#ff0000" does not match the start of
        // "#ff000080".
        const size_t length = markup.find_first_of("\";) ", at) - at;
        for (const auto& [from, to] : colors) {
            if (!Strings::EqualsIgnoringCase(std::string_view(markup).substr(at, length), from)) continue;
            markup.replace(at, length, to);
            changed = true;
            break;
        }
    }
    return changed;
}

Bitmap SvgImage::Rasterise(int width, int height) const {
    // The sides were rounded up separately, so their ratio may be slightly off. With "none" the
    // drawing still fills the bitmap, with no empty strip at an edge.
    return Bitmap::DecodeSvg(
        fmt::format(R"(<svg width="{}" height="{}" viewBox="{} {} {} {}" preserveAspectRatio="none">{}</svg>)", width,
                    height, viewBox.x, viewBox.y, viewBox.width, viewBox.height, markup));
}
