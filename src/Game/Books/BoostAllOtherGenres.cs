using Engine;
using Framework;

namespace Game;

/// <summary>
/// An effect that raises or lowers the sales of all genres but some, until it is stopped. A further start does not add
/// to the boosts.
/// </summary>
public sealed class BoostAllOtherGenres
    : Effect, IStoppableEffect, IResetableEffect, IMultipliableEffect, IDescribable
{
    const string SharedProperty = "property_All Other Genres";

    /// <summary>The boost of each genre, in percentage points.</summary>
    [FormerName("percentage")] public float value;

    /// <summary>The genres that are not boosted.</summary>
    public Genre[] notGenres = [];

    readonly List<BoostObject> boosts = [];
    float currentMultiplier = 1;

    /// <summary>
    /// The boost of each genre: <see cref="value"/> times the multiplier last set by <see cref="SetMultiplier"/>. The
    /// carrier's attributes multiply it further.
    /// </summary>
    public float Value => value * currentMultiplier;

    public void SetMultiplier(float multiplier)
    {
        bool hasChanged = !multiplier.IsNearly(currentMultiplier);
        currentMultiplier = multiplier;
        if (hasChanged) UpdateBoosts();
    }

    /// <summary>Describes the boost by the one property that stands for all genres in texts.</summary>
    public string GetDescription(GameplayEffect gameplayEffect) =>
        CMSManager.TryGetFirstByPath<BoostableProperty>(SharedProperty, out var genres)
            ? genres.DescribeSingleEffect(BoostObject.CalculateBoostPercentage(value, genres, gameplayEffect))
            : "";

    public void ResetEffect(GameplayEffect gameplayEffect) => UpdateBoosts();

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        foreach (var boost in boosts) boost.Dispose();
        boosts.Clear();
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (boosts.Count > 0) return;

        foreach (var genre in GenreUtility.All.Except(notGenres))
        {
            if (!CMSManager.TryGetFirstByPath<BoostableProperty>($"property_{genre}", out var property)) continue;

            var boost = new BoostObject(Value, gameplayEffect, property);
            boosts.Add(boost);
            property.AddBoost(boost);
        }
    }

    void UpdateBoosts()
    {
        foreach (var boost in boosts) boost.Set(Value);
    }
}
