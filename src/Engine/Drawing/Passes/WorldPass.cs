namespace Engine;

/// <summary>All solid things: their colour, and the shape that the ink follows.</summary>
sealed class WorldPass : ViewPass
{
    public override int Steps => 7;
    public override bool FollowsMotion => true;

    public override void Draw(View view)
    {
        view.World.Begin(view.Share == Share.Moving ? default(Colour?) : Colour.Clear);
        Gpu.DrawSolid();
        view.DrawWorld(isMirrored: false);
    }
}
