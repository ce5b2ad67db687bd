using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The offers of the shop that a character opens in a dialogue, at the top of the screen, so that the character can be
/// seen below them.
/// </summary>
public sealed class DialogShop : UIObject
{
    const float Spacing = 16, Margin = 24;
    const int VisibleSlots = 3;

    public DialogShop() : base("Shop")
    {
        Anchor = Anchors.Fill;
        var purchaseWindow = new PurchaseWindowUIHandler();
        var template = CMSManager.Get<ShopTemplate>("shop_Dialogue");
        PurchaseSlot[] slots =
            [.. template.slots.Select(slot => new PurchaseSlot(slot, template.shopCharacter, purchaseWindow))];

        var row = new ScrollView("Offers")
        {
            Anchor = Anchors.Centre, IsHorizontal = true, IsVertical = false,
            Size = new(VisibleSlots * (Coupon.CouponSize.X + Spacing) - Spacing, Coupon.CouponSize.Y),
            Content = new Row { Spacing = Spacing, Align = Anchors.Left, Children = slots },
        };
        row.Add(new NavigatableGroupScrollRect(row) { vertical = false });
        Manager = new(slots);
        Add(Manager);

        var counter = new UIObject("Counter") { Anchor = Anchors.Fill, Active = false };
        counter.Add(new Panel
        {
            Anchor = Anchors.TopLeft, Offset = new(460, -24), Size = row.Size + new Vector2(2 * Margin),
            Children = [row],
        });
        counter.Add(new TextButton(Text.Key("Dialogue_Leave_Shop"))
        {
            Anchor = Anchors.TopLeft, Offset = new(1316, -946), Width = 510, Icon = "confirm", OnSubmit = Close,
        });
        Add(counter);
        Add(purchaseWindow);
        Manager.OnOpenChanged += () =>
        {
            counter.Active = IsOpen;
            if (IsOpen) row.NormalizedPosition = Vector2.UnitY;
        };
    }

    public DialogShopManager Manager { get; }

    public bool IsOpen => Manager.IsOpen;

    void Close() => Manager.IsOpen = false;
}
