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
    readonly Image view = CreateView();
    readonly Image earlierView = CreateView();      // behind the photograph, until that has been taken

    public PlacePhoto(LocationTemplate location) : base("Photo")
    {
        this.location = location;
        Size = size;
        LocalAngles = new(0, 0, Tilt);
        Add(earlierView);
        Add(view);
        Add(new Image("kit/photo") { Anchor = Anchors.Fill, IsHitTarget = false });
        Add(CreateTape(Anchors.TopLeft, new(26, -24)));
        Add(CreateTape(Anchors.BottomRight, new(-26, 6)));
    }

    /// <summary>
    /// Shows the place as it is now. After a change of language, that is a photograph with signs in another language
    /// until the next loading screen.
    /// </summary>
    public void Refresh()
    {
        var photo = PlacePhotos.Get(location, view.Size);
        view.Picture = photo;
        earlierView.Picture = photo.IsRendered ? null : PlacePhotos.FindTaken(location);
    }

    static Image CreateView() => new() { Size = size - new Vector2(2 * Border), IsHitTarget = false };

    static Image CreateTape(Anchors corner, Vector2 offset) => new("kit/tape")
    {
        Anchor = corner, Pivot = new(0.5f, 0.5f), Offset = offset, Size = new(128, 42),
        LocalAngles = new(0, 0, 38), IsHitTarget = false,
    };
}
