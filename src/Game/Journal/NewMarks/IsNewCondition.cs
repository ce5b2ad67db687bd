using Engine;
using Framework;

namespace Game;

/// <summary>A condition that holds while an item, a place or an event is marked as new to the player.</summary>
public sealed class IsNewCondition : Condition
{
    public required INewableReference newableSource;

    protected override IEnumerable<IUpdatable> Sources => [newableSource];

    protected override bool EvaluateNonNegated(Date date) => newableSource.IsNew();
}

/// <summary>A reference from content to an asset that can be marked as new. It reports changes of the mark.</summary>
public interface INewableReference : IUpdatable
{
    bool IsNew();
}

/// <summary>Base class of the references to a markable asset of one class.</summary>
public abstract class GenericNewableReference<T> : INewableReference where T : Asset, INewable<T>
{
    public required T item;

    public bool IsNew() => item.IsNew();

    void IUpdatable.Setup(Action changed) => item.onNewnessChanged += changed;
    void IUpdatable.Dispose(Action changed) => item.onNewnessChanged -= changed;
}

/// <summary>A reference to the "new" mark of an item.</summary>
public sealed class NewableItemReference : GenericNewableReference<EquipableItem>;

/// <summary>A reference to the "new" mark of a place.</summary>
public sealed class NewableLocationReference : GenericNewableReference<LocationTemplate>;

/// <summary>A reference to the "new" mark of an event asset.</summary>
public sealed class NewableEventReference : GenericNewableReference<ScriptableEvent>;

/// <summary>A reference to the "new" mark of a challenge.</summary>
public sealed class NewableChallengeReference : GenericNewableReference<Challenge>;
