namespace Engine;

/// <summary>A translated text that a model recipe shows.</summary>
/// <param name="Place">The line of the recipe.</param>
/// <param name="Key">The localization key of the text.</param>
/// <param name="IsTitle">Whether it is set in the <see cref="DisplayFont"/>, which lacks many characters.</param>
public sealed record Sign(ContentLine Place, string Key, bool IsTitle);
