namespace Framework;

/// <summary>
/// An asset, or something written in one, whose name is a part of the keys of its texts, as in location_Park_Busy.
/// </summary>
public interface IComposesTextKeys
{
    IEnumerable<string> ComposedTextKeys { get; }
}
