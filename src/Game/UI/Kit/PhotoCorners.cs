using Engine;

namespace Game;

/// <summary>The four corners that hold a photograph in an album: what a gamepad acts upon lies between them.</summary>
public class PhotoCorners : Image
{
    public PhotoCorners(bool isSmall = false) : base(isSmall ? "kit/focus-small" : "kit/focus") => (Anchor, BlocksPointer) = (Anchors.Fill, false);
}
