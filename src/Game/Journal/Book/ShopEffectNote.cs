using Engine;
using Framework;

namespace Game;

/// <summary>A note on what a character does for the shop's sales while visiting it.</summary>
public sealed class ShopEffectNote : Panel
{
    readonly SmallText comment = new()
    {
        Components = [ObjectAdjuster.ForMobileUI(new SetFontSpacingLine(-7))],
    };
    readonly Row boosts = new() { Grow = 1, Spacing = 20, Align = Anchors.Centre };

    public ShopEffectNote() : base("Shop effect")
    {
        Kind = PanelKind.Inset;
        Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.StretchTop, Padding = new(24, 16), Spacing = 4,
            Components = [ObjectAdjuster.ForMobileUI(new SetLayoutGroupPadding(new(18, 12)))],
            Children =
            [
                new NameText(Text.Key("Journal_While_In_Shop")) { FontSize = 26 }, comment, boosts,
            ],
        });
    }

    /// <summary>Shows the effect that the character would bring now, or hides the note if there is none.</summary>
    public void Show(Character character)
    {
        Active = CMSManager.TryGetHighestPriorityAvailableAtom<CharacterGameplayEffectAtom>(out var atom, character);
        if (atom is null) return;

        comment.Active = atom.gameplayEffect.hasDescription;
        comment.Text = atom.gameplayEffect.description;
        boosts.ClearChildren();
        Boost[] all = [.. atom.gameplayEffect.iTriggerEffectPairs
            .SelectMany(static pair => pair.GetEffects()).Select(Boost.Of).OfType<Boost>()];
        foreach (var boost in all) boosts.Add(CreateEntry(boost, isAlone: all.Length == 1));
    }

    /// <summary>Creates the icon of a boost, its value, and below them the name of what it raises.</summary>
    static Column CreateEntry(Boost boost, bool isAlone)
    {
        var icon = new Image(boost.Icon) { Size = new(isAlone ? 64 : 52), IsHitTarget = false };
        var value = new NumberText(Text.Computed(() => boost.Property.FormatValue(boost.Value)))
        {
            FontSize = isAlone ? 50 : 34, Colour = UIColours.GoodNews, WordWrap = false,
        };
        var name = new SmallText(Text.Computed(boost.Property.GetName))
        {
            FontSize = isAlone ? 25 : 21, Colour = UIColours.Ink, WordWrap = false,
        };
        if (!isAlone) name.Add(ObjectAdjuster.ForMobileUI(new SetEnabled(false)));          // the icon says it too
        UIObject[] figures = isAlone
            ? [new Row { Spacing = 16, Align = Anchors.Centre, Children = [icon, value] }]
            : [icon, value];
        return new() { Align = Anchors.Top, Children = [.. figures, name] };
    }

    /// <summary>What an effect raises, by how much, and the icon that stands for it.</summary>
    sealed record Boost(Picture Icon, BoostableProperty Property, float Value)
    {
        /// <summary>Returns what an effect raises, or null if it does something else.</summary>
        public static Boost? Of(Effect effect) => effect switch
        {
            BoostProperty boost => new(GetIcon(boost.property), boost.property, boost.value),
            BoostAllOtherGenres boost => new(
                "icons/all-genres", CMSManager.Get<BoostableProperty>("property_All Other Genres"), boost.value),
            _ => null,
        };

        static Picture GetIcon(BoostableProperty property)
        {
            var genre = SalesCurve.instance.FindGenre(property);
            return genre.IsReal() ? genre.ToSprite() : "icons/boost";
        }
    }
}
