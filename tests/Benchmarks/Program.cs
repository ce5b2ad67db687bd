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
Interfaces.Run();
Savings.Run();
return Figure.IsOneFarOff ? 1 : 0;
