namespace Engine;

/// <summary>
/// The scene graph: holds all root objects and updates their components, in the order in which these were enabled.
/// </summary>
public static class World
{
    static readonly List<SceneObject> roots = [];
    static readonly List<Component> startQueue = [];
    static readonly IterationSafeList<Component> fixedUpdates = new(), updates = new(), lateUpdates = new();

    /// <summary>
    /// Adds a tree to the world as a root, which starts its components, and returns it. An object that has a parent is
    /// detached from it and keeps its world transform.
    /// </summary>
    public static T Add<T>(T root) where T : SceneObject
    {
        if (root is { IsDestroyed: true } or { IsInWorld: true, Parent: null }) return root;

        if (root.Parent is not null) root.DetachFromParent();
        roots.Add(root);
        root.EnterWorld();
        return root;
    }

    /// <summary>Returns the first object or component of type T in the world, active or not, or null.</summary>
    public static T? Get<T>() where T : class
    {
        foreach (var root in roots)
        {
            if (root.GetInChildren<T>() is { } match) return match;
        }
        return null;
    }

    /// <summary>Returns a new list of all objects and components of type T in the world, depth first.</summary>
    /// <param name="activeOnly">True to skip inactive objects and disabled components.</param>
    public static List<T> GetAll<T>(bool activeOnly = false) where T : class
    {
        var matches = new List<T>();
        foreach (var root in roots) root.Collect(matches, activeOnly);
        return matches;
    }

    /// <summary>Returns the first object in the world with the given name, or null.</summary>
    public static SceneObject? Find(string name, bool activeOnly = false)
    {
        foreach (var root in roots)
        {
            if (root.Find(name, activeOnly) is { } match) return match;
        }
        return null;
    }

    /// <summary>Destroys all root objects, newest first, since newer ones may depend on older ones.</summary>
    public static void Clear()
    {
        foreach (var root in roots.ToArray().Reverse()) root.Destroy();
    }

    internal static void FixedUpdate() => fixedUpdates.ForEach(static component => component.OnFixedUpdate());

    internal static void Update()
    {
        StartQueued();
        updates.ForEach(static component => component.OnUpdate());
    }

    internal static void LateUpdate()
    {
        StartQueued();                      // components added during this frame start before they are first drawn
        lateUpdates.ForEach(static component => component.OnLateUpdate());
    }

    internal static void RemoveRoot(SceneObject root) => roots.RemoveAt(roots.LastIndexOf(root));
    internal static void QueueStart(Component component) => startQueue.Add(component);

    /// <summary>
    /// Adds a component to the update lists for the callbacks it overrides. Returns the handle that removes it again,
    /// or null if it overrides none.
    /// </summary>
    internal static ListHandle<Component>? RegisterUpdates(Component component, FrameCallbacks callbacks)
    {
        if (callbacks is { HasFixedUpdate: false, HasUpdate: false, HasLateUpdate: false }) return null;

        var handle = new ListHandle<Component>(component);
        if (callbacks.HasFixedUpdate) fixedUpdates.AddHandle(handle);
        if (callbacks.HasUpdate) updates.AddHandle(handle);
        if (callbacks.HasLateUpdate) lateUpdates.AddHandle(handle);
        return handle;
    }

    static void StartQueued()
    {
        // Starting a component may queue others, which this loop reaches too.
        for (int i = 0; i < startQueue.Count; i++) startQueue[i].Start();
        startQueue.Clear();
    }
}
