using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>
/// All content of the game, read from <c>content/assets</c> at the start. Ask for it by class, and below that by the keys it
/// is filed under: <c>CMSManager.GetAtomsOfType&lt;DialogSnippet&gt;(character)</c>.
/// </summary>
public static partial class CMSManager
{
    static Dictionary<string, Asset> assets = [];           // in the order of their files
    static CMSDataTree root = new();

    /// <summary>Everything has been set up.</summary>
    public static event Action? OnInitialized;

    public static IReadOnlyCollection<Asset> AllAssets => assets.Values;

    public static bool AreAtomsLoaded { get; private set; }
    public static bool AreAtomsSetup { get; private set; }

    /// <summary>A mistake in any file fails the start: with half of the content, saves would lose what they refer to.</summary>
    public static async Task BuildCMSTree() => BuildCMSTree(await Task.Run(Read));

    public static void BuildCMSTree(IEnumerable<Asset> content)
    {
        assets = content.ToDictionary(static asset => asset.name);
        root = new();
        foreach (var asset in assets.Values)
        {
            root.Enqueue(asset, asset.GetType());
            (asset as IContentAtomQuery)?.SetupQuery(root);
        }
        SaveJson.FindAsset = static name => assets.GetValueOrDefault(name);
        AreAtomsLoaded = true;
    }

    public static void SetupCMSAtoms()
    {
        foreach (var asset in assets.Values)
        {
            try { (asset as ISetupableAtom)?.Setup(); }
            catch (Exception error) { throw new InvalidOperationException($"{asset} cannot be set up: {error.Message}", error); }
        }
        AreAtomsSetup = true;
        OnInitialized.InvokeSafely(nameof(CMSManager));
    }

    /// <summary>In the order of their files.</summary>
    /// <param name="filter">Keys that lead further down, one a step.</param>
    public static IEnumerable<T> GetAtomsOfType<T>(params ReadOnlySpan<object> filter) where T : class => AtomsAt<T>(filter).OfType<T>();

    /// <summary>For what the game cannot do without.</summary>
    public static T Get<T>(string name) where T : Asset =>
        TryGetFirstByPath<T>(name, out var found) ? found : throw new ContentError($"there is no {typeof(T).Name} '{name}'");

    public static bool TryGetFirstByPath<T>(string path, [NotNullWhen(true)] out T? result) where T : Asset =>
        (result = assets.GetValueOrDefault(path) as T) is not null;

    /// <summary>Of equals the first.</summary>
    public static bool TryGetHighestPriorityAvailableAtom<T>([NotNullWhen(true)] out T? result, params ReadOnlySpan<object> filter)
        where T : class, IContentAtom, IPriorityAtom =>
        (result = GetAtomsOfType<T>(filter).Where(static atom => atom.IsAvailable).MaxBy(static atom => atom.GetPriority())) is not null;

    static IReadOnlyList<Asset> AtomsAt<T>(ReadOnlySpan<object> filter)
    {
        var node = root.Find(typeof(T));
        foreach (object key in filter) node = node?.Find(key);
        return node?.Atoms ?? [];
    }

    static IEnumerable<Asset> Read()
    {
        SoundGroups.Setup();                                // assets name sounds and their groups
        SoundLibrary.LoadRecipes(ContentFiles.Read("sounds", "*.txt"));
        _ = SoundLibrary.PreloadShortClips();
        var loader = new ContentLoader(typeof(CMSManager).Assembly);
        loader.Load(ContentFiles.Read("assets", "*.json"));
        return loader.Assets.Values;
    }
}
