using System.ComponentModel.DataAnnotations;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that gives the chance of a sale from the number of books of a genre on the shelves, the genre's boosts and
/// a boostable minimum and maximum.
/// </summary>
public sealed class SalesCurve : Asset
{
    public const string MAIN_SALES_CURVE = "MainSalesCurve";

    const float NoChanceUpToPercent = 1;
    const int TrialCount = ushort.MaxValue;

    /// <summary>The sale chance in percent over the number of books of one genre on the shelves.</summary>
    public required Curve animationCurve;

    /// <summary>The boosts of the sale chance in percentage points, one property for each genre in its order.</summary>
    [Length(GenreUtility.GENRE_COUNT, GenreUtility.GENRE_COUNT)] public required BoostableProperty[] _genres;

    /// <summary>A limit of the boosted sale chance, in percent.</summary>
    public required BoostableProperty minSaleChance, maxSaleChance;

    /// <summary>The main sales curve, from which all sale chances come.</summary>
    public static SalesCurve instance => CMSManager.Get<SalesCurve>(MAIN_SALES_CURVE);

    /// <summary>Returns the property through which effects raise or lower the sale chance of a genre.</summary>
    public BoostableProperty BoostableGenre(Genre genre) => _genres[(int)genre];

    /// <summary>Returns the genre whose sale chance a property raises or lowers, or <c>None</c>.</summary>
    public Genre FindGenre(BoostableProperty property) => (Genre)Array.IndexOf(_genres, property);

    /// <summary>
    /// Returns the icon of a property, which is that of the genre in the player's colour for a genre's sale chance.
    /// </summary>
    public Picture? GetIcon(BoostableProperty property)
    {
        var genre = FindGenre(property);
        return genre.IsReal() ? genre.ToSprite() : property.icon;
    }

    /// <summary>Returns the sale chance in percent of a genre with a number of books on the shelves.</summary>
    public float Evaluate(int count, Genre genre)
    {
        float percent = animationCurve.Evaluate(count);
        if (percent <= NoChanceUpToPercent) return 0;

        return ClampMinMaxPercentile(percent + BoostableGenre(genre).GetValue());
    }

    /// <summary>Returns the sale chance from 0 to 1 of a genre with a number of books on the shelves.</summary>
    public float EvaluateNormalized(int count, Genre genre) => Evaluate(count, genre) / 100;

    /// <summary>Limits a sale chance in percent to the current minimum and maximum.</summary>
    public float ClampMinMaxPercentile(float value)
    {
        float min = minSaleChance.GetValue();
        return value < min ? min : MathF.Min(value, maxSaleChance.GetValue());
    }

    /// <summary>Rolls once against a genre's sale chance as the shelves are stocked now. Nothing is sold.</summary>
    public bool SalesTest(Genre genre) =>
        Evaluate(Inventory.Instance.shelfManager.GetTotalGenreAmount(genre), genre) > Dice.RollDX(100);

    /// <summary>Rolls many times against a genre's sale chance and logs the share of wins, to tune the curve.</summary>
    public void TestGenre(Genre genre)
    {
        int wins = Enumerable.Range(0, TrialCount).Count(_ => SalesTest(genre));
        Log.Message($"{genre} leads to {wins} wins and or a {(float)wins / TrialCount:P} winrate");
    }
}
