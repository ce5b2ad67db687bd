using SDL;
using static SDL.SDL3;

// Opens a window with an OpenGL context and shows one empty frame. The benchmark "Startup" compares the game with it.
unsafe
{
    if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) return Fail();

    SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 4);
    SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
    var window = SDL_CreateWindow("Empty", 1280, 720, SDL_WindowFlags.SDL_WINDOW_OPENGL);
    if (window is null || SDL_GL_CreateContext(window) is null || !SDL_GL_SwapWindow(window)) return Fail();
}

Console.WriteLine("The first frame came.");
return 0;

static int Fail()
{
    Console.Error.WriteLine(SDL_GetError());
    return 1;
}
