namespace Engine;

/// <summary>Locates and compiles the engine's built-in shaders for the 3D world.</summary>
static class WorldShaders
{
    /// <summary>The folder of the built-in world shaders, relative to the executable.</summary>
    public const string Folder = "engine/shaders/world/";

    /// <summary>The reason why static fields that hold compiled shaders are kept when the game restarts.</summary>
    public const string StayValid = "compiled shaders stay valid";

    /// <summary>
    /// Compiles a shader program from a vertex and a fragment shader file among the built-in 3D shaders.
    /// </summary>
    public static Shader Load(
        string vertexFile, string fragmentFile, string defines = "", bool readsStorageBuffers = false) =>
        new(Folder + vertexFile, Folder + fragmentFile, defines, readsStorageBuffers);

    /// <summary>Compiles a built-in fragment shader together with the vertex shader for full-screen passes.</summary>
    public static Shader LoadFullScreen(
        string fragmentFile, string defines = "", bool readsStorageBuffers = false) =>
        Load("full-screen.vert", fragmentFile, defines, readsStorageBuffers);

    /// <summary>Compiles a built-in compute shader. Needs <see cref="Gpu.HasCompute"/>.</summary>
    public static Shader LoadCompute(string file) => Shader.LoadCompute(Folder + file);
}
