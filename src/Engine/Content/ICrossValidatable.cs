namespace Engine;

/// <summary>An asset, or a part of one, that is checked against the other assets after all are read.</summary>
public interface ICrossValidatable
{
    /// <summary>
    /// Checks a piece of content against all loaded assets and throws a <see cref="ContentError"/> if it is invalid.
    /// The loader adds the file and the member to the message.
    /// </summary>
    void Validate(IReadOnlyDictionary<string, Asset> assets);
}
