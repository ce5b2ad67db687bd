using Engine;
using Framework;

namespace Game;

/// <summary>Keeps a label saying how many books are on the shelves, out of how many there is room for.</summary>
public sealed class StockedBooksOutOfTotalDisplay(Label output) : AintListener(ListenType.GenreShop, Genre.All)
{
    /// <summary>The label's text, with the tokens "$Fill" and "$Total".</summary>
    public LocalizedString template = "Fill_Out_Of_Total";

    /// <summary>An optional tinter, whose gradient is made to end at the capacity of the shelves.</summary>
    public AintTextTinterUI? _aintTextTinterUI;

    /// <summary>Called after each update of the label, depending on whether the shelves are full.</summary>
    public Action? totalReached, totalNotReached;

    aint totalCapacity = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        totalCapacity = Inventory.Instance.shelfManager.totalCapacity;
        totalCapacity.OnValueChanged += ApplyText;
        ApplyText(0);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        totalCapacity.OnValueChanged -= ApplyText;
    }

    protected override void ValueChanged(int value) => ApplyText(value);

    void ApplyText(int _)
    {
        if (totalCapacity <= 0) return;

        int books = MyValue;
        _aintTextTinterUI?.max = totalCapacity;
        output.Text = template.With("$Fill", books).With("$Total", totalCapacity.Value);
        base.ValueChanged(books);
        (books == totalCapacity ? totalReached : totalNotReached)?.Invoke();
    }
}
