using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that defines the lighting and precipitation of one day. It names the lighting moods that apply, and at
/// which times from 0 (morning) to 1 (night); the colours themselves are in <c>moods.txt</c>.
/// </summary>
public sealed class LightGradients : Asset, IContentAtom, IWeightedAtom, IValidatable, IDestroyable
{
    /// <summary>The condition under which this lighting and weather setup can be picked for a day.</summary>
    public Conditional conditional = (Condition)true;

    /// <summary>
    /// The weight of this lighting and weather setup in the daily random pick among the available ones.
    /// </summary>
    public DynamicFloat weight = 1;

    /// <summary>
    /// The tags of the lighting moods that apply all day, in addition to those of the season and the time of day.
    /// </summary>
    public required string[] moods;

    /// <summary>The tile of rain, snow, leaves or mist that is laid over the scene, or null for clear air.</summary>
    public WeatherTile? weatherObjectTemplate;

    public bool isRaining;

    /// <summary>The ambient sound of the day's rain or wind, if any.</summary>
    public AudioEffect? sound;

    /// <summary>The audio mixer parameters that follow the time of day.</summary>
    public MixerFalloffPair[] _mixerFalloffPairs = [];

    /// <summary>
    /// The keyframes of the day's lighting: a lighting mood's tag, such as "dusk", by time of day from 0 to 1.
    /// </summary>
    public Dictionary<float, string> times = new()
    {
        [0] = "morning",
        [0.2f] = "noon",
        [0.42f] = "noon",
        [0.66f] = "dusk",                       // the last visitors leave at about 0.7
        [0.82f] = "dusk",
        [1] = "night",
    };

    /// <summary>
    /// The angular size of the light by time of day from 0 to 1, in degrees: 180 is the whole sky. A larger light casts
    /// softer shadows.
    /// </summary>
    public Curve lightAngleCurve = new([0, 100], [0.45f, 80], [1, 130]);

    /// <summary>How dark the soft shadows are, from 0 to 1, by time of day from 0 to 1.</summary>
    public Curve shadowStrengthCurve = new([0, 0.9f], [0.45f, 1], [1, 0.8f]);

    // The keyframes' moods depend on the season, so they are cached for one day.
    (float Time, Mood Mood)[] keyframes = [];
    int keyframesDay = -1;

    /// <summary>The lighting asset that was picked for today.</summary>
    public static LightGradients? currentGradient { get; internal set; }

    /// <summary>The time of day, from 0 to 1, whose lighting was applied last.</summary>
    public static float currentPosition { get; private set; }

    /// <summary>
    /// A lighting mood that replaces the daylight and the rain while the player looks at a room inside an outdoor
    /// scene, or null.
    /// </summary>
    public static Mood? IndoorMood
    {
        get;
        set
        {
            field = value;
            currentGradient?.Apply(currentPosition);
        }
    }

    public bool IsAvailable => conditional.Evaluate();

    bool IDestroyable.IsDestroyed => false;

    /// <summary>
    /// Picks today's lighting and weather setup among the available ones by weighted chance, seeded by the date.
    /// </summary>
    public static bool TryQueryThis([NotNullWhen(true)] out LightGradients? gradients) =>
        CMSManager.TryGetWeightedAtomBySeed(
            static candidate => candidate.IsAvailable,
            static candidate => candidate.GetWeight(),
            Rng.Hash(Date.Today.ToSeed()),
            out gradients);

    /// <summary>
    /// Builds the lighting values and colours for today's season, a time-of-day tag such as "dusk" and further tags. In
    /// the last days of a season they blend towards the next season.
    /// </summary>
    public static Mood MixMood(string timeTag, params string[] otherTags)
    {
        var date = Date.Today;
        return CreateMood(date.SeasonAsEnum).BlendTowards(CreateMood(date.NextSeason), date.NextSeasonBlend);

        Mood CreateMood(Date.SeasonEnum season) =>
            ModelLibrary.Moods.CreateMood([timeTag, season.ToLowerName(), .. otherTags]);
    }

    public int GetWeight() => (int)MathF.Round(weight.currentValue);

    /// <summary>
    /// Applies the scene lighting, precipitation and audio mixer parameters for a time of day from 0 to 1.
    /// </summary>
    public void Apply(float perc)
    {
        currentPosition = perc;
        if (IndoorMood is { } indoors)
        {
            ShaderManager.IsRaining = false;
            ShaderManager.ApplyMoodBlend(indoors, indoors, 0);
            return;
        }

        var (from, to, blend) = FindKeyframes(perc);
        ShaderManager.IsRaining = isRaining;
        ShaderManager.ApplyMoodBlend(from, to, blend);

        ProxyShadowRendererFeature.LightAngle = lightAngleCurve.Evaluate(perc);
        ProxyShadowRendererFeature.ShadowStrength = shadowStrengthCurve.Evaluate(perc);

        WeatherDisplayManager.densityMultiplier = ShaderManager.WeatherDensity;
        WeatherDisplayManager.fallSpeedMultiplier = ShaderManager.WeatherSpeed;
        WeatherDisplayManager.SetWeather(weatherObjectTemplate);

        foreach (var pair in _mixerFalloffPairs) pair.Apply(perc);
    }

    /// <summary>
    /// Tweens the scene's lighting linearly from the time of day that was applied last to another time of day.
    /// </summary>
    /// <param name="duration">In scaled seconds.</param>
    public Tween ApplySmooth(float to, float duration)
    {
        float from = currentPosition;
        return Tween.Run(this, duration, t => Apply(float.Lerp(from, to, t)), Easing.Linear, usesScaledTime: true);
    }

    /// <summary>
    /// Returns the blended lighting values and colours at a time of day from 0 to 1, without applying them. Allocates.
    /// </summary>
    public Mood GetMoodAt(float perc)
    {
        var (from, to, blend) = FindKeyframes(perc);
        return from.BlendTowards(to, blend);
    }

    void IValidatable.Validate()
    {
        if (times.Count < 2) throw new ContentError("'times' needs at least two entries");

        foreach (string tag in moods.Concat(times.Values))
        {
            if (!ModelLibrary.Moods.HasTag(tag)) throw new ContentError($"moods.txt has no section for '{tag}'");
        }
    }

    /// <summary>Returns the two lighting keyframes around a time of day, and the blend factor between them.</summary>
    (Mood From, Mood To, float Blend) FindKeyframes(float time)
    {
        if (keyframesDay != Date.Today.TotalDays)
        {
            keyframes = [.. times.OrderBy(pair => pair.Key).Select(pair => (pair.Key, MixMood(pair.Value, moods)))];
            keyframesDay = Date.Today.TotalDays;
        }

        int next = 1;
        while (next < keyframes.Length - 1 && keyframes[next].Time < time) next++;

        var (from, to) = (keyframes[next - 1], keyframes[next]);
        return (from.Mood, to.Mood, Math.Clamp((time - from.Time) / (to.Time - from.Time), 0, 1));
    }
}
