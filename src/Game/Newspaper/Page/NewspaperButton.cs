using Engine;
using Framework;

namespace Game;

/// <summary>The corner button that opens the newspaper over the current screen.</summary>
public sealed class NewspaperButton : CornerButton
{
    readonly ScriptableToggle isPaperOpen = CMSManager.Get<ScriptableToggle>("toggle_Newspaper Open Close");
    PurchaseSlot[]? slots;

    public NewspaperButton(bool hasWord = false)
        : base("Paper", "newspaper", hasWord ? Text.Key("Corner_Paper") : null, "condition_HasPaper") =>
        OnSubmit = static () => UIManager.GetScreen<NewspaperUIManager>().Open();

    protected override int CountNew()
    {
        bool hasBeenOpen = isPaperOpen.TryGetOccurence(ScriptableToggle.OC_TRUE, out var opening);
        if (hasBeenOpen && opening!.OccuredToday) return 0;

        int count = 0;
        slots ??= UIManager.GetScreen<NewspaperUIManager>().GetInChildren<NewspaperShopManager>()!.purchaseSlots;
        foreach (var slot in slots)
        {
            if (slot.myPurchasableObjectInstance is { IsNew: true }) count++;
        }
        return count;
    }
}
