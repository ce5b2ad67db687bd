using Engine;

namespace Game;

/// <summary>Shows another hint every time it appears, or nothing when there is none.</summary>
public sealed class HintDisplay : BodyText
{
    public HintDisplay() => Add(new Choosing(this));

    sealed class Choosing(HintDisplay display) : Component
    {
        protected override void OnEnabled() => display.Text = CMSManager.AreAtomsLoaded && HintAtom.TryGetNextHint(out var hint) ? hint.GetText() : "";
    }
}
