using Benchmarks;

// One line a figure, with its limit. Run it with "dotnet run -c Release --project tests/Benchmarks".
Content.Run();
Starts.Run();
Models.Run();
Texts.Run();
Worlds.Run();
Spaces.Run();
Hearing.Run();
Interfaces.Run();
return Figure.IsOneFarOff ? 1 : 0;
