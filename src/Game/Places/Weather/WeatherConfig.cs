using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that offers one weather for the daily weighted draw, with the days on which it is possible and its weight.
/// Neither may depend on the weather of any day, since the draw would then recurse without end.
/// </summary>
public sealed partial class WeatherConfig : Asset, ICrossValidatable
{
    public const string OC_OCCURED = "Occured";

    static bool isDrawing;

    public Weather weather;
    public Conditional weatherCondition = new();
    public DynamicFloat weatherWeight = 1;

    /// <summary>An item that stands in <see cref="weatherSlot"/> in this weather, and so runs its effects.</summary>
    public EquipableItem? weatherItem;

    public SlotReference? weatherSlot;

    /// <summary>
    /// Draws the weather of a date from all weather assets. The draw is seeded by the date and the run, so it can be
    /// used as a forecast. Returns false if no weather is possible on that date.
    /// </summary>
    public static bool TryGetWeatherOnDay(Date date, [NotNullWhen(true)] out WeatherConfig? config)
    {
        // The check at load cannot see a kind that reaches the weather through code. This prevents a stack overflow.
        if (isDrawing) throw new InvalidOperationException("a weather depends on the weather");

        isDrawing = true;
        try
        {
            return CMSManager.TryGetWeightedAtomBySeed(
                candidate => candidate.weatherCondition.EvaluateWithParameters(date),
                candidate => (int)MathF.Round(candidate.weatherWeight.GetPercentage(date)),
                Rng.Hash(date.ToSeed()),
                out config);
        }
        finally
        {
            isDrawing = false;
        }
    }

    /// <summary>
    /// Puts the weather's item into its slot, takes away those of other weathers, and notes once a day that there was
    /// such weather.
    /// </summary>
    public void Apply()
    {
        if (weatherSlot is not null) weatherItem?.PlaceAt(weatherSlot);
        foreach (var other in CMSManager.GetAtomsOfType<WeatherConfig>())
        {
            if (other.weatherItem != weatherItem && other.weatherSlot is { } slot) other.weatherItem?.RemoveFrom(slot);
        }

        bool isRecorded = this.TryGetOccurence(OC_OCCURED, out var occurence) && occurence.OccuredToday;
        if (!isRecorded) this.SetOccured(OC_OCCURED);
    }

    /// <summary>Makes this today's weather until the next day. For developers.</summary>
    public void SetAsCurrent() => WeatherManager.SetWeatherTo(this);

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets)
    {
        RefuseWeatherConditions(weatherCondition, nameof(weatherCondition));
        RefuseWeatherConditions(weatherWeight, nameof(weatherWeight));
    }

    static void RefuseWeatherConditions(IUpdatable node, string member)
    {
        if (node is WeatherCondition)
        {
            string problem = $"a weather cannot depend on the weather of any day, but uses the {node}";
            throw new ContentError(problem, $".{member}");
        }

        foreach (var child in GetChildren(node)) RefuseWeatherConditions(child, member);
    }

    static IEnumerable<IUpdatable> GetChildren(IUpdatable node) => node switch
    {
        Formula formula => FormulaFields.GetValues(formula),
        Conditional conditional => [conditional.condition],
        ScriptableConditionContainer container => [container.condition],
        _ => [],
    };
}
