using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the pop-ups that announce what the player has gained, in a card with its picture and the texts of its
/// tooltip.
/// </summary>
public abstract class FallbackPopUpDisplayBase : PopUpDisplayBase<ITooltip>
{
    readonly ReceivedCard card;

    /// <param name="filter">The name of the asset that decides what is announced.</param>
    protected FallbackPopUpDisplayBase(string name, string filter)
        : this(name, filter, new ReceivedCard(Text.Key("Notice_For_You")))
    {
    }

    FallbackPopUpDisplayBase(string name, string filter, ReceivedCard card) : base(name, card)
    {
        Filter = CMSManager.Get<PopUpFilter>(filter);
        this.card = card;
        card.Button.OnSubmit = Confirm;
    }

    protected PopUpFilter Filter { get; }

    protected sealed override void Setup()
    {
        Inventory.OnLocationUnlockedTemplate += OnItemAddedToQueue;
        Slots.onAddedItemToOwned += OnItemAddedToQueue;
    }

    protected sealed override void Dispose()
    {
        Inventory.OnLocationUnlockedTemplate -= OnItemAddedToQueue;
        Slots.onAddedItemToOwned -= OnItemAddedToQueue;
    }

    /// <summary>Returns whether this kind of pop-up announces something.</summary>
    protected virtual bool CanDisplayThis(ITooltip source) => true;

    protected override void ApplyElement(ITooltip source) => card.Show(source);

    void OnItemAddedToQueue(ITooltip source)
    {
        if (Filter.ifCondition.Evaluate() && CanDisplayThis(source))
            Announcements.Add(this, (Asset)source, mayInterruptTalk: true);
    }
}

/// <summary>The pop-up that announces an item which the player has received.</summary>
public sealed class ItemPopUpDisplay() : FallbackPopUpDisplayBase("ItemPopUp", "popUps_Items")
{
    protected override bool CanDisplayThis(ITooltip source) =>
        source is EquipableItem item && Filter.AllowsTags(item.HasAttribute);
}

/// <summary>The pop-up that announces a place at which the shop can open from now on.</summary>
public sealed class LocationPopUpDisplay() : FallbackPopUpDisplayBase("LocationPopUp", "popUps_Locations")
{
    /// <summary>Raised with a place when its pop-up is being shown.</summary>
    public static event Action<LocationTemplate>? OnBeganShowingLocationPopUp;

    protected override bool CanDisplayThis(ITooltip source) => source is LocationTemplate;

    protected override void ApplyElement(ITooltip source)
    {
        OnBeganShowingLocationPopUp?.Invoke((LocationTemplate)source);
        base.ApplyElement(source);
    }
}
