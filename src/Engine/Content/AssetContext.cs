namespace Engine;

/// <summary>
/// What the reader of an asset's JSON has to know and to remember: the other assets, its place in the text, what must be
/// checked once all assets are complete, and what has to wait until a component stands in its scene. To be checked are
/// the <see cref="ICrossValidatable"/> parts, and the references that may not lead back to the asset.
/// </summary>
/// <param name="assetLocation">The asset's file and name, as error messages show them.</param>
/// <param name="loader">Knows the other assets, whose fields may still be unread.</param>
sealed class AssetContext(Asset asset, string assetLocation, ContentLoader loader)
{
    readonly List<ContentError> tolerated = [];
    readonly List<(ICrossValidatable Part, string Location)> parts = [];
    readonly List<((string Member, object? Value) Reference, string Location)> references = [];
    readonly List<SceneReference> sceneReferences = [];
    readonly List<(NameAttribute, string, string)> calledNames = [];
    readonly Queue<Action<SceneObject>> bindings = [];
    readonly List<Step> path = [];

    /// <summary>The asset that is being read.</summary>
    public Asset Asset => asset;

    /// <summary>Whether a component is being read, which can refer to the objects of its scene.</summary>
    public bool IsInComponent { get; private init; }

    /// <summary>Whether a member that cannot be read is left out where its object can do without it.</summary>
    public bool IsTolerant => loader.IsTolerant;

    /// <summary>What is wrong with the members of the asset that were left out.</summary>
    public IReadOnlyList<ContentError> Tolerated => tolerated;

    /// <summary>The names of objects in scenes that were read.</summary>
    public IReadOnlyList<SceneReference> SceneReferences => sceneReferences;

    /// <summary>The names that calls pass on, each with what it may name and where it is written.</summary>
    public IReadOnlyList<(NameAttribute Names, string Written, string Location)> CalledNames => calledNames;

    /// <summary>How many steps lead from the asset to the value that is being read.</summary>
    public int Depth => path.Count;

    string CurrentLocation => assetLocation + string.Concat(path);

    /// <summary>Resolves a reference to another asset.</summary>
    public Asset FindAsset(Type type, string name) => loader.FindAsset(type, name);

    public Asset? TryFindAsset(string name) => loader.Assets.GetValueOrDefault(name);

    /// <summary>Creates a context for reading the component at the current place.</summary>
    public AssetContext ForComponent() => new(asset, CurrentLocation, loader) { IsInComponent = true };

    /// <summary>Refers to an object of a scene. An empty name stands for that of the component.</summary>
    public SceneReference Refer(string name)
    {
        var reference = new SceneReference(name, CurrentLocation) { Source = asset };
        if (name != "") sceneReferences.Add(reference);
        return reference;
    }

    /// <summary>Notes a name that a call at the current place passes on.</summary>
    public void AddName(NameAttribute names, string written) => calledNames.Add((names, written, CurrentLocation));

    /// <summary>Queues what can only be done when the component stands in its scene.</summary>
    public void AddBinding(Action<SceneObject> bind) => bindings.Enqueue(bind);

    /// <summary>
    /// Does what was queued, for the component that is being attached to an object. If the scene lacks something, the
    /// next call goes on from there.
    /// </summary>
    public void Bind(SceneObject host)
    {
        while (bindings.TryPeek(out var bind))
        {
            bind(host);
            bindings.Dequeue();
        }
    }

    /// <summary>Queues also what must be checked in a component that has been read.</summary>
    public void Add(AssetContext component)
    {
        tolerated.AddRange(component.tolerated);
        parts.AddRange(component.parts);
        references.AddRange(component.references);
        sceneReferences.AddRange(component.sceneReferences);
        calledNames.AddRange(component.calledNames);
    }

    public void EnterMember(string name) => path.Add(new(name, null, 0));
    public void EnterKey(string key) => path.Add(new(null, key, 0));
    public void EnterIndex(int index) => path.Add(new(null, null, index));
    public void Leave() => path.RemoveAt(path.Count - 1);

    /// <summary>Notes why a member was left out, and returns to the object that lacks it.</summary>
    /// <param name="depth">The <see cref="Depth"/> at which that object was read.</param>
    public void Tolerate(ReadOnlySpan<char> member, Exception error, int depth)
    {
        path.RemoveRange(depth, path.Count - depth);
        tolerated.Add(ContentError.At($"{CurrentLocation}.{member}", error));
    }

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

    /// <summary>Validates all queued content against the loaded assets, and returns the errors found.</summary>
    public List<ContentError> FindErrors() => FindErrors(parts, part => part.Validate(loader.Assets));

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
