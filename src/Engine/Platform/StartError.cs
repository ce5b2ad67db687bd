namespace Engine;

/// <summary>The program cannot start on this machine. Its message is for the player, who cannot do anything with a stack trace.</summary>
public sealed class StartError(string message) : Exception(message);
