using Engine;

namespace Framework;

/// <summary>Something that can appear as an icon in a list, such as the bar of running effects.</summary>
public interface ISpriteDataSource
{
    SpriteSourceData GetData();
}

/// <summary>How something appears in a list of icons: in which bar, on which backing, with which picture.</summary>
public sealed class SpriteSourceData
{
    public GameplayEffect.DisplayType displayType;

    /// <summary>The picture of the icon's backing, such as a roundel or a button, or null for the bar's own.</summary>
    public Picture? spriteTemplate;

    /// <summary>The picture on the icon, or null.</summary>
    public Picture? spriteOverride;

    /// <summary>The icon's rank among the others. The highest comes first.</summary>
    public int priority;

    /// <summary>The shared record of everything that is not to appear.</summary>
    public static SpriteSourceData Hidden { get; } = new();
}

/// <summary>Base class of the references by which content points at something that has an icon.</summary>
public abstract class SpriteDataSourceReference
{
    /// <summary>Returns what the reference points at, or null if it is unset.</summary>
    public abstract ISpriteDataSource? Get();
}
