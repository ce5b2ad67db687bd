using Engine;
using Framework;

namespace Game;

/// <summary>Which of the inventory's counters a display follows.</summary>
public enum ListenType
{
    Money,

    /// <summary>The books of one genre in storage.</summary>
    GenreStorage,

    /// <summary>The books of one genre on the shelves, or for <c>All</c> every shelved book.</summary>
    GenreShop,

    /// <summary>The books of one genre in storage and on the shelves together.</summary>
    GenreTotal,

    /// <summary>A counter that a subclass chooses.</summary>
    Custom,
}

/// <summary>
/// A component that follows one of the inventory's counters while it is enabled, and passes its changes on to the
/// components that display it.
/// </summary>
public class AintListener(ListenType type, Genre genre = Genre.Crime) : Component
{
    Action<int>? onValueChanged;
    aint[] followed = [];

    public bool ListensToMoney => type == ListenType.Money;

    /// <summary>The counter's current value, also while the component is disabled.</summary>
    public int MyValue => type == ListenType.GenreTotal ? Inventory.Instance.TotalBooks(genre) : GetMyAint();

    public void AddValueChangedListener(Action<int> listener) => onValueChanged += listener;
    public void RemoveValueChangedListener(Action<int> listener) => onValueChanged -= listener;

    /// <summary>Returns the counter to follow in the current run.</summary>
    protected virtual aint GetMyAint() => type switch
    {
        ListenType.Money => Inventory.Instance.money,
        ListenType.GenreStorage or ListenType.GenreTotal => Inventory.Instance.storage[(int)genre],
        _ => GetShelfCounter(),
    };

    /// <summary>Passes a new value on to the displays.</summary>
    protected virtual void ValueChanged(int value) => onValueChanged.InvokeSafely(value, this);

    protected override void OnEnabled()
    {
        followed = type == ListenType.GenreTotal ? [GetMyAint(), GetShelfCounter()] : [GetMyAint()];
        foreach (var counter in followed) counter.OnValueChanged += OnCounterChanged;
    }

    protected override void OnDisabled()
    {
        foreach (var counter in followed) counter.OnValueChanged -= OnCounterChanged;
    }

    void OnCounterChanged(int _) => ValueChanged(MyValue);

    aint GetShelfCounter()
    {
        var shelves = Inventory.Instance.shelfManager;
        return genre == Genre.All ? shelves.totalBooksInShop : shelves.InShelves[(int)genre];
    }
}
