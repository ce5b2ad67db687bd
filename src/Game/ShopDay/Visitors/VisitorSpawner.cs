using Engine;

namespace Game;

/// <summary>Brings the day's visitors into the scene, as children of its object.</summary>
public sealed class VisitorSpawner : Component
{
    /// <summary>Fired when the last visitor has left the shop and no other is due.</summary>
    public ScriptableEvent? onLastVisitorLeftShop;

    /// <summary>The property whose value multiplies the number of the day's visitors.</summary>
    public BoostableProperty? visitorBoostProperty;

    public static event Action<Visitor>? OnVisitorSpawned;

    /// <summary>Whether spawning has started, nobody is due, and every visitor has left the shop or is gone.</summary>
    public bool IsFinished => throw new NotImplementedException();

    public void StartSpawning(LocationTemplate template) => _ = OnVisitorSpawned;
    public void DespawnAllVisitors() => throw new NotImplementedException();
    public Visitor? CreateVisitor(VisitorTemplate template) => throw new NotImplementedException();
}

/// <summary>The ordinary visitors who are still to come today.</summary>
public sealed class VisitorStack
{
    /// <summary>Raised with the day's visitors and their multiplier before the shuffle; listeners may add more.</summary>
    public static event Action<List<VisitorTemplate>, float>? OnCollectVisitors;

    public void InitVisitorList(float multiplier) => OnCollectVisitors?.Invoke([], multiplier);
}
