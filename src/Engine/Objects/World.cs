namespace Engine;

/// <summary>All living objects, and the order in which a frame reaches them.</summary>
public static class World
{
    static readonly List<SceneObject> roots = [];
    static readonly List<Component> starting = [];
    static readonly LiveList<Component> fixedUpdates = new(), updates = new(), lateUpdates = new();

    public static T Add<T>(T root) where T : SceneObject
    {
        roots.Add(root);
        root.Enter();
        return root;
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

    public static void Clear()
    {
        foreach (var root in roots.ToArray()) root.Destroy();
    }

    internal static void Forget(SceneObject root) => roots.Remove(root);
    internal static void StartSoon(Component component) => starting.Add(component);

    internal static void Join(Component component, FrameCallbacks callbacks)
    {
        if (callbacks.Fixed) fixedUpdates.Add(component);
        if (callbacks.Update) updates.Add(component);
        if (callbacks.Late) lateUpdates.Add(component);
    }

    internal static void Leave(Component component, FrameCallbacks callbacks)
    {
        if (callbacks.Fixed) fixedUpdates.Remove(component);
        if (callbacks.Update) updates.Remove(component);
        if (callbacks.Late) lateUpdates.Remove(component);
    }

    static void Start()
    {
        for (int i = 0; i < starting.Count; i++) starting[i].Start();      // one that starts may add others
        starting.Clear();
    }
}
