using Engine;
using Framework;

namespace Game;

/// <summary>Reveals an item: its picture, its name and what it does.</summary>
public sealed class EquipableItemPurchasingDisplay() : PurchaseDisplayBase("Item")
{
    const float NoteWidth = 400, NoteMargin = 64, EffectSize = 25;

    RevealedPicture? picture;

    public override void Prepare(PurchasableObjectInstance offer)
    {
        if (offer.GetTemplate() is PurchasableEquipableItem { item: var item }) ShowTexts(item);
        picture = Add(new RevealedPicture(offer));
    }

    public override void StartState(PurchaseContext context)
    {
        base.StartState(context);
        context.delivery.HandOverRest();
        Prepare(context.instance);
        picture?.DropIn(SetCompleted);
    }

    public override void UpdateState(PurchaseContext context)
    {
        switch (currentState)
        {
            case PurchaseDisplayState.Closable:
                SetCompleted();
                break;

            case PurchaseDisplayState.Intro:
                currentState = PurchaseDisplayState.SkippedIntro;
                picture?.SkipToEnd();
                currentState = PurchaseDisplayState.Closable;
                break;
        }
    }

    /// <summary>Writes the item's line into the foot of the card, and what it does on a note beside it.</summary>
    void ShowTexts(EquipableItem item)
    {
        var effect = item.gameplayEffect;
        if (effect.hasDescription) Caption.Add(new BodyText(effect.description) { LargeFontSize = 34 });

        var effects = new BodyText(Text.Computed(() => effect.GetNestedEffects() + effect.GetFooter()))
        {
            FontSize = EffectSize,
        };
        Add(new Panel("Effect")
        {
            Kind = PanelKind.Card, Anchor = Anchors.Right, Offset = new(-NoteMargin, 0), Width = NoteWidth,
            Active = effects.CharacterCount > 0,
            Children =
            [
                new Column
                {
                    Anchor = Anchors.Fill, Padding = new(28, 24), Align = Anchors.StretchTop, Children = [effects],
                },
            ],
        });
    }

    /// <summary>Ends the reveal, unless the player is just skipping it.</summary>
    public void SetCompleted()
    {
        if (currentState is PurchaseDisplayState.SkippedIntro) return;

        currentState = PurchaseDisplayState.Closable;
        IsComplete = true;
    }
}
