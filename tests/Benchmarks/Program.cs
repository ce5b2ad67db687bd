using Benchmarks;
using Engine;
using Game;

// One line a figure, with its limit. Run it with "dotnet run -c Release --project tests/Benchmarks".
StaticState.Remember(typeof(World).Assembly);
StaticState.Remember(typeof(GameSave).Assembly);
Content.Run();
Starts.Run();
Models.Run();
Texts.Run();
Worlds.Run();
Spaces.Run();
Hearing.Run();
Savings.Run();
Interfaces.Run();           // last: once its window is open, every frame is drawn
return Figure.IsOneFarOff ? 1 : 0;
