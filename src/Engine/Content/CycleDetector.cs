namespace Engine;

/// <summary>The assets named in this field are followed further and further, so none of them may lead back.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NoCyclesAttribute : Attribute;

/// <summary>Notes who names whom in such fields. The name that closes a circle is the mistake: in play it would end the program.</summary>
sealed class CycleDetector
{
    readonly Dictionary<(string Member, Asset From), List<Asset>> named = [];

    /// <param name="value">An asset, or a list of them.</param>
    public void Add(string member, Asset from, object? value)
    {
        foreach (var to in value as IEnumerable<Asset> ?? (value is Asset one ? [one] : []))
        {
            if (FindWay(member, to, from) is { } way) throw new ContentError($"this goes round in a circle: {from.name} > {way}");
            if (!named.TryAdd((member, from), [to])) named[(member, from)].Add(to);
        }
    }

    string? FindWay(string member, Asset from, Asset goal)
    {
        if (from == goal) return goal.name;
        foreach (var next in named.GetValueOrDefault((member, from)) ?? [])
            if (FindWay(member, next, goal) is { } way) return $"{from.name} > {way}";
        return null;
    }
}
