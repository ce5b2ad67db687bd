using Engine;
using Framework;

namespace Game;

/// <summary>An asset that is a page of the settings screen. The pages lie in the order of the content.</summary>
public sealed class SettingsPageTemplate : Asset, IContentAtomQuery
{
    public required LocalizedString title;
    public required Picture icon;

    /// <summary>The lines of the page, from top to bottom.</summary>
    public SettingElementTemplate[] elements = [];

    public void SetupQuery(CMSDataTree root) => root.Enqueue(this, typeof(SettingsPageTemplate));
}
