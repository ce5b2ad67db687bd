using Engine;
using Framework;

namespace Game;

/// <summary>
/// Explains a property of the shop: what its value means, and what raises or lowers it. A long list of causes takes the
/// place of the explanation. The large UI has room for the strongest causes only.
/// </summary>
public sealed class BoostedAttributeNote : Panel
{
    const int RowsBesideExplanation = 2, MostCausesInLargeUI = 6;
    const float RowHeight = 36;
    const float RoomForRows = 176;              // four rows with their spacing

    readonly Image icon = new() { Size = new(46, 46), IsHitTarget = false };
    readonly NameText title = new() { LargeFontSize = 35, WordWrap = false };
    readonly NumberText value = new() { FontSize = 30, LargeFontSize = 35, WordWrap = false };
    readonly SmallText explanation = new();
    readonly Grid causes = new() { CellSize = new(318, RowHeight), Spacing = 8, Align = Anchors.TopLeft };
    readonly PoolProvider<Row> causeRows;

    public BoostedAttributeNote() : base("Boosted property")
    {
        Kind = PanelKind.Inset;
        Size = new(JournalPage.ColumnWidth, 268);
        causeRows = new(causes, static () => new()
        {
            Spacing = 12, Align = Anchors.Left,
            Children =
            [
                new NumberText
                {
                    FontSize = 25, Width = 80, Align = Anchors.Right, WordWrap = false,
                },
                new SmallText
                {
                    Colour = UIColours.Ink, Grow = 1, Align = Anchors.Left, MinFontSize = 18, WordWrap = false,
                },
            ],
        });
        Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.StretchTop, Padding = new(28, 18), Spacing = 8,
            Children =
            [
                new Row { Spacing = 14, Align = Anchors.Left, Children = [icon, title, value] }, explanation, causes,
            ],
        });
    }

    /// <summary>The property that is explained, or null.</summary>
    public BoostableProperty? Property { get; private set; }

    /// <summary>Returns the colour in which a change of a property is written: whether it helps the player.</summary>
    public static Colour GetColour(BoostableProperty property, float percentage)
    {
        if (percentage.IsNearly(0)) return UIColours.Ink;
        return percentage > 0 != property.isCost ? UIColours.GoodNews : UIColours.Warning;
    }

    /// <summary>Explains a property, or hides the note for null.</summary>
    public void Show(BoostableProperty? property)
    {
        Property = property;
        Active = property is not null;
        if (property is null) return;

        icon.Picture = SalesCurve.instance.GetIcon(property);
        icon.Active = property.icon is not null;
        title.Text = Text.Computed(property.GetName);
        value.Text = Text.Computed(property.GetValueAsString);
        value.Colour = GetColour(property, property.GetModifierPercentage());
        explanation.Text = property.propertyDescription ?? $"{property.name}_Description";
        ShowCauses(property);
    }

    /// <summary>Lists what raises the property, and below it what lowers it.</summary>
    void ShowCauses(BoostableProperty property)
    {
        bool isLarge = SettingID.UpscaleUI.GetValue(false);
        BoostObject[] boosts =
        [
            .. property.Boosts
                .Where(static boost => !boost.GetBoostPercentage().IsNearly(0))
                .OrderByDescending(static boost => MathF.Abs(boost.GetBoostPercentage()))
                .Take(isLarge ? MostCausesInLargeUI : int.MaxValue)
                .OrderByDescending(static boost => boost.GetBoostPercentage()),
        ];

        causes.Columns = isLarge ? 1 : 2;       // a large name is too long for half a row
        int rowCount = (boosts.Length + causes.Columns - 1) / causes.Columns;
        causes.RowSpacing = MathF.Min(causes.Spacing, RoomForRows / rowCount - RowHeight);
        explanation.Active = rowCount <= RowsBesideExplanation;
        foreach (var (row, boost) in causeRows.GetAmountAndReset(boosts.Length).Zip(boosts))
        {
            float percentage = boost.GetBoostPercentage();
            var amount = (NumberText)row.Children[0];
            amount.Text = Text.Plain(property.FormatValue(percentage));
            amount.Colour = GetColour(property, percentage);
            ((SmallText)row.Children[1]).Text = Text.Computed(() => boost.GameplayEffectName);
            row.Active = true;
        }
    }
}
