using Engine;

namespace Framework;

/// <summary>
/// Everything that one item, character or day does to the game: a list of pairs, each of which says when to do what.
/// It is written inside the asset that carries it, runs at most once at a time, and describes itself to the player.
/// </summary>
public sealed class GameplayEffect : IBoostSource, ISpriteDataSource, ITooltip, IValidatable
{
    const string LineBreak = "<br>";

    static readonly List<GameplayEffect> running = [];

    /// <summary>The identifier by which timers and buttons refer to the gameplay effect.</summary>
    [Unique] public string name = "";

    public ITriggerEffectPair[] iTriggerEffectPairs = [];

    /// <summary>The traits of the carrier. Their values multiply the boosts and chances of the effects.</summary>
    public BoostableAttribute[] attributes = [];

    public LocalizedString localizableName = "";
    public bool hasDescription;
    [SwitchedBy(nameof(hasDescription))] public LocalizedString description = "";

    /// <summary>How the gameplay effect appears in the bar of running effects.</summary>
    public SpriteSourceData spriteData = new();

    /// <summary>Raised when a gameplay effect has begun to run, before its pairs start.</summary>
    public static event Action<GameplayEffect>? startedEffect;

    /// <summary>Raised when a gameplay effect has ceased to run, before its pairs stop.</summary>
    public static event Action<GameplayEffect>? stoppedEffect;

    /// <summary>The running gameplay effects, in the order in which they started.</summary>
    public static IReadOnlyList<GameplayEffect> activeEffects => running;

    /// <summary>An empty gameplay effect, as the source of effects that scripts start on their own.</summary>
    public static GameplayEffect None { get; } = new();

    /// <summary>The carrier that started the gameplay effect last, such as an item.</summary>
    public object? source { get; private set; }

    /// <summary>The stable hash of <see cref="name"/>.</summary>
    public int EffectHash => name.ToHash();

    /// <summary>The title in the current language, or the identifier if there is no title.</summary>
    public string EffectTitle => localizableName.IsKeyNullOrEmpty ? name : localizableName.GetFirstClean();

    IReadOnlyList<BoostableAttribute> IBoostSource.Attributes => attributes;

    /// <summary>Starts all pairs. If the gameplay effect is running already, only its carrier changes.</summary>
    public void Start(object? carrier)
    {
        source = carrier;
        if (running.Contains(this)) return;

        running.Add(this);
        startedEffect.InvokeSafely(this, name);

        // A pair may end the gameplay effect, as by using up its item. The rest would then never be stopped.
        foreach (var pair in iTriggerEffectPairs)
        {
            if (running.Contains(this)) pair.Start(this);
        }
    }

    /// <summary>Stops all pairs. Does nothing if the gameplay effect is not running.</summary>
    public void Dispose()
    {
        if (!running.Remove(this)) return;

        stoppedEffect.InvokeSafely(this, name);
        foreach (var pair in iTriggerEffectPairs) pair.Dispose(this);
    }

    /// <summary>Returns the attribute factor: the product of the current values of all attributes.</summary>
    public float GetModifiers() => attributes.Aggregate(1f, static (product, next) => product * next.GetValue());

    public SpriteSourceData GetData() => spriteData;

    public TooltipData GetTooltipData()
    {
        string body = "Grammar_Gameplay_Effect".Localize(
            new StaticReplacementPair("$Title", EffectTitle),
            new StaticReplacementPair("$Description", GetDescriptionOnly()),
            new StaticReplacementPair("$Effects", GetEffects()),
            new StaticReplacementPair("$Footer", GetFooter()));
        return new(EffectTitle, TrimLineBreaks(body));
    }

    /// <summary>Returns the hand-written part of the tooltip, or an empty text.</summary>
    public string GetDescriptionOnly() =>
        hasDescription ? EffectGrammar.Description(description.GetProperty()) : "";

    /// <summary>Returns the part of the tooltip in which the pairs describe themselves, or an empty text.</summary>
    public string GetEffects()
    {
        var descriptions = iTriggerEffectPairs.Select(
            pair => pair.TryGetDescription(this, out string text) ? EffectGrammar.Pair(text) : "");
        return string.Concat(descriptions).Replace(LineBreak + LineBreak, LineBreak);
    }

    /// <summary>Returns the same text for use inside the description of another gameplay effect.</summary>
    public string GetNestedEffects() => TrimLineBreaks(GetEffects());

    /// <summary>Returns the part of the tooltip that names the visible attributes, or an empty text.</summary>
    public string GetFooter() => EffectGrammar.Footer(
        string.Join(' ', from attribute in attributes where !attribute.hide select attribute.GetName()));

    /// <summary>Writes the tooltip to the log, for proofreading.</summary>
    public void LogDescription() => Log.Message(GetTooltipData().GetTooltipFormatted());

    void IValidatable.Validate()
    {
        if (attributes.Distinct().Count() < attributes.Length)
            throw new ContentError("names an attribute twice", $".{nameof(attributes)}");
    }

    /// <summary>Removes a line break at the beginning of a text, and one at its end.</summary>
    static string TrimLineBreaks(string text)
    {
        if (text.StartsWith(LineBreak, StringComparison.Ordinal)) text = text[LineBreak.Length..];
        return text.EndsWith(LineBreak, StringComparison.Ordinal) ? text[..^LineBreak.Length] : text;
    }

    /// <summary>The bar in which a running gameplay effect shows its icon, if any.</summary>
    public enum DisplayType { Hidden, Passive, Active, Permanent }
}
