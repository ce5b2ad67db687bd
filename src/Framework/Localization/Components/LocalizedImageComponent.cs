using Engine;

namespace Framework;

/// <summary>
/// A component that gives its image the current language's version of a picture. The text of a key is the picture's
/// address; a missing key leaves the image empty.
/// </summary>
[AttachesTo(typeof(Image))]
public sealed class LocalizedImageComponent : LocalizedComponent
{
    protected override void ApplyLocalizedProperty(string? address) =>
        ((Image)Object).Picture = address is null ? null : Picture.FromText(address);
}
