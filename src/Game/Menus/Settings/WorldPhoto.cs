using Engine;

namespace Game;

/// <summary>
/// A photograph of the world behind the settings, on which the player sees at once what a setting changes. It shows the
/// middle of the view, pixel for pixel.
/// </summary>
sealed class WorldPhoto : UIObject
{
    const float Border = 14;

    readonly RawImage view = new() { IsHitTarget = false, Components = [new GameViewReceiver()] };

    public WorldPhoto() : base("Photo")
    {
        Add(new UIObject
        {
            Anchor = Anchors.Fill, Size = new(-2 * Border), ClipsChildren = true, Children = [view],
        });
        Add(new Image("kit/photo") { Anchor = Anchors.Fill, IsHitTarget = false });
        Add(new Fitter(this));
    }

    /// <summary>Keeps the view as large as the window, which a setting can change.</summary>
    sealed class Fitter(WorldPhoto photo) : Component
    {
        protected override void OnLateUpdate() =>
            photo.view.Size = photo.ScreenToLocal(Screen.Size) - photo.ScreenToLocal(default);
    }
}
