using System.Collections;
using Engine;

namespace Game;

/// <summary>Shows another hint every time it appears, or nothing when there is none.</summary>
public sealed class HintDisplay : BodyText
{
    public HintDisplay() => Add(new Choosing(this));

    sealed class Choosing(HintDisplay display) : Component
    {
        protected override void OnEnabled() => Run(Choose());

        IEnumerator Choose()
        {
            display.Text = "";
            while (!CMSManager.AreAtomsLoaded) yield return null;
            if (HintAtom.TryGetNextHint(out var hint)) display.Text = hint.GetKey();
        }
    }
}
