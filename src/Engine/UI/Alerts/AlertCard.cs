namespace Engine;

/// <summary>The card of an <see cref="Alert"/>: title, text and buttons, which any device can reach.</summary>
sealed class AlertCard : SolidRectangle
{
    static readonly Colour scrim = "#2E2A3AB0", paper = "#FFF8EA", ink = "#2E2A3A", sand = "#E9D8B8", edge = "#CDB48A", chosen = "#F2B541";
    static readonly Picture round = Picture.Parse("alert", """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40" data-slice="16 16 16 16"><rect width="40" height="40" rx="12" fill="#FFFFFF"/></svg>
        """);

    readonly Choice[] choices;

    public AlertCard(Text title, Text text, AlertButton[] buttons, Action<AlertButton> close)
    {
        (Anchor, Colour, IsHitTarget) = (Anchors.Fill, scrim, true);
        choices = [.. buttons.Select(button => new Choice(button.Label) { OnSubmit = () => close(button) })];
        Add(new Sheet(paper)
        {
            MinSize = new(640, 0),
            Children =
            [
                new Column
                {
                    Size = new(640, Auto), Padding = new(44, 36), Spacing = 18, Align = Anchors.StretchTop,
                    Children =
                    [
                        Words(title, 34, FontWeight.ExtraBold),
                        Words(text, 28, FontWeight.Medium),
                        new UIObject { Height = 6 },
                        new Row { Spacing = 16, Align = Anchors.Right, Children = choices },
                    ],
                },
            ],
        });
        Add(new Modal());
        Add(new AlertInput(choices));
    }

    static Label Words(Text text, float size, FontWeight weight) =>
        new(text) { FontSize = size, Weight = weight, Colour = ink, Align = Anchors.Top };

    /// <summary>A piece of card in one colour.</summary>
    sealed class Sheet(Colour colour) : UIObject
    {
        protected internal override void Draw(UIBatcher painter)
        {
            painter.Draw(round, Rectangle with { Y = Rectangle.Y - 8 }, edge);
            painter.Draw(round, Rectangle, colour);
        }
    }

    sealed class Choice : Button
    {
        const float Border = 4;

        public Choice(Text label) : base(label.Resolve(variant: 0))
        {
            (Height, MinSize, Grow) = (68, new(160, 0), 1);
            Add(Words(label, 28, FontWeight.Bold));
        }

        protected override void OnStateChanged() => RequestRedraw();
        protected override float MeasureWidth() => base.MeasureWidth() + 56;

        protected internal override void Draw(UIBatcher painter)
        {
            var (outer, isChosen) = (Rectangle, State != ControlState.Normal);
            painter.Draw(round, outer, isChosen ? ink : edge);
            painter.Draw(round, new(outer.X + Border, outer.Y + Border, outer.Width - 2 * Border, outer.Height - 2 * Border), isChosen ? chosen : sand);
        }
    }
}
