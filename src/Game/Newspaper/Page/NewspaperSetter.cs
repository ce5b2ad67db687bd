using Engine;
using Framework;

namespace Game;

/// <summary>Opens and unfolds the newspaper's sheet, or closes and folds it, as soon as a condition holds.</summary>
public sealed class NewspaperSetter(Conditional conditional) : Component
{
    public bool newspaperOpen = true;
    public bool newspaperFolded;

    protected override void OnEnabled() => conditional.Setup(SetState);
    protected override void OnDisabled() => conditional.Dispose();

    void SetState(bool isDue)
    {
        if (!isDue) return;

        CMSManager.Get<ScriptableToggle>("toggle_Newspaper Open Close").SetState(newspaperOpen);
        CMSManager.Get<ScriptableToggle>("toggle_Newspaper Open Unfolded").SetState(newspaperFolded);
    }
}
