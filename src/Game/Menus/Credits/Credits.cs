using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>The asset with what the credits show, from top to bottom.</summary>
public sealed class Credits : Asset
{
    /// <summary>The pictures of the people who stand around the wren, from right to left.</summary>
    public Picture[] people = [];

    public required CreditsChapter[] chapters;

    /// <summary>The last line.</summary>
    public required LocalizedString farewell;
}

/// <summary>A part of the credits: an icon, a heading, a text, and the works of others that it is about.</summary>
public sealed class CreditsChapter
{
    public required Picture icon;
    public Vector2 iconSize = new(96);
    public required LocalizedString heading, text;
    public CreditedWork[] works = [];
}

/// <summary>Something that the game ships with and that was made elsewhere, such as packages or a font.</summary>
public sealed class CreditedWork
{
    /// <summary>
    /// The names of the author's works. That of a package also stands for the packages whose names begin with it and a
    /// dot.
    /// </summary>
    public required string[] names;

    public required string author, licence;
}
