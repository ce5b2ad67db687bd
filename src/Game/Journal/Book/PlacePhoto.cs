using Engine;

namespace Game;

/// <summary>A photograph of a place, taped into the journal a little askew.</summary>
public sealed class PlacePhoto : UIObject
{
    const float Tilt = 1;                       // degrees

    public PlacePhoto(LocationTemplate location) : base("Photo")
    {
        Size = new(696, 360);
        LocalAngles = new(0, 0, Tilt);
        Add(new Image("kit/photo") { Anchor = Anchors.Fill, IsHitTarget = false });
        Add(CreateTape(Anchors.TopLeft));
        Add(CreateTape(Anchors.BottomRight));
    }

    static Image CreateTape(Anchors corner) => new("kit/tape")
    {
        Anchor = corner, Pivot = new(0.5f, 0.5f), Size = new(128, 42), LocalAngles = new(0, 0, 38), IsHitTarget = false,
    };
}
