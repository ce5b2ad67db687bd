namespace Engine;

/// <summary>All living objects, and the order in which a frame reaches them: the order in which they were switched on.</summary>
public static class World
{
    static readonly List<SceneObject> roots = [];
    static readonly List<Component> starting = [];
    static readonly IterationSafeList<Component> fixedUpdates = new(), updates = new(), lateUpdates = new();

    /// <summary>Brings a tree to life, or takes a living object away from its parent; it stays where it is.</summary>
    public static T Add<T>(T root) where T : SceneObject
    {
        if (root is { IsDestroyed: true } or { IsInWorld: true, Parent: null }) return root;
        if (root.Parent is not null) root.DetachFromParent();
        roots.Add(root);
        root.EnterWorld();
        return root;
    }

    /// <summary>The first T anywhere, inactive ones included.</summary>
    public static T? Get<T>() where T : class
    {
        foreach (var root in roots)
            if (root.GetInChildren<T>() is { } found) return found;
        return null;
    }

    /// <inheritdoc cref="SceneObject.GetAll{T}"/>
    public static List<T> GetAll<T>(bool activeOnly = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in roots) root.Collect(found, activeOnly);
        return found;
    }

    /// <summary>The first object of that name anywhere.</summary>
    public static SceneObject? Find(string name, bool activeOnly = false)
    {
        foreach (var root in roots)
            if (root.Find(name, activeOnly) is { } found) return found;
        return null;
    }

    /// <summary>Destroys everything, youngest first: what others rely on came before them.</summary>
    public static void Clear()
    {
        foreach (var root in roots.ToArray().Reverse()) root.Destroy();
    }

    internal static void FixedUpdate() => fixedUpdates.ForEach(static component => component.OnFixedUpdate());

    internal static void Update()
    {
        Start();
        updates.ForEach(static component => component.OnUpdate());
    }

    internal static void LateUpdate()
    {
        Start();                            // what was born in this frame is ready before it is first seen
        lateUpdates.ForEach(static component => component.OnLateUpdate());
    }

    internal static void RemoveRoot(SceneObject root) => roots.RemoveAt(roots.LastIndexOf(root));
    internal static void QueueStart(Component component) => starting.Add(component);

    /// <summary>Nothing for a component without per-frame callbacks.</summary>
    internal static ListHandle<Component>? RegisterUpdates(Component component, FrameCallbacks callbacks)
    {
        if (callbacks is { HasFixedUpdate: false, HasUpdate: false, HasLateUpdate: false }) return null;
        var seat = new ListHandle<Component>(component);
        if (callbacks.HasFixedUpdate) fixedUpdates.AddHandle(seat);
        if (callbacks.HasUpdate) updates.AddHandle(seat);
        if (callbacks.HasLateUpdate) lateUpdates.AddHandle(seat);
        return seat;
    }

    static void Start()
    {
        for (int i = 0; i < starting.Count; i++) starting[i].Start();      // one that starts may add others
        starting.Clear();
    }
}
