namespace Engine;

/// <summary>
/// Collects the <see cref="ICrossValidatable"/> objects of one content load, each with the file and member it was read
/// from, and validates them when all assets are complete.
/// </summary>
sealed class CrossValidation
{
    readonly List<(ICrossValidatable Value, string Location)> pending = [];
    readonly List<Step> path = [];
    string assetLocation = "";

    /// <summary>
    /// Starts tracking the JSON path within the next asset, for error messages, and queues the asset if it must be
    /// validated against the other assets.
    /// </summary>
    /// <param name="location">The asset's file and name, as error messages show them.</param>
    public void BeginAsset(Asset asset, string location)
    {
        assetLocation = location;
        path.Clear();
        Add(asset);
    }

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
        if (value is ICrossValidatable validatable) pending.Add((validatable, assetLocation + string.Concat(path)));
    }

    /// <summary>Validates all queued content against the loaded assets and returns the errors found.</summary>
    public List<ContentError> Run(IReadOnlyDictionary<string, Asset> assets)
    {
        List<ContentError> errors = [];
        foreach (var (value, location) in pending)
        {
            try
            {
                value.Validate(assets);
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
