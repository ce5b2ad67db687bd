using Engine;

namespace Game;

/// <summary>The live figure of a character in an arched frame, on the character's own colour.</summary>
public sealed class ArchedPortrait : UIObject
{
    const float FigureSize = 819;               // it stands on the foot of the frame, and reaches beyond its sides

    public ArchedPortrait(Character character) : base("Portrait")
    {
        Size = new(580, 686);
        Add(new Image("kit/arch") { Anchor = Anchors.Fill, IsHitTarget = false });
        Add(new Image("kit/arch-fill") { Anchor = Anchors.Fill, IsHitTarget = false });
        Add(new UIObject("Figure")
        {
            Anchor = Anchors.Bottom, Size = new(FigureSize, FigureSize),
            Components = [new CharacterPortraitDisplay { character = character }],
        });
    }
}
