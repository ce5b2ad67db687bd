using System.Numerics;
using Engine;

namespace Framework;

/// <summary>The looks of a background panel: grained paper, white card, dark blue, or a sunken field.</summary>
public enum PanelKind { Paper, Card, Night, Inset }

/// <summary>A nine-sliced background panel for other UI elements. It does not react to presses.</summary>
public class Panel(string name = "") : Image("kit/panel-paper", name)
{
    const float GrainMargin = 6;

    public PanelKind Kind
    {
        get;
        init
        {
            field = value;
            Picture = value switch
            {
                PanelKind.Card => "kit/panel-card",
                PanelKind.Night => "kit/panel-night",
                PanelKind.Inset => "kit/panel-inset",
                _ => "kit/panel-paper",
            };
        }
    }

    protected override void DrawAllStates(UIBatcher batcher) => Draw(batcher);

    protected override void Draw(UIBatcher batcher)
    {
        base.Draw(batcher);
        if (Kind != PanelKind.Paper) return;

        var bounds = Rectangle;
        var margin = new Vector2(GrainMargin);
        var inner = Rectangle.FromCorners(bounds.BottomLeft + margin, bounds.BottomLeft + bounds.Size - margin);
        batcher.Draw("kit/paper-grain", inner, Colour, Fit.Tile);
    }
}
