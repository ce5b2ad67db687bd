using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>The offers of the newspaper: its purchase slots in two columns, each at a place of its own.</summary>
public sealed class NewspaperShopManager : UIObject
{
    const int Columns = 2;

    static readonly Vector2 spacing = new(16, 14);

    readonly UIObject[] freeSpaces;             // printed in place of the slots that are still hidden

    /// <param name="purchaseWindow">The window that reveals what was bought.</param>
    public NewspaperShopManager(PurchaseWindowUIHandler purchaseWindow) : base("Offers")
    {
        var shop = CMSManager.Get<ShopTemplate>("shop_Newspaper");
        purchaseSlots =
        [
            .. shop.slots.Select((slot, index) =>
                new PurchaseSlot(slot, shop.shopCharacter, purchaseWindow) { EmptyWording = index }),
        ];
        freeSpaces = [.. Enumerable.Range(0, purchaseSlots.Length).Select(CreateFreeSpace)];

        var pitch = Coupon.CouponSize + spacing;
        int rows = (purchaseSlots.Length + Columns - 1) / Columns;
        Size = pitch * new Vector2(Columns, rows) - spacing;
        foreach (var (i, slot) in purchaseSlots.Index())
        {
            Place(slot);
            Place(freeSpaces[i]);

            void Place(UIObject element)
            {
                element.Anchor = Anchors.TopLeft;
                element.Offset = pitch * new Vector2(i % Columns, -(i / Columns));
                Add(element);
            }
        }

        purchaseSlots.FirstOrDefault()?.Navigatable.selectOnEnable = true;
        Add(new Member(this, purchaseWindow));
    }

    public PurchaseSlot[] purchaseSlots { get; }

    /// <summary>Creates a coupon without an offer. Neighbours have different wordings.</summary>
    static Image CreateFreeSpace(int index) => new("kit/coupon-sold")
    {
        Size = Coupon.CouponSize, IsHitTarget = false,
        Children = [Coupon.CreateEmptyText(Text.Computed(() => Coupon.NoOffer.Resolve(index)))],
    };

    /// <summary>The part of the page that draws the offers of a new day, so that they are saved with it.</summary>
    sealed class Member(NewspaperShopManager shop, PurchaseWindowUIHandler purchaseWindow) : NewspaperMember
    {
        public override void UpdateData()
        {
            foreach (var slot in shop.purchaseSlots)
            {
                if (slot.Active) slot.GetOrInitData();
            }
        }

        public override void UpdateDisplay()
        {
            foreach (var (slot, freeSpace) in shop.purchaseSlots.Zip(shop.freeSpaces))
            {
                slot.ApplyIfActive();
                freeSpace.Active = !slot.Active;
            }

            purchaseWindow.Prepare(
                from slot in shop.purchaseSlots
                where slot.myPurchasableObjectInstance is { bought: false }
                select slot.myPurchasableObjectInstance);
        }
    }
}
