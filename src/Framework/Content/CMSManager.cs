using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

/// <summary>
/// The content database: all assets of the game, loaded from <c>content/assets</c> at start-up. Assets are queried by
/// name, or by class and optional index keys: <c>CMSManager.GetAtomsOfType&lt;HintAtom&gt;()</c>.
/// </summary>
public static partial class CMSManager
{
    static Dictionary<string, Asset> assets = [];           // by name, in load order
    static CMSDataTree root = new();
    static AssetValue[]? values;

    /// <summary>Raised once during start-up, after every asset has been set up.</summary>
    public static event Action? OnInitialized;

    public static IReadOnlyCollection<Asset> AllAssets => assets.Values;

    /// <summary>
    /// What stands in all assets and in the catalogue of languages. It is listed at first use, which takes a while.
    /// </summary>
    public static IReadOnlyList<AssetValue> AllValues =>
        values ??= [.. AssetValue.FindIn([.. assets.Values, LocalizationManager.Languages])];

    /// <summary>The names by which the assets refer to objects of scenes and elements of screens.</summary>
    public static IReadOnlyList<SceneReference> ObjectReferences { get; private set; } = [];

    /// <summary>The names that calls in the assets pass on.</summary>
    public static IReadOnlyList<(NameAttribute Names, string Written, string Location)> CalledNames { get; private set; }
        = [];

    public static bool AreAtomsLoaded { get; private set; }
    public static bool AreAtomsSetup { get; private set; }

    /// <summary>
    /// Loads all asset files on a worker thread and indexes the assets. An error in any file fails the task, and with
    /// it the start-up, because a run loaded against partial content would lose its references. A developer's game can
    /// do with less: see <see cref="ContentMistakes"/>.
    /// </summary>
    public static async Task BuildCMSTree() => BuildCMSTree(await Task.Run(LoadAssets));

    /// <summary>Replaces the contents of the content database with the given assets and indexes them.</summary>
    public static void BuildCMSTree(IEnumerable<Asset> content)
    {
        assets = content.ToDictionary(static asset => asset.name);
        root = new();
        values = null;
        foreach (var asset in assets.Values)
        {
            root.Enqueue(asset, asset.GetType());
            (asset as IContentAtomQuery)?.SetupQuery(root);
        }

        SaveJson.FindAsset = static name => assets.GetValueOrDefault(name);
        AreAtomsLoaded = true;
    }

    /// <summary>
    /// Sets up every asset that needs it, one after the other in load order. The first failure throws and names the
    /// asset.
    /// </summary>
    public static async Task SetupCMSAtoms()
    {
        foreach (var asset in assets.Values)
        {
            try
            {
                (asset as ISetupableAtom)?.Setup();
                if (asset is IAsyncSetupableAtom waiting) await waiting.Setup();
            }
            catch (Exception error)
            {
                throw new InvalidOperationException($"{asset} cannot be set up: {error.Message}", error);
            }
        }

        AreAtomsSetup = true;
        OnInitialized.InvokeSafely(nameof(CMSManager));
    }

    /// <summary>Returns the assets that are indexed under a class and an optional key path, in load order.</summary>
    /// <param name="filter">Index keys below the class, one for each level.</param>
    public static IEnumerable<T> GetAtomsOfType<T>(params ReadOnlySpan<object> filter) where T : class =>
        GetIndexedAssets<T>(filter).OfType<T>();

    /// <summary>
    /// Returns a required asset by name and type, and throws a <see cref="ContentError"/> if it is missing.
    /// </summary>
    public static T Get<T>(string name) where T : Asset =>
        TryGetFirstByPath<T>(name, out var asset)
            ? asset
            : throw new ContentError($"there is no {typeof(T).Name} '{name}'");

    /// <summary>Looks up an asset by its exact name. Returns false if there is none or it has another type.</summary>
    public static bool TryGetFirstByPath<T>(string path, [NotNullWhen(true)] out T? result) where T : Asset
    {
        result = assets.GetValueOrDefault(path) as T;
        return result is not null;
    }

    /// <summary>
    /// Finds the available asset of a class with the highest priority. A tie goes to the first loaded.
    /// </summary>
    public static bool TryGetHighestPriorityAvailableAtom<T>(
        [NotNullWhen(true)] out T? result, params ReadOnlySpan<object> filter)
        where T : class, IContentAtom, IPriorityAtom
    {
        result = GetAtomsOfType<T>(filter)
            .Where(static atom => atom.IsAvailable)
            .MaxBy(static atom => atom.GetPriority());
        return result is not null;
    }

    static IReadOnlyList<Asset> GetIndexedAssets<T>(ReadOnlySpan<object> filter)
    {
        if (!root.TryGet(typeof(T), out var node)) return [];

        foreach (object key in filter)
        {
            if (!node.TryGet(key, out node)) return [];
        }

        return node.indices;
    }

    static IEnumerable<Asset> LoadAssets()
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies)
        {
            IsTolerant = ContentMistakes.AreTolerated,
        };

        // Assets refer to sounds and sound groups by name, so these come first.
        SoundGroups.Setup();
        ContentError.ForEach<Action>(
            [
                static () => SoundLibrary.LoadRecipes(ContentFiles.Read("sounds", "*.txt")),
                () => loader.Load(ContentFiles.Read("assets", "*.json")),
            ],
            static load => load());
        ContentMistakes.Report(loader.Tolerated);
        ObjectReferences = loader.SceneReferences;
        CalledNames = loader.CalledNames;
        return loader.Assets.Values;
    }
}
