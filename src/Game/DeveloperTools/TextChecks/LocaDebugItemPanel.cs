using Engine;
using Framework;

namespace Game;

/// <summary>
/// The window that shows the tooltip and the pop-up of any thing for the shop. The player owns the thing afterwards.
/// </summary>
public sealed class LocaDebugItemPanel : LocaDebugAssetPanel<EquipableItem>
{
    readonly Tooltip tooltip = new();

    public LocaDebugItemPanel() : base("Things", "Thing")
    {
        Window.Anchor = Anchors.TopLeft;
        Window.Add(new UIObject("Tooltip") { Anchor = Anchors.TopRight, Size = default, Components = [tooltip] });
    }

    protected override void Setup() =>
        SetEntries(CMSManager.GetAtomsOfType<EquipableItem>(), static item => item.name);

    protected override void Apply(EquipableItem item)
    {
        PopUpDisplayManager.ConfirmAll();
        tooltip.SetTooltipAsset(item);
        tooltip.ShowTooltipImmediate();

        item.RemoveFromOwned();
        Announcements.OpenAtOnce(item.AddToOwned);
    }
}
