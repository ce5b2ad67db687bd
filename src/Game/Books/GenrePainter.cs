using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Repaints pictures that are drawn in a genre's own colour with the colour that the player has chosen.
/// </summary>
public static partial class GenrePainter
{
    // A picture mixes the colour with these for its shades and lights, at most by the given amount.
    const float MaxMix = 0.8f, Tolerance = 0.02f;

    static readonly Colour[] mixers = [UIColours.Ink, UIColours.Cream];

    /// <summary>The colours in which the pictures of the genres are drawn, which are the settings' defaults.</summary>
    static readonly Dictionary<Genre, Colour> originals = [];

    /// <summary>Returns a picture as it is, or repainted if the player has changed the genre's colour.</summary>
    public static Picture Paint(this Genre genre, Picture picture)
    {
        if (!genre.IsReal() || SettingsManager.Instance is not { } settings) return picture;

        if (!originals.TryGetValue(genre, out var original))
            originals[genre] = original = settings.FindDefault(genre.ToSettingID())!;

        var chosen = genre.ToColor();
        return chosen == original ? picture : Repaint(picture, original, chosen);
    }

    static Picture Repaint(Picture picture, Colour original, Colour chosen)
    {
        return picture.Edit(chosen.ToHexString(), svg => HexColour().Replace(svg, Replace));

        string Replace(Match match) => Repaint((Colour)match.Value, original, chosen).ToHexString();
    }

    /// <summary>Returns a colour with its share of the original replaced by another colour.</summary>
    static Colour Repaint(Colour colour, Colour original, Colour chosen)
    {
        foreach (var mixer in mixers)
        {
            var path = (mixer - original).AsVector;
            var fromOriginal = (colour - original).AsVector;
            float mix = Math.Clamp(Vector4.Dot(fromOriginal, path) / path.LengthSquared(), 0, MaxMix);
            if (Vector4.Distance(fromOriginal, mix * path) < Tolerance) return Colour.Lerp(chosen, mixer, mix);
        }
        return colour;
    }

    [GeneratedRegex("#[0-9A-Fa-f]{6}(?![0-9A-Fa-f])")]
    private static partial Regex HexColour();
}
