namespace Engine;

/// <summary>A compiled line of dialogue or answer, in the language of the script, with its id and tags.</summary>
/// <param name="Text">Includes the speaker's name, and numbered placeholders such as {0} for computed values.</param>
sealed record ScriptLine(string Id, string Text, string[] Tags, int PlaceholderCount);
