namespace Engine;

/// <summary>
/// What the reader of an asset's JSON has to know and to remember: the other assets, its place in the text, and what
/// must be checked once all assets are complete. Those are the <see cref="ICrossValidatable"/> parts, and the references
/// that may not lead back to the asset.
/// </summary>
/// <param name="assetLocation">The asset's file and name, as error messages show them.</param>
/// <param name="findAsset">Resolves a reference, given the expected type and the asset's name.</param>
sealed class AssetContext(Asset asset, string assetLocation, Func<Type, string, Asset> findAsset)
{
    readonly List<(ICrossValidatable Part, string Location)> parts = [];
    readonly List<((string Member, object? Value) Reference, string Location)> references = [];
    readonly List<Step> path = [];

    /// <summary>The asset that is being read.</summary>
    public Asset Asset => asset;

    /// <summary>Resolves a reference to another asset, whose fields may still be unread.</summary>
    public Func<Type, string, Asset> FindAsset => findAsset;

    string CurrentLocation => assetLocation + string.Concat(path);

    public void EnterMember(string name) => path.Add(new(name, null, 0));
    public void EnterKey(string key) => path.Add(new(null, key, 0));
    public void EnterIndex(int index) => path.Add(new(null, null, index));
    public void Leave() => path.RemoveAt(path.Count - 1);

    /// <summary>
    /// Queues an object that was just deserialized, with its JSON path, if it must be validated against the other
    /// assets after loading.
    /// </summary>
    public void Add(object? value)
    {
        if (value is ICrossValidatable part) parts.Add((part, CurrentLocation));
    }

    /// <summary>Queues the value of the current member, which may hold references to other assets.</summary>
    public void AddReferences(string member, object? value) => references.Add(((member, value), CurrentLocation));

    /// <summary>Adds the queued references to a graph, and returns an error for each that closes a cycle.</summary>
    public List<ContentError> FindCycles(CycleDetector graph) =>
        FindErrors(references, reference => graph.AddReferences(reference.Member, asset, reference.Value));

    /// <summary>Validates all queued content against the loaded assets and returns the errors found.</summary>
    public List<ContentError> FindErrors(IReadOnlyDictionary<string, Asset> assets) =>
        FindErrors(parts, part => part.Validate(assets));

    static List<ContentError> FindErrors<T>(List<(T Subject, string Location)> subjects, Action<T> validate)
    {
        List<ContentError> errors = [];
        foreach (var (subject, location) in subjects)
        {
            try
            {
                validate(subject);
            }
            catch (ContentError error)
            {
                errors.Add(ContentError.At(location, error));
            }
        }
        return errors;
    }

    /// <summary>
    /// One step of the JSON path from an asset to a value in it: a member, a dictionary key or an index.
    /// </summary>
    readonly record struct Step(string? Member, string? Key, int Index)
    {
        public override string ToString() => Member is null ? $"[{Key ?? $"{Index}"}]" : $".{Member}";
    }
}
