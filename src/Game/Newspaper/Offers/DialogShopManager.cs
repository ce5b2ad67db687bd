using Engine;
using Framework;

namespace Game;

/// <summary>
/// The small shop that a character can open in the middle of a dialogue, with a row of offers. The dialogue goes on
/// when the player closes it.
/// </summary>
public sealed class DialogShopManager(PurchaseSlot[] saleSlots) : SetupableBehaviour
{
    const int defaultSlotCount = 3;
    const int NotChosen = -1;

    readonly ScriptableToggle openToggle = CMSManager.Get<ScriptableToggle>("toggle_DialogShop Open Closed");

    int _currentSlotCount = NotChosen;

    /// <summary>The shop inside dialogues, or null while the UI is not loaded.</summary>
    public static DialogShopManager? dialogShopManager { get => field.Alive; private set; }

    /// <summary>Raised when the shop opens or closes.</summary>
    public event Action? OnOpenChanged;

    /// <summary>Whether the shop is open. The dialogue goes on when this becomes false.</summary>
    public bool IsOpen
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            openToggle.SetState(value);
            OnOpenChanged.InvokeSafely(this);
        }
    }

    /// <summary>Puts a character's offers into the slots.</summary>
    public void SetupShop(Character character)
    {
        ChooseSlotCount();
        foreach (var (i, slot) in saleSlots.Index())
        {
            slot.shopCharacter = character;
            slot.Active = i < _currentSlotCount;
        }
    }

    /// <summary>Lowers the prices of a character's offers by a fraction. Each stays as low as long as it is on sale.</summary>
    public void Discount(Character character, float fraction)
    {
        SetupShop(character);
        foreach (var slot in saleSlots.Take(_currentSlotCount)) slot.Discount(fraction);
    }

    /// <summary>
    /// Hands the slots back to the character of the running dialogue, after the shop has been closed.
    /// </summary>
    public void DisposeShop()
    {
        if (DialogManager.Instance?.character is { } character)
        {
            foreach (var slot in saleSlots) slot.shopCharacter = character;
        }
        _currentSlotCount = NotChosen;
    }

    /// <summary>Returns whether a character would have anything to sell to the player.</summary>
    /// <param name="count">How many slots to look at, or 0 for as many as the shop has now.</param>
    public bool CouldCharacterSellSomething(Character character, int count = 0)
    {
        if (count <= 0)
        {
            ChooseSlotCount();
            count = _currentSlotCount;
        }
        return saleSlots.Take(count).Any(slot => slot.CouldSellSomething(character));
    }

    /// <summary>Sets how many slots the next shop has, or -1 for the usual number.</summary>
    public void SetSlotCountOverride(int count) => _currentSlotCount = count;

    protected override void Setup() => dialogShopManager = this;

    protected override void Dispose()
    {
        if (dialogShopManager == this) dialogShopManager = null;
        _currentSlotCount = NotChosen;
    }

    void ChooseSlotCount()
    {
        if (_currentSlotCount < 0) _currentSlotCount = defaultSlotCount;
    }
}
