using Engine;
using Framework;

namespace Game;

/// <summary>
/// A label that says whether the player's other machines will find the shops of this one. Hidden if the player shares
/// none.
/// </summary>
public sealed class SharingDisplay : SmallText
{
    public SharingDisplay() => Add(new Follower(this));

    public void Show(SharingState state)
    {
        Text = state == SharingState.Off ? Text.None : Text.Key($"Sharing_{state}");
        Colour = state == SharingState.Shared ? UIColours.Kraft : UIColours.Gold;
    }

    /// <summary>Follows the state, which changes in the background.</summary>
    sealed class Follower(SharingDisplay display) : Component
    {
        SharingState shown = SharingState.Off;

        protected override void OnUpdate()
        {
            var state = ManagedFileSystem.FileHandler.Sharing;
            if (state == shown) return;

            shown = state;
            display.Show(state);
        }
    }
}
