using Engine;
using Framework;

namespace Game;

/// <summary>Checks the names of things that the player can tap, which triggers write as plain texts.</summary>
static class TappableNames
{
    /// <summary>The doors, and whoever visits the shop. No asset has these names.</summary>
    static readonly string[] withoutAsset = ["greeting", .. GetHandles("left"), .. GetHandles("right")];

    /// <summary>
    /// Throws a <see cref="ContentError"/>, with the nearest known spelling, if nothing with a name can ever be tapped.
    /// </summary>
    public static void Check(string name, IReadOnlyDictionary<string, Asset> assets)
    {
        var things = assets.Values.OfType<ITappable>().Select(static thing => thing.TappableName).OfType<string>();
        var attached = assets.Values.OfType<ComponentSet>()
            .Where(static set => Array.Exists(set.components, static one => one.Prototype is SelectableObject))
            .SelectMany(static set => set.objects, static (_, target) => target.Name);
        string[] names = [.. withoutAsset, .. things, .. attached];
        if (names.Contains(name)) return;

        throw new ContentError($"there is nothing to tap called '{name}'{Spelling.Suggest(name, names)}");
    }

    static string[] GetHandles(string door) => [$"Open_{door}", $"Close_{door}"];
}

/// <summary>An asset that puts something into a scene which the player may be able to tap.</summary>
interface ITappable
{
    /// <summary>The name by which triggers know the thing, or null if it cannot be tapped.</summary>
    string? TappableName { get; }
}
