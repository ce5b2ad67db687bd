using Engine;

namespace Game;

/// <summary>A note on what a character does for the shop's sales while visiting it.</summary>
public sealed class ShopEffectNote : Panel
{
    readonly SmallText comment = new();
    readonly Column boosts = new() { Grow = 1, Spacing = 12, Align = Anchors.Centre };

    public ShopEffectNote() : base("Shop effect")
    {
        Kind = PanelKind.Inset;
        Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.StretchTop, Padding = new(24, 16), Spacing = 4,
            Children = [new NameText(Text.Key("Journal_While_In_Shop")) { FontSize = 26 }, comment, boosts],
        });
    }

    /// <summary>Shows the effect that the character would bring now, or hides the note if there is none.</summary>
    public void Show(Character character)
    {
        Active = CMSManager.TryGetHighestPriorityAvailableAtom<CharacterGameplayEffectAtom>(out var atom, character);
        if (atom is null) return;

        comment.Text = atom.gameplayEffect.description;
        foreach (var old in boosts.Children.ToArray()) old.Destroy();
        var effects = atom.gameplayEffect.iTriggerEffectPairs.SelectMany(static pair => pair.GetEffects());
        foreach (var boost in effects.OfType<BoostProperty>()) boosts.Add(CreateBoost(boost));
    }

    static Column CreateBoost(BoostProperty boost) => new()
    {
        Align = Anchors.Top,
        Children =
        [
            new Row
            {
                Spacing = 16, Align = Anchors.Centre,
                Children =
                [
                    new Image("icons/book") { Size = new(64, 64), IsHitTarget = false },
                    new NumberText(Text.Plain(boost.property.FormatValue(boost.value)))
                    {
                        FontSize = 50, Colour = UIColours.GoodNews, WordWrap = false,
                    },
                ],
            },
            new SmallText(Text.Computed(boost.property.GetName)) { Colour = UIColours.Ink, WordWrap = false },
        ],
    };
}
