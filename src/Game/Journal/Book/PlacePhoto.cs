using System.Numerics;
using Engine;

namespace Game;

/// <summary>A photograph of a place, taped into the journal a little askew.</summary>
public sealed class PlacePhoto : UIObject
{
    const float Tilt = 1;                       // degrees
    const float Border = 14;

    static readonly Vector2 size = new(696, 360);

    readonly LocationTemplate location;
    readonly Image view = new() { Size = size - new Vector2(2 * Border), IsHitTarget = false };

    public PlacePhoto(LocationTemplate location) : base("Photo")
    {
        this.location = location;
        Size = size;
        LocalAngles = new(0, 0, Tilt);
        Add(view);
        Add(new Image("kit/photo") { Anchor = Anchors.Fill, IsHitTarget = false });
        Add(CreateTape(Anchors.TopLeft, new(26, -24)));
        Add(CreateTape(Anchors.BottomRight, new(-26, 6)));
    }

    /// <summary>Shows the place as it is now.</summary>
    public void Refresh() => view.Picture = PlacePhotos.Get(location, view.Size);

    static Image CreateTape(Anchors corner, Vector2 offset) => new("kit/tape")
    {
        Anchor = corner, Pivot = new(0.5f, 0.5f), Offset = offset, Size = new(128, 42),
        LocalAngles = new(0, 0, 38), IsHitTarget = false,
    };
}
