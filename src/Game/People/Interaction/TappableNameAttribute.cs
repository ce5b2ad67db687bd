using Engine;
using Framework;

namespace Game;

/// <summary>Says that a text takes the name of something that the player can tap.</summary>
public sealed class TappableNameAttribute : NameAttribute
{
    /// <summary>The doors, and whoever visits the shop. No asset has these names.</summary>
    static readonly string[] withoutAsset = ["greeting", .. GetHandles("left"), .. GetHandles("right")];

    public override string Subject => "thing to tap";

    public override IEnumerable<string> Defined =>
    [
        .. withoutAsset,
        .. CMSManager.AllAssets.OfType<ITappable>().Select(static thing => thing.TappableName).OfType<string>(),
        .. CMSManager.GetAtomsOfType<ComponentSet>()
            .Where(static set => Array.Exists(set.components, static one => one.Prototype is SelectableObject))
            .SelectMany(static set => set.objects, static (_, target) => target.Name),
    ];

    static string[] GetHandles(string door) => [$"Open_{door}", $"Close_{door}"];
}

/// <summary>An asset that puts something into a scene which the player may be able to tap.</summary>
interface ITappable
{
    /// <summary>The name by which triggers know the thing, or null if it cannot be tapped.</summary>
    string? TappableName { get; }
}
