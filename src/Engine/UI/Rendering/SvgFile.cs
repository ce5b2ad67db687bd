using System.Drawing;
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>Reads the SVG files in <c>content/pictures</c>. Its errors name the file and the line.</summary>
public static partial class SvgFile
{
    [GeneratedRegex("""\sid=["']([^"']+)["']""")]
    static partial Regex Ids { get; }

    [GeneratedRegex("""(?:href=["']|url\(["']?)#([^"')]+)""")]
    static partial Regex References { get; }

    /// <summary>Matches the value of each attribute or style that is a colour.</summary>
    [GeneratedRegex("""(?<=[\s"';](?:fill|stroke|(?:stop|flood|lighting)-color)(?:=["']|:)\s*)[^\s"';][^"';]*""")]
    static partial Regex Colours { get; }

    /// <summary>Matches a colour that is written in numbers, and what can stand in the place of a colour.</summary>
    [GeneratedRegex(
        @"^(?:#(?:[\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})|(?:rgb|hsl|url)a?\(.*|none|inherit|currentColor)$",
        RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    static partial Regex UnnamedColour { get; }

    /// <summary>Reads an SVG picture to its end, which costs far less than to draw it.</summary>
    /// <param name="file">What error messages call the file.</param>
    /// <exception cref="ContentError">The picture is damaged.</exception>
    public static void Check(string file, string svg)
    {
        using var reader = XmlReader.Create(new StringReader(svg));
        try
        {
            ReadHeader(reader);
            RequireKnownData(reader);
            while (reader.Read())
            {
                if (reader.NodeType == XmlNodeType.Element) CheckElement(reader);
            }
            RequireIds(svg);
            RequireColours(svg);
        }
        catch (Exception error)
        {
            throw Explain(file, error, reader);
        }
    }

    /// <summary>Returns the full path of the SVG file of a named picture.</summary>
    internal static string GetPath(string picture) =>
        Path.Combine(AppContext.BaseDirectory, "content", "pictures", picture + ".svg");

    /// <summary>Reads the elements of a named picture.</summary>
    /// <exception cref="ContentError">The file is damaged.</exception>
    internal static XElement ReadElements(string picture)
    {
        try
        {
            return XElement.Load(GetPath(picture));
        }
        catch (XmlException error)
        {
            throw Explain($"pictures/{picture}.svg", error);
        }
    }

    /// <summary>Reads the size and the edges of a picture from its first element, and leaves the rest unread.</summary>
    internal static Header ReadHeader(XmlReader reader)
    {
        reader.MoveToContent();
        if (reader.LocalName != "svg") throw new FormatException($"there is <{reader.LocalName}> instead of <svg>");

        float[] viewBox = ParseNumbers(reader.GetAttribute("viewBox"));
        if (viewBox is not [var left, var top, > 0 and var width, > 0 and var height])
            throw new FormatException("<svg> needs a viewBox with left, top, width and height, such as \"0 0 64 64\"");

        var slices = ParseEdges(reader.GetAttribute("data-slice"));
        var outset = ParseEdges(reader.GetAttribute("data-outset"));
        return new(new(left, top), new(width, height), slices, outset);
    }

    /// <summary>Returns an error that says what is wrong with an SVG file, and where.</summary>
    /// <param name="reader">Where reading has ended, or null if the error is all that is known.</param>
    internal static ContentError Explain(string file, Exception error, XmlReader? reader = null)
    {
        int line = (error as XmlException)?.LineNumber ?? (reader as IXmlLineInfo)?.LineNumber ?? 0;
        string problem = error.Message.Split(" Line ")[0];
        return new(problem, line > 0 ? $"{file}({line})" : file);
    }

    static void RequireKnownData(XmlReader reader)
    {
        string[] known = ["data-slice", "data-outset"];
        for (int i = 0; i < reader.AttributeCount; i++)
        {
            reader.MoveToAttribute(i);
            if (reader.Name.StartsWith("data-", StringComparison.Ordinal) && !known.Contains(reader.Name))
                throw new FormatException($"nothing reads '{reader.Name}'{Spelling.SuggestOrList(reader.Name, known)}");
        }
        reader.MoveToElement();
    }

    static void CheckElement(XmlReader reader)
    {
        if (reader.LocalName is "text" or "image")
            throw new FormatException($"the game does not draw <{reader.LocalName}>: turn it into paths");

        bool isPath = reader.LocalName == "path";
        if (isPath && reader.GetAttribute("d") is { } data && !Contours.CanParse(data))
            throw new FormatException($"this is not valid path data: {data}");
    }

    /// <summary>Throws if a part of a picture, such as a gradient, is used but not there.</summary>
    static void RequireIds(string svg)
    {
        var ids = Ids.Matches(svg).Select(static match => match.Groups[1].Value).ToHashSet();
        var missing = References.Matches(svg).FirstOrDefault(match => !ids.Contains(match.Groups[1].Value));
        if (missing is null) return;

        string id = missing.Groups[1].Value;
        throw CreateError(svg, missing, $"nothing here has the id '{id}'{Spelling.Suggest(id, ids)}");
    }

    /// <summary>Throws if a colour is misspelled, which would be drawn as black or not at all.</summary>
    static void RequireColours(string svg)
    {
        var wrong = Colours.Matches(svg).FirstOrDefault(static match => !IsColour(match.Value.Trim()));
        if (wrong is null) return;

        string colour = wrong.Value.Trim();
        var names = Enum.GetNames<KnownColor>().Select(static name => name.ToLowerInvariant());
        string hint = Spelling.Suggest(colour, names);
        if (hint == "") hint = ": write it like #F2E8D5";
        throw CreateError(svg, wrong, $"'{colour}' is not a colour{hint}");
    }

    static bool IsColour(string text) =>
        UnnamedColour.IsMatch(text)
        || Color.FromName(text.Replace("grey", "gray", StringComparison.OrdinalIgnoreCase)).IsKnownColor;

    static XmlException CreateError(string svg, Match place, string problem) =>
        new(problem, null, svg.AsSpan(0, place.Index).Count('\n') + 1, 1);

    static Edges ParseEdges(string? text) => ParseNumbers(text) switch
    {
        [] => default,
        [var left, var top, var right, var bottom] => new(left, top, right, bottom),
        _ => throw new FormatException($"\"{text}\" is not a list of left, top, right and bottom"),
    };

    static float[] ParseNumbers(string? text)
    {
        string[] numbers = (text ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return [.. numbers.Select(number => float.Parse(number, CultureInfo.InvariantCulture))];
    }

    /// <summary>What the first element of an SVG file says about its picture, in the picture's own units.</summary>
    internal readonly record struct Header(Vector2 Origin, Vector2 Size, Edges SliceBorders, Edges Outset);
}
