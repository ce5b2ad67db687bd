namespace Engine;

/// <summary>One character of parsed rich text with its style. An inline picture counts as a character.</summary>
public readonly record struct StyledChar(char Char, TextStyle Style, InlinePicture? Picture = null);
